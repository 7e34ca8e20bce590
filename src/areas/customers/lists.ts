/** What the forms and details do with the list that lies beneath them. */
import { samePage } from "#screen/address";
import type { BackRule } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";

type List = "pages/clienteleApply" | "pages/clienteleProspective" | "pages/clientTransferApply";

/** After a record has changed: it may also have been opened from the list's search results. */
export function refreshList(list: List): void {
  refreshPage(list);
  refreshPage("pages/clienteleSearch");
}

/** A cancelled form reloads the list if that opened it; otherwise back is plain. */
export const cancelRule = (list: List, fromPageUrl = ""): BackRule =>
  samePage(fromPageUrl, list) ? { action: () => goBack({ url: list, force: true }) } : {};
