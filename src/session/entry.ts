/**
 * Decides the first screen: the registration that a link asked for, the welcome slides, the home of a stored session,
 * or the login.
 */

import { appContext, rest } from "#core/config";
import { ServiceError } from "#core/service";
import { getValueFromLocalStorage, setValueToLocalStorage } from "#core/storage";
import { shell } from "#phone/shell";
import { currentPage } from "#screen/stack";
import { openLogin, passiveLoginOut, showhome } from "#session/login";
import { takeoverNotice } from "#session/login/sessionEnd";
import { offerRetry, uncover } from "#session/startCover";
import { openWithoutTab } from "#session/tabs";

/** The session's storage keys and their fields in the app context. */
const SESSION = [
  ["userId", "userId"],
  ["cUserName", "userName"],
  ["usercode", "usercode"],
  ["token", "token"],
  ["tenantid", "tenantid"],
] as const;

const startedWith = (marker: string): boolean => location.href.indexOf(marker) > 0;

export async function enter(): Promise<void> {
  if (startedWith("?#regist")) {
    setValueToLocalStorage("systemUsed", "true");
    await openWithoutTab("pages/registerNew", { noback: true });
    return currentPage() ? uncover() : execCheckedLogined();
  }
  if (startedWith("?#login")) setValueToLocalStorage("systemUsed", "true");

  if (getValueFromLocalStorage("systemUsed")) await execCheckedLogined();
  else await welcome();
  if (getValueFromLocalStorage("assis") === "true")
    await import("#session/agreement").then(({ askForAgreement }) => askForAgreement());
  askForPosition();
}

async function welcome(): Promise<void> {
  const { welcomeScreenFunc } = await import("#session/welcome");
  welcomeScreenFunc(() => void execCheckedLogined());
  setValueToLocalStorage("systemUsed", "true");
  setValueToLocalStorage("assis", "true");
  uncover();
}

/** Resumes the stored session, or opens the login. */
export async function execCheckedLogined(): Promise<void> {
  // A link to the trial account always requires logging in with it.
  if (location.hash === "#demo" || !restoreSession()) return openLogin();
  if (shell()?.os.name === "iOS") return confirmSession();
  localStorage.removeItem("relogin");
  await goHome();
}

async function goHome(): Promise<void> {
  await showhome();
  uncover();
}

/** False if no complete session is stored. */
function restoreSession(): boolean {
  for (const [field, key] of SESSION) {
    const stored = getValueFromLocalStorage(key);
    if (stored) appContext[field] = stored;
  }
  return Boolean(appContext.token && getValueFromLocalStorage("personInfoStr"));
}

/** These phones get takeover pushes only while the app runs, so check with the server at every start. */
async function confirmSession(): Promise<void> {
  try {
    const notice = await takeoverNotice(appContext.token, getValueFromLocalStorage("cDeviceId") ?? "");
    if (notice === undefined) return await goHome();
    passiveLoginOut(notice);
  } catch (failure) {
    if (!(failure instanceof ServiceError)) throw failure;
    if (failure.kind !== "session")
      offerRetry(failure.text || rest.runtime.netError, () => void confirmSession());
    // The user stays signed in unless the server confirms the takeover; the login then covers the home.
    else if (String(failure.reply.code) === "902") await goHome();
    else uncover();
  }
}

/** At the first start this makes the phone ask whether the app may know its position. */
function askForPosition(): void {
  if (shell())
    void import("#phone/position").then(({ getUserLocation }) => getUserLocation()).catch(console.info);
}
