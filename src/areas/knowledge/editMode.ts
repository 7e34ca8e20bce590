/** The edit mode of the user's own lists. */

import { html, type TemplateResult } from "lit-html";
import type { PagedList } from "#blocks/list/pagedList";
import type { ActionButton } from "#screen/views";
import { content, navbar } from "#screen/views";

/** The whole page: "管理" brings the tick boxes and the bar with `action`. */
export function editableList<R>(title: string, list: PagedList<R>, action: ActionButton): TemplateResult {
  const toggle = list.selecting
    ? { text: "完成", onClick: () => list.stopSelecting() }
    : { text: "管理", onClick: () => list.startSelecting(), hidden: list.rows.length === 0 };
  return html`
    ${navbar({ title, right: [toggle] })}
    ${content(list.view())}
    ${list.selectionBar({ kind: "danger", ...action })}`;
}

/** Deletes the ticked records and leaves edit mode. After a failure the rows and their ticks stay. */
export async function deleteTicked<R>(
  list: PagedList<R>,
  send: (records: R[]) => Promise<unknown>,
): Promise<void> {
  const records = list.chosen;
  if (records.length > 0) await send(records);
  for (const record of records) list.remove(record);
  list.stopSelecting();
}
