/**
 * The first half of the login flow: authenticates with the platform, asks for confirmation if the account is in use
 * elsewhere, and collects the device ids. `#session/login/authorization` continues from there. Any failure returns to
 * the login screen.
 */

import { getUrl } from "#core/address";
import { appContext } from "#core/config";
import { exchange } from "#core/exchange";
import { isOn, type Maybe } from "#core/nullable";
import { router } from "#core/router";
import { get, isRefusal, ServiceError } from "#core/service";
import { getValueFromLocalStorage, parseJSON, setValueToLocalStorage } from "#core/storage";
import { asText } from "#core/texts";
import type { PlatformLoginData } from "#core/user";
import { shell, withTimeout } from "#phone/shell";
import { ask, toast } from "#screen/dialogs";
import { loginMethod, storeLogin } from "#session/login/authorization";
import { loginStep } from "#session/login/cancellation";
import { LOGIN_FAILED, reportLoginFailure, warnWithout } from "#session/login/failure";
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

/** Starts the login flow; settles when it has ended, successfully or not. */
export function execLogin(attempt: LoginAttempt): Promise<void> {
  return whileWorking(() => logIn(attempt).catch(reportLoginFailure));
}

async function logIn(attempt: LoginAttempt): Promise<void> {
  const { status, data, message } = await loginStep(callPlatform(attempt));
  const isAccepted = String(status) === "1";
  if (isAccepted) warnWithout(["userId", "tenantid"], "HTTP_FENTRALOGIN_LOGIN", data);
  if (!isAccepted || !data) return refuse(attempt, message);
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
  const reply = parseJSON<PlatformReply>(text) ?? {};
  warnWithout(["status"], "HTTP_FENTRALOGIN_LOGIN", reply);
  return reply;
}

/** Shows the platform's message; some refusals require a new password. */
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

/** Called when the platform has accepted the user's name and password. */
function accept(login: PlatformLoginData): void {
  const { userId, _A_P_userLoginName: cUserName = "", _A_P_userAvator: avatar } = login;
  localStorage.removeItem("relogin");
  // A numeric id, too, is a text when the session is resumed from the storage, and has to equal this one.
  Object.assign(appContext, { userId: asText(userId), cUserName });
  login._A_P_userAvator = avatarAddress(avatar);
  // If another tab has a session, don't replace its user yet: this login may still be cancelled.
  if (!getValueFromLocalStorage("personInfoStr")) storeLogin(login);
}

/** The platform encodes the URL twice and may omit the scheme. */
export function avatarAddress(stored: Maybe<string>): string {
  if (!stored) return "";
  let address = stored;
  try {
    address = decodeURIComponent(decodeURIComponent(stored));
  } catch {
    // It was not encoded, and holds a "%" of its own.
  }
  return /^https?:\/\//i.test(address) ? address : `http://${address}`;
}

/** True if the login may continue: the account is not online elsewhere, or the user agrees to log that client out. */
export async function getLoginVerifyParam(loginName: string): Promise<boolean> {
  const cid = shell()?.push.getClientInfo().clientid ?? "";
  const state = await get<OnlineState | undefined>("HTTP_LOGIN_CHECKSTATE", { loginName, cid }).catch(
    refusedCheck,
  );
  warnWithout(["success"], "HTTP_LOGIN_CHECKSTATE", state);
  const { success, online, msg = "" } = state ?? {};
  if (isOn(success)) return !isOn(online) || ask(msg, "请谨慎操作");
  toast(msg || LOGIN_FAILED, "error");
  return false;
}

/** The client rejects a reply with `success` 0, but here it is a normal result. */
function refusedCheck(failure: unknown): OnlineState {
  if (isRefusal(failure)) return { success: 0, msg: failure.text };
  throw failure;
}

interface OnlineState {
  /** 1: the check ran. */
  success?: number | string;
  /** 1: the account is signed in on another client. */
  online?: number | string;
  msg?: string;
}

/** Collects the device identifiers for the server; a browser has none. */
export async function loginGO(login: PlatformLoginData): Promise<void> {
  const phone = shell();
  if (!phone) return loginMethod(login, "", { uuid: "", imei: "" });
  const cid = phone.push.getClientInfo().clientid ?? "";
  setValueToLocalStorage("cDeviceId", cid);
  const info = await loginStep(withTimeout(phone.device.getInfo()).catch(() => undefined));
  await loginMethod(login, cid, { uuid: info?.uuid ?? "", imei: info?.imei ?? "" });
}
