/** One row of a list: as the page declares it, with a tick box while rows are chosen, else with its buttons. */
import { html, nothing, type TemplateResult } from "lit-html";
import { isTemplateResult } from "lit-html/directive-helpers.js";
import type { Selection } from "#blocks/list/selection";
import { icon } from "#screen/icons";
import { type ActionButton, button, listRow, type RowOptions } from "#screen/views";

/** The options of a usual row, or the markup of a card. */
export type RowView = RowOptions | TemplateResult;

export const tick = (isTicked: boolean): TemplateResult =>
  html`<span class="tick ${isTicked ? "ticked" : ""}">${icon("done")}</span>`;

/** Ticks all of these records or, when all are ticked, none. */
export function tickAll<R>(
  selection: Pick<Selection<R>, "hasAll" | "set">,
  records: readonly R[],
): TemplateResult {
  const isAll = selection.hasAll(records);
  return html`<button type="button" class="tick-all attach-item-choose attach-input-checkbox" id="allSelectBtn"
    role="checkbox" aria-checked=${isAll} @click=${() => selection.set(records, !isAll)}>${tick(isAll)}全选</button>`;
}

export const tickCount = ({ count }: Pick<Selection<unknown>, "count">): TemplateResult =>
  html`<span class="tick-count">已选 <b class="num num-col multiselect-tip-value">${count}</b></span>`;

/** Select-all and the count, where a filter may hide ticked records: taking "全选" back drops those too. */
export function tickAllOrClear<R>(selection: Selection<R>, records: readonly R[]): TemplateResult {
  const all = {
    hasAll: () => selection.hasAll(records),
    set: (_: unknown, isTicked: boolean) => (isTicked ? selection.set(records, true) : selection.clear()),
  };
  return html`${tickAll(all, records)}${tickCount(selection)}`;
}

/** In selection mode a tap anywhere only toggles the row. */
export function tickableRow(row: RowView, isTicked: boolean, toggle: () => void): TemplateResult {
  if (!isTemplateResult(row))
    return listRow({ ...row, select: tick(isTicked), arrow: false, onClick: toggle });
  return html`<li class="row"><div class="row-card" @click=${toggle}>${tick(isTicked)}${row}</div></li>`;
}

/** Swiping the row to the left reveals the buttons. */
export function swipeableRow(row: RowView, actions: ActionButton[] = []): TemplateResult {
  const isSwipeable = actions.length > 0;
  const aside = isSwipeable ? html`<span class="row-actions">${actions.map(thenClose)}</span>` : nothing;
  const swipeable = isSwipeable ? "row-swipeable" : "";
  if (!isTemplateResult(row))
    return listRow({
      ...row,
      aside: isSwipeable ? aside : row.aside,
      className: `${row.className ?? ""} ${swipeable}`,
    });
  return html`<li class="row ${swipeable}"><div class="row-card">${row}</div>${aside}</li>`;
}

/** A swiped row slides back after a tap on one of its buttons. */
const thenClose = (action: ActionButton) =>
  button({
    ...action,
    onClick: (event) => {
      (event.currentTarget as Element).closest("li")?.scrollTo({ left: 0, behavior: "smooth" });
      action.onClick(event);
    },
  });
