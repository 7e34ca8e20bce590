/**
 * How a session ends: by logout, because the account was taken over by another client, or quietly on this phone
 * alone. Every way leads to the login, which covers the pages until somebody is signed in again.
 */

import { getUrl } from "#core/address";
import { cache } from "#core/cache";
import { appContext } from "#core/config";
import { data } from "#core/data";
import { exchange } from "#core/exchange";
import { withoutNulls } from "#core/nullable";
import { clearUrlCache } from "#core/rest";
import { router } from "#core/router";
import { get } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { shell } from "#phone/shell";
import { alert } from "#screen/dialogs";
import { forgetKept } from "#screen/stack";
import { emptyPopAlertInfo } from "#session/chooser/popAlertInfo";
import { cancelLogin } from "#session/login/cancellation";
import { clearAccount } from "#session/login/form";
import { openLogin } from "#session/login/loginPopup";

const SESSION_KEYS = ["token", "tenantid", "userId", "usercode", "userName", "loginAccount", "personInfoStr"];

/** Logs out: tells the server, and brings back the login without waiting for its answer. */
export function outLogin(): void {
  if (getValueFromLocalStorage("token")) void tellServer();
  loginOutClear();
  forgetUnlessRemembered();
}

/** Ends the session on this phone only. */
export function loginOutClear(): void {
  clear();
  clearUrlCache();
  emptyPopAlertInfo();
  openLogin();
}

/** Removes who was signed in and what the run has kept for him. */
export function clear(callback?: () => void): void {
  for (const key of SESSION_KEYS) localStorage.removeItem(key);
  Object.assign(appContext, { userId: null, token: null, tenantid: null, usercode: null, cUserName: null });
  cache.clear();
  forgetKept();
  callback?.();
}

/** The account goes with the session when its user did not want to be remembered. */
export function forgetUnlessRemembered(): void {
  if (getValueFromLocalStorage("finalRembAccount") === "false") clearAccount(true);
}

/** Logs out with a word why. However many reports of the takeover come in, the user hears of it once. */
export function passiveLoginOut(text: string): void {
  if (data.isPassotiveLoginOut) return;
  data.isPassotiveLoginOut = true;
  cancelLogin();
  outLogin();
  alert(text, "温馨提示");
}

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

/** Past the reply envelope: that the session is over already would be no news here. */
async function tellServer(): Promise<void> {
  const address = getUrl(router.HTTP_FENTRALOGIN_LOGINOUT, {
    userId: getValueFromLocalStorage("userId") ?? "",
    cid: getValueFromLocalStorage("cDeviceId") ?? "",
  });
  // From storage: a login attempt over a stored session has already cleared the token in the context.
  const headers = {
    token: getValueFromLocalStorage("token") ?? "",
    tenantid: getValueFromLocalStorage("tenantid") ?? "",
  };
  const { ending } = await exchange({ method: "GET", address, headers });
  if (ending === "success") shell()?.runtime.setBadgeNumber(0);
}

let asking = false;

/** A reply said that the account is in use elsewhere; on a phone the server has to confirm that first. */
export async function getQuitAction(): Promise<void> {
  const phone = shell();
  if (!phone) return passiveLoginOut("当前账户已在其他客户端登录");
  const token = getValueFromLocalStorage("token");
  // The question itself may be answered with the same report.
  if (!token || asking) return;
  asking = true;
  const cid = getValueFromLocalStorage("cDeviceId") || phone.push.getClientInfo().clientid;
  try {
    const { ret, msg = "" } =
      withoutNulls(await get<{ ret?: unknown; msg?: string }>("HTTP_IOS_LOGINOUT", { token, cid })) ?? {};
    if (String(ret) === "1" && token === getValueFromLocalStorage("token")) passiveLoginOut(msg);
  } catch {
    // Not confirmed: the user stays signed in.
  } finally {
    asking = false;
  }
}
