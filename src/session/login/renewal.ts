/** Renews an expired session once by a silent re-login, if the password was remembered. */
import { appContext } from "#core/config";
import { data } from "#core/data";
import { getValueFromLocalStorage, setValueToLocalStorage } from "#core/storage";
import { person } from "#core/user";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { isBoundElsewhere } from "#session/login/binding";
import { type Credentials, rememberedLogin } from "#session/login/form";
import { holdForm } from "#session/login/heldForm";
import { logInWith } from "#session/login/loginPopup";
import { endInThisTab, forgetUnlessRemembered, loginOutClear, outLogin } from "#session/login/sessionEnd";

/** The pending check of whether the account is still bound to this phone. */
let question: object | undefined;

/** A reply said that the session has expired. */
export async function reloginFunction(): Promise<void> {
  // The user has logged out, perhaps in another tab.
  if (!getValueFromLocalStorage("personInfoStr")) return endInThisTab();
  // The check's own requests got the same "expired" reply, so it can't tell us any more.
  if (question) {
    question = undefined;
    return reloginFunctionImp();
  }
  const { token } = appContext;
  const mine = {};
  question = mine;
  const isRefused = await isBoundElsewhere(person().userId ?? "").catch(() => false);
  if (question !== mine) return;
  question = undefined;
  if (appContext.token !== token) return;
  if (!isRefused) return reloginFunctionImp();
  toast("用户已经绑定其他设备，请联系管理员");
  loginOutClear();
  forgetUnlessRemembered();
}

/** Logs in again with the remembered credentials, once until a login succeeds. */
export async function reloginFunctionImp(): Promise<void> {
  if (getValueFromLocalStorage("relogin") === "true") return;
  setValueToLocalStorage("relogin", "true");
  const { token } = appContext;
  const remembered = await rememberedLogin();
  // The user was logged out while the secure store was being read.
  if (appContext.token !== token) return;
  holdForm();
  if (!remembered || !isOwnAccount(remembered)) {
    toast("会话超时，请重新登录");
    return outLogin();
  }
  toast("会话超时，自动登录中");
  loginOutClear();
  data.map?.hide();
  shell()?.nativeUI.closeWaiting();
  await logInWith(remembered.account, remembered.password);
}

/** The remembered password may be that of somebody who used this phone before. */
const isOwnAccount = ({ account }: Credentials): boolean =>
  ["loginAccount", "userName"].some((key) => getValueFromLocalStorage(key) === account);
