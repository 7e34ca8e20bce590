/** The way back that a page's own back button and the phone's back key share. */
import { ask } from "#screen/dialogs";
import { goBack, mainView } from "#screen/stack";

export async function goBackFrom(): Promise<void> {
  const view = mainView();
  const page = view?.currentPage;
  if (page?.isWriting) return;
  if (view?.cancelOpening()) return;
  if (page?.editing && !(await ask("是否取消？"))) return;
  if (page?.pageBackAction) page.pageBackAction();
  else await goBack();
}
