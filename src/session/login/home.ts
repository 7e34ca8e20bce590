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

const RECORD_REFERENCE = /^\w*(ids?|code|no|type|kind|catalog|username)~[\w-]*$/i;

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
 * pid=33164&kind=2. The link may come from anywhere, so it opens only the app's own pages, and it may name a
 * record but never supply its content, nor a query of its own in the page's name.
 */
export function linkedPage(name: string, params = ""): string {
  const page = name.replaceAll("_", "/");
  if (!/^\w+$/.test(name) || !hasPage(page)) return "";
  const query = params
    .split("*")
    .filter((pair) => RECORD_REFERENCE.test(pair))
    .map((pair) => pair.replace("~", "="));
  return query.length ? `${page}?${query.join("&")}` : page;
}
