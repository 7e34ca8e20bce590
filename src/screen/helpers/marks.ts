/** Values shown as a mark: states, stars, ranks and avatars without a photo. */
import { html, type TemplateResult } from "lit-html";
import type { Flag } from "#screen/helpers/texts";
import { icon, picture } from "#screen/icons";
import type { Tone } from "#screen/views";

type Mark = TemplateResult | "";
type State = readonly [code: string, text: string, tone: Tone, glyph?: string];

/** The state's name in its colour; an icon alone would be ambiguous. */
const stateMark =
  (className: string, states: State[]) =>
  (code: Flag): Mark => {
    const state = states.find(([known]) => known === String(code));
    if (!state) return "";
    const [, text, tone, glyph] = state;
    return html`<span class="tag tag-${tone} ${className} ${glyph ? `uifont ${glyph}` : ""}">${text}</span>`;
  };

/** State of a knowledge document. */
export const knowStatus = stateMark("knowStatus", [
  ["0", "自由态", "red", "icon-free_state1"],
  ["1", "自由态", "red", "icon-free_state1"],
  ["2", "审核中", "red"],
  ["3", "已发布", "blue", "icon-yifabu"],
  ["4", "审核失败", "grey", "icon-shenheshibai"],
  ["5", "已下架", "red", "icon-yixiajia"],
]);

/** State of a target-adjustment bill. */
export const saleApplyStatus = stateMark("saleApplyStatus", [
  ["0", "自由态", "grey", "icon-ziyoutai"],
  ["1", "已提交", "blue", "icon-yitijiao"],
  ["2", "已通过", "green", "icon-customer_requisition1"],
  ["3", "已完成", "green", "icon-customer_completed1"],
]);

/** A bill's approval state. */
export const approveStatus = stateMark("approveStatus", [
  ["0", "自由", "grey"],
  ["1", "审批中", "orange"],
  ["2", "已通过", "green"],
  ["3", "未通过", "red"],
]);

/** One star for each point of a rating from 1 to 5. */
export const starShow = (rating: Flag): TemplateResult[] =>
  /^[1-5]$/.test(String(rating))
    ? Array.from({ length: Number(rating) }, () => icon("icon-xing1", "color-text-blue"))
    : [];

const MEDALS = ["1st", "2nd", "3rd", "4th"];

/** A medal for the first four places, the number for the others. */
export function rankingImg(rank: Flag): TemplateResult | string {
  const medal = MEDALS[Number(rank) - 1];
  if (!medal) return String(rank ?? "");
  return html`<img class="salerank-medal" src=${picture(`img/saletarget/salerank-${medal}.png`)} alt="第${rank}名" />`;
}

/** How many places were won or lost. */
export function rankChange(change: Flag): TemplateResult {
  const places = Number(change);
  if (places > 0)
    return html`<span class="color-text-green" aria-label="上升${places}名">${places}${icon("icon-add_greenx")}</span>`;
  if (places < 0)
    return html`<span class="color-text-red" aria-label="下降${-places}名">${-places}${icon("icon-reduce_redx")}</span>`;
  return html`<span class="salerank-emptymark"></span>`;
}

/** The avatar fallback: the name's last two characters, usually the given name. */
export const generateAvatar = (name: string | null | undefined): TemplateResult =>
  html`<span class="ui-avatar-generated">${[...(name ?? "")].slice(-2).join("")}</span>`;
