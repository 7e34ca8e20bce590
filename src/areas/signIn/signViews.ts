/** A day's signs on the timeline and on the map. A sign has the same number in both: the oldest is 1. */
import { html, nothing } from "lit-html";
import { type DailySignDetail, signTypeName } from "#areas/signIn/sign";
import type { RoutePoint } from "#blocks/map/routeMap";
import { Timeline, type TimelineEntry } from "#blocks/timeline";
import { clockfmt } from "#screen/helpers/dates";
import type { Host } from "#screen/page";
import { openWerper } from "#screen/viewer";

const timeOf = ({ signTime }: DailySignDetail): string => clockfmt(signTime);

export const signTimeline = (host: Host): Timeline =>
  new Timeline(host, {
    clickable: true,
    onPhoto: (src, el) => void openWerper([{ src, el: el as HTMLImageElement }]),
  });

export const timelineEntries = (signs: readonly DailySignDetail[]): TimelineEntry[] =>
  signs.map((sign, index) => ({
    iconText: signs.length - index,
    title: timeOf(sign),
    signTypeName: signTypeName(sign.signType),
    content: html`<p>${sign.signAddress}</p>${sign.signRemark ? html`<p class="sign-remark">${sign.signRemark}</p>` : nothing}`,
    signPhoto: sign.signPhoto,
  }));

export const routePoints = (signs: readonly DailySignDetail[]): RoutePoint[] =>
  signs
    .map((sign) => ({
      longitude: sign.longitude,
      latitude: sign.latitude,
      address: sign.signAddress ?? "",
      title: timeOf(sign),
      declare: sign.signRemark ?? "",
    }))
    .reverse();
