import type { PagedList } from "#blocks/list/pagedList";
import { toast } from "#screen/dialogs";
import type { Part } from "#screen/views";

/** The bar of the participant pickers: how many rows are ticked, and a button that needs at least one. */
export function confirmBar<R>(list: PagedList<R>, confirm: (chosen: R[]) => unknown): Part {
  const onClick = () => (list.chosen.length > 0 ? confirm(list.chosen) : toast("请先选择一项", "error"));
  return list.selectionBar({ text: "确定", onClick });
}
