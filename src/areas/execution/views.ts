/** What the pages of activities show alike. */
import { html } from "lit-html";
import { STATUS } from "#areas/execution/activity";
import type { Activity } from "#areas/patrols/activity";
import { isPresent, type Maybe } from "#core/nullable";
import { type Instant, standdatefmt } from "#screen/helpers/dates";
import { type Part, type Tone, tag } from "#screen/views";

export const STATES: readonly { name: string; value: string; tone: Tone }[] = [
  { name: "未结案", value: STATUS.open, tone: "blue" },
  { name: "已结案", value: STATUS.concluded, tone: "green" },
  { name: "已关闭", value: STATUS.closed, tone: "grey" },
];

export function statusTag({ applyBillStatusCode, applyBillStatusName }: Activity): Part {
  const state = STATES.find(({ value }) => value === applyBillStatusCode);
  const name = applyBillStatusName || state?.name;
  return name && tag(name, state?.tone);
}

export const period = (start: Instant, end: Instant): string =>
  [...new Set([start, end].filter(Boolean).map(standdatefmt))].join(" 至 ");

export const money = (amount: Maybe<number | string>): string =>
  isPresent(amount) && amount !== "" ? `￥${amount}` : "";

export const heading = (title: Part, subtitle: Part, state?: Part): Part => html`
  <section class="block activity-head">
    <h2>${title}</h2>
    <p><span class="num">${subtitle}</span>${state}</p>
  </section>`;
