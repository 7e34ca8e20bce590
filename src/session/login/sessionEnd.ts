/**
 * Ends a session: by logout, by a takeover from another client, or only locally. Each case opens the login, which
 * also ends the session's pages.
 */

import { getUrl } from "#core/address";
import { cache } from "#core/cache";
import { appContext } from "#core/config";
import { data } from "#core/data";
import { exchange } from "#core/exchange";
import type { Maybe } from "#core/nullable";
import { router } from "#core/router";
import { get } from "#core/service";
import { decodeBase64, getValueFromLocalStorage, parseJSON } from "#core/storage";
import { type AuthorizationRecord, person } from "#core/user";
import { shell } from "#phone/shell";
import { alert, hideToast, inform } from "#screen/dialogs";
import { emptyPopAlertInfo } from "#session/chooser/popAlertInfo";
import { cancelLogin } from "#session/login/cancellation";
import { clearAccount, form } from "#session/login/form";
import { holdForm, keepRemovedChoice } from "#session/login/heldForm";
import { openLogin } from "#session/login/loginPopup";
import { initApp } from "#session/tabs";

const SESSION_KEYS = ["token", "tenantid", "userId", "usercode", "userName", "loginAccount", "personInfoStr"];

/** Logs out: notifies the server and opens the login without waiting for the reply. */
export function outLogin(): void {
  if (getValueFromLocalStorage("token")) void tellServer();
  loginOutClear();
  forgetUnlessRemembered();
}

/** Ends the session on this phone only. */
export function loginOutClear(): void {
  clear();
  emptyPopAlertInfo();
  openLogin();
}

/** Clears the session and its cached data. */
export function clear(callback?: () => void): void {
  for (const key of SESSION_KEYS) localStorage.removeItem(key);
  forget();
  callback?.();
}

function forget(): void {
  Object.assign(appContext, { userId: null, token: null, tenantid: null, usercode: null, cUserName: null });
  cache.clear();
}

/**
 * All tabs of a browser share the stored session. Once another tab has logged in somebody else or switched the role, this
 * one would save records in the wrong name or for the wrong business unit.
 */
export function followOtherTabs(): void {
  let earlier = "";
  window.addEventListener("storage", keepRemovedChoice);
  window.addEventListener("storage", ({ key, oldValue, newValue }) => {
    if (key === "token" || key === "tenantid") shareSession();
    if (key !== "personInfoStr") return;
    // A renewed login removes the record first.
    if (oldValue) earlier = roleIn(oldValue);
    if (!newValue || !appContext.usercode) return;
    if (person().code !== appContext.usercode) endInThisTab();
    else if (earlier && roleIn(newValue) !== earlier)
      void inform("您已在其他页面切换角色，本页面将重新加载").then(startAnew);
  });
}

/** Closes all pages first. Otherwise the browser would ask whether to stay on a form in use. */
function startAnew(): void {
  initApp();
  location.reload();
}

/** After the same user's new login in another tab, a request with the old token would end the new session. */
function shareSession(): void {
  const [token, tenantid] = [getValueFromLocalStorage("token"), getValueFromLocalStorage("tenantid")];
  if (token && tenantid && appContext.usercode && person().code === appContext.usercode)
    Object.assign(appContext, { token, tenantid });
}

function roleIn(stored: string): string {
  const record = parseJSON<AuthorizationRecord>(decodeBase64(stored));
  return [record?.authority?.role?.[0]?.roleCode, record?.organization?.[0]?.organizationId].join();
}

/** Leaves what is stored alone: it belongs to another tab by now. */
export function endInThisTab(): void {
  if (!appContext.usercode) return;
  holdForm();
  forget();
  form.password = "";
  emptyPopAlertInfo();
  openLogin();
  alert("当前账户已在其他页面退出，请重新登录", "温馨提示");
}

/** Also forgets the account unless the user chose to be remembered. */
export function forgetUnlessRemembered(): void {
  if (getValueFromLocalStorage("finalRembAccount") === "false") clearAccount(true);
}

/** A forced logout with an explanation, shown once however many takeover reports arrive. */
export function passiveLoginOut(text: string): void {
  if (data.isPassotiveLoginOut) return;
  data.isPassotiveLoginOut = true;
  cancelLogin();
  holdForm();
  outLogin();
  // The request that found the session taken over may have just shown an error toast.
  hideToast();
  alert(text, "温馨提示");
}

/** Bypasses the reply envelope, since an "expired" reply doesn't matter here. */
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
  // The confirmation request may itself get the same "taken over" reply.
  if (!token || asking) return;
  asking = true;
  const cid = getValueFromLocalStorage("cDeviceId") || phone.push.getClientInfo().clientid;
  try {
    const notice = await takeoverNotice(token, cid);
    if (notice !== undefined && token === getValueFromLocalStorage("token")) passiveLoginOut(notice);
  } catch {
    // Not confirmed: the user stays signed in.
  } finally {
    asking = false;
  }
}

/** The server's text if another client has taken the session over. */
export async function takeoverNotice(token: Maybe<string>, cid: Maybe<string>): Promise<string | undefined> {
  const reply = await get<{ ret: unknown; msg: string }>("HTTP_IOS_LOGINOUT", { token, cid });
  return String(reply?.ret) === "1" ? (reply?.msg ?? "") : undefined;
}
