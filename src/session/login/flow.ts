/**
 * The first half of the road from an account name to the home: the platform lets the user in, or says why not;
 * he confirms when the account is in use elsewhere; the phone names itself. `#session/login/authorization` goes
 * on from there. A road that ends early ends on the login screen.
 */

import { getUrl } from "#core/address";
import { appContext } from "#core/config";
import { exchange } from "#core/exchange";
import { clearUrlCache } from "#core/rest";
import { router } from "#core/router";
import { get, ServiceError } from "#core/service";
import { parseJSON, setValueToLocalStorage, writeJSON } from "#core/storage";
import type { PlatformLoginData } from "#core/user";
import { shell, withTimeout } from "#phone/shell";
import { ask, toast } from "#screen/dialogs";
import { loginMethod } from "#session/login/authorization";
import { loginStep } from "#session/login/cancellation";
import { LOGIN_FAILED, reportLoginFailure } from "#session/login/failure";
import { form, whileWorking } from "#session/login/form";
import { outLogin } from "#session/login/sessionEnd";
import { type LoginAttempt, steps } from "#session/steps";

/** With these codes the platform refuses the password itself: it has to be changed first. */
const CHANGE_PASSWORD = ["50006", "50007", "50009", "50010", "50011"];

interface PlatformReply {
  status?: string | number;
  data?: PlatformLoginData;
  /** Of a refusal: {status, msg} as JSON text. */
  message?: string;
}

/** Starts the road; settles when it has ended, wherever it led. */
export function execLogin(attempt: LoginAttempt): Promise<void> {
  clearUrlCache();
  return whileWorking(() => logIn(attempt).catch(reportLoginFailure));
}

async function logIn(attempt: LoginAttempt): Promise<void> {
  const { status, data, message } = await loginStep(callPlatform(attempt));
  if (String(status) !== "1" || !data) return refuse(attempt, message);
  accept(data);
  form.account = attempt.username;
  if (await loginStep(getLoginVerifyParam(attempt.username))) await loginGO(data);
}

/** Nobody is signed in yet, so without a session's headers. */
async function callPlatform(attempt: LoginAttempt): Promise<PlatformReply> {
  const address = getUrl(router.HTTP_FENTRALOGIN_LOGIN, attempt);
  const headers = { "Content-Type": "text/plain; charset=UTF-8" };
  const { ending, text } = await exchange({ method: "GET", address, headers });
  if (ending !== "success") throw new ServiceError("network");
  return parseJSON<PlatformReply>(text) ?? {};
}

/** The platform's own text says why; after some refusals the user has to choose a new password. */
async function refuse({ username, password }: LoginAttempt, message = ""): Promise<void> {
  const refusal = parseJSON<{ status?: string | number; msg?: string }>(message);
  const text = refusal?.msg || (refusal ? "" : message) || LOGIN_FAILED;
  if (!CHANGE_PASSWORD.includes(String(refusal?.status))) {
    toast(text, "error");
    return outLogin();
  }
  const seen = toast(text, "tips");
  outLogin();
  await seen;
  steps.showFirstLoginPassword(username, password);
}

/** The platform has let the user in; what it told of him is kept. */
function accept(login: PlatformLoginData): void {
  const { userId = "", _A_P_userLoginName: loginName = "", _A_P_userAvator: avatar } = login;
  localStorage.removeItem("relogin");
  Object.assign(appContext, { userId, cUserName: loginName });
  setValueToLocalStorage("userName", loginName);
  setValueToLocalStorage("userId", userId);
  login._A_P_userAvator = avatarAddress(avatar);
  writeJSON("userInfoStr", login);
}

/** The platform encodes the address twice and may leave out how to reach it. */
export function avatarAddress(stored = ""): string {
  let address = stored;
  try {
    address = decodeURIComponent(decodeURIComponent(stored));
  } catch {
    // It was not encoded, and holds a "%" of its own.
  }
  return !address || /^https?:\/\//i.test(address) ? address : `http://${address}`;
}

/** True when the login may go on: nobody else is online under this account, or the user puts him out. */
export async function getLoginVerifyParam(loginName: string): Promise<boolean> {
  const cid = shell()?.push.getClientInfo().clientid ?? "";
  const state = await get<OnlineState | undefined>("HTTP_LOGIN_CHECKSTATE", { loginName, cid }).catch(
    refusedCheck,
  );
  const { success, online, msg = "" } = state ?? {};
  if (String(success) === "1") return String(online) !== "1" || ask(msg, "请谨慎操作");
  toast(msg || LOGIN_FAILED, "error");
  return false;
}

/** The client rejects a reply with `success` 0; here it is an answer like any other. */
function refusedCheck(failure: unknown): OnlineState {
  if (failure instanceof ServiceError && failure.kind === "business")
    return { success: 0, msg: failure.text };
  throw failure;
}

interface OnlineState {
  /** 1: the check ran. */
  success?: number | string;
  /** 1: the account is signed in on another client. */
  online?: number | string;
  msg?: string;
}

/** Gathers what names this phone to the server; a browser has nothing to tell. */
export async function loginGO(login: PlatformLoginData): Promise<void> {
  const phone = shell();
  if (!phone) return loginMethod(login, "", { uuid: "", imei: "" });
  const cid = phone.push.getClientInfo().clientid ?? "";
  setValueToLocalStorage("cDeviceId", cid);
  const info = await loginStep(withTimeout(phone.device.getInfo()).catch(() => undefined));
  await loginMethod(login, cid, { uuid: info?.uuid ?? "", imei: info?.imei ?? "" });
}
