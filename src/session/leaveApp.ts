/** Leaving the app by the back key: only a second press soon after the first does it. */
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { historyEntry, letBackLeave } from "#session/browserBack";

const SOON = 1000;
let presses = 0;

/** Handles a back press when there is no page to go back to. */
export function pressToLeave(): void {
  if (presses === 0) {
    const hint = "再次点击返回可退出！";
    const phone = shell();
    if (phone) phone.nativeUI.toast(hint);
    else toast(hint);
    letBackLeave();
    setTimeout(() => {
      presses = 0;
    }, SOON);
  }
  presses++;
  if (presses === 2) leaveApp();
}

export function leaveApp(): void {
  const phone = shell();
  if (phone) phone.runtime.quit();
  else history.go(-historyEntry() - 1);
}
