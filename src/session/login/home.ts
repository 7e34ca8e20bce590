/** The way into the home, and from there to the page that the start address asks for. */

import { zkTool } from "#core/dates";
import { forgetShop } from "#core/shop";
import { toast } from "#screen/dialogs";
import { unchecked } from "#screen/links";
import { hasPage, loadPage } from "#screen/loader";
import { openPage } from "#screen/stack";
import { resumeForm } from "#session/login/heldForm";
import { closeLogin } from "#session/login/loginPopup";
import { prepareShop } from "#session/shop";
import { initApp, showTab, tabOf } from "#session/tabs";

const KIND = /^\w*(type|kind|catalog|code|username)~[\w-]*$/i;
const RECORD = /^\w*(id|no)~[\w-]*$/i;
/** With these, a bill's page offers to decide on a task, which may belong to another bill. */
const APPROVAL = /^(\w*taskId|order(Deal|Task|System)Type)~/i;
/** Forms aren't among them: they save under the id that they are opened with, and don't show whose it is. */
const SHOWS_RECORDS = /(details?|message|info|list|catalog|products)$/i;

/** Opens the home with fresh tabs: the pages of an earlier session go with the old ones, but for a form in use. */
export async function showhome(): Promise<void> {
  if (resumeForm()) return closeLogin();
  forgetShop();
  initApp(false);
  const target = unchecked(linkedPage(zkTool.getUrlParam("autourl"), zkTool.getUrlParam("autourlparam")));
  const home = showTab(tabOf(target)?.id ?? "view-3");
  // The home page asks by itself.
  if (tabOf(target)) prepareShop();
  closeLogin();
  await home;
  if (!target || tabOf(target)) return;
  // If its file can't be fetched, opening the page says so.
  if ((await loadPage(target).catch(() => undefined))?.writesOnOpening) return;
  toast("自动跳转中..");
  await openPage(target);
}

/**
 * The page that a link into the app names: "pages_user" is `pages/user`, and "pid~33164*kind~2" its query
 * pid=33164&kind=2. The link may come from anywhere, so it opens only the app's own pages, and it may name the record
 * to show but never supply its content, nor a query of its own in the page's name. With a second id, a page could show
 * one record and change another.
 */
export function linkedPage(name: string, params = ""): string {
  const page = name.replaceAll("_", "/");
  if (!/^\w+$/.test(name) || !hasPage(page)) return "";
  const pairs = params.split("*").filter((pair) => !APPROVAL.test(pair));
  const record = SHOWS_RECORDS.test(page) && pairs.find((pair) => RECORD.test(pair));
  const query = pairs
    .filter((pair) => pair === record || KIND.test(pair))
    .map((pair) => pair.replace("~", "="));
  return query.length ? `${page}?${query.join("&")}` : page;
}
