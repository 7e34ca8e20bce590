/** Login helpers that no page calls at present. */
import { appContext } from "#core/config";
import { data } from "#core/data";
import { getValueFromLocalStorage } from "#core/storage";
import { shell } from "#phone/shell";
import { cancelLogin } from "#session/login/cancellation";
import { outLogin } from "#session/login/sessionEnd";

/** True for a dealer's own staff, whose record the ordering side keeps. */
export const checkLoginStatus = (): boolean => Boolean(appContext.corpUser);
/** True for the trial account. */
export const checkDemoLogin = (): boolean => getValueFromLocalStorage("isDemoLogin") === "1";

/** Logs out at once and says why in the phone's own dialog. */
export function showLoginOutTips(content: string): void {
  void shell()
    ?.nativeUI.confirm(content, "温馨提示", ["确定"])
    .then(() => {
      data.isPassotiveLoginOut = false;
    });
  cancelLogin();
  outLogin();
}
