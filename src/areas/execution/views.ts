/** What the pages of activities show alike. */

import { html } from "lit-html";
import { STATUS } from "#areas/execution/activity";
import type { Activity } from "#areas/patrols/activity";
import { type Amount, plainYuan, yuan } from "#screen/helpers/amounts";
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

/** The summary's rows read "￥0" where nothing was spent or nothing is known. */
export const spent = (amount: Amount): string => (Number(amount) ? yuan(amount) : plainYuan(0));

export const heading = (title: Part, subtitle: Part, state?: Part): Part => html`
  <section class="block activity-head">
    <h2>${title}</h2>
    <p><span class="num">${subtitle}</span>${state}</p>
  </section>`;
