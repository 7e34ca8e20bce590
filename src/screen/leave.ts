/** Carries out the current page's `backRule` for the back key and the navbar's back button. */
import { ask, confirmCaution } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { goBack, mainView } from "#screen/stack";

const QUESTION = "是否取消？";

/** Also for a page's own "取消" button: `onClick: () => leavePage()` does what the back key does. */
export async function leavePage(by: "key" | "button" = "key"): Promise<void> {
  const view = mainView();
  const page = view?.currentPage;
  if (!page || page.isWriting || view.cancelOpening()) return;
  const { button, ...forKey } = page.currentBackRule();
  const rule = by === "button" ? { ...forKey, ...button } : forKey;
  await page.runOwned(async () => {
    if (await mayLeave(rule)) await (rule.action ?? goBack)();
  });
}

/** For a tap that puts another page in place of the current one: asks first if that would lose input. */
export async function mayLeave(
  { ask: asks, caution }: BackRule = mainView()?.currentPage?.currentBackRule() ?? {},
): Promise<boolean> {
  return !asks || (caution ? confirmCaution(QUESTION) : ask(QUESTION));
}
