/** What the forms and details do with the list that lies beneath them. */
import { samePage } from "#screen/address";
import type { BackRule } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";

type List = "pages/clienteleApply" | "pages/clienteleProspective" | "pages/clientTransferApply";

/** Reloads the list after a record has changed, and the search page, where it may have been found. */
export function refreshList(list: List): void {
  refreshPage(list);
  refreshPage("pages/clienteleSearch");
}

/** What leaving a form without saving does: the list that opened it reloads, any other page stays as it was. */
export const cancelRule = (list: List, fromPageUrl = ""): BackRule =>
  samePage(fromPageUrl, list) ? { action: () => goBack({ url: list, force: true }) } : {};
