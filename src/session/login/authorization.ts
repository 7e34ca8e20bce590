/**
 * The second half of the login flow: fetches the user's authorization, opens the chooser if role, business unit or
 * market area is ambiguous, and then opens the home.
 */
import { cache } from "#core/cache";
import { appContext } from "#core/config";
import { data } from "#core/data";
import { zkFormatDate } from "#core/dates";
import { withoutNulls } from "#core/nullable";
import { get, ServiceError } from "#core/service";
import {
  _clearStorage,
  clearLocalDB,
  setValueToLocalDB,
  setValueToLocalStorage,
  writeJSON,
} from "#core/storage";
import type { AuthorizationRecord, PlatformLoginData } from "#core/user";
import { toast } from "#screen/dialogs";
import { choiceKey } from "#session/chooser";
import { emptyPopAlertInfo } from "#session/chooser/popAlertInfo";
import { bindDevice, type DeviceIds } from "#session/login/binding";
import { loginStep } from "#session/login/cancellation";
import { currentChoice, grants, isOpen, narrowed, withoutAlternatives } from "#session/login/choice";
import { warnWithout } from "#session/login/failure";
import { addName, form } from "#session/login/form";
import { showhome } from "#session/login/home";
import { openLogin } from "#session/login/loginPopup";
import { outLogin } from "#session/login/sessionEnd";
import { steps } from "#session/steps";

/** Fetches the user's authorization record with the push client id and the device's ids, and acts on it. */
export async function loginMethod(login: PlatformLoginData, cid: string, ids: DeviceIds): Promise<void> {
  const request = get<AuthorizationRecord>("HTTP_FENTRALOGIN_LOGINAUTHOR", {
    userId: login.userId,
    cid: cid || String(Math.random()),
    uuid: ids.uuid || ids.imei,
    isCache: localStorage.getItem("isCacheClear") ? 1 : 0,
  }).then(withoutNulls);
  const record = await loginStep(request);
  warnWithout(["token", "authority", "organizationList"], "HTTP_FENTRALOGIN_LOGINAUTHOR", record);
  if (!record) throw new ServiceError("network");
  Object.assign(appContext, { token: record.token, tenantid: login.tenantid });
  void bindDevice(login.userId ?? "", record.appUser ?? {}, ids);
  const organizationId = record.organization?.[0]?.organizationId;
  if (organizationId) setValueToLocalStorage("organizationId", organizationId);
  const current = currentChoice(record);
  setValueToLocalStorage(choiceKey(login._A_P_userLoginName), current.join(","));

  const { roles, units, areas } = grants(record);
  const choose = () => {
    data.isFirstLogin = true;
    void steps
      .showMultipUserInfoChoose(record, login, roles, units, areas, current.join(","), true)
      .then((isChosen) => {
        if (isChosen || appContext.token !== record.token) return;
        // A cancelled login must not leave its token behind.
        Object.assign(appContext, { token: null, tenantid: null });
        // A newcomer is logged in from the registration.
        openLogin();
      });
  };
  // Check for empty lists first: the chooser would have nothing to offer.
  if (!roles.length) return refuse("检测到当前用户未关联角色，请联系管理员调整后再试");
  if (!units.length) return refuse("检测到当前用户没有组织信息，请联系管理员调整后再试");
  if (!record.authority?.role?.length || !record.organization?.length) return choose();

  if ([roles, units, areas].some((list) => list.length === 1))
    writeJSON("stirageLoginaccount", { account: login._A_P_userLoginName });
  const choice = withoutAlternatives(record, current);
  if (isOpen(record, choice)) choose();
  else loginSuccAndGoHomePage(record, login, ...choice, true);
}

/** Without a role or a business unit the home would stay empty, so the login ends here. */
const refuse = (text: string): Promise<void> => toast(text, "error").then(outLogin);

/**
 * The last step of the login flow, also used by the chooser: stores the record, narrowed to the choice, as the session.
 * A role switch doesn't open the home. The market area is stored only on the server.
 */
export function loginSuccAndGoHomePage(
  record: AuthorizationRecord,
  login: PlatformLoginData,
  roleCode: string,
  organizationId: string,
  _marketAreaId: string,
  goHome: boolean,
): void {
  clearCachedData();
  const chosen = narrowed(record, roleCode, organizationId);
  writeJSON("personInfoStr", chosen);
  setValueToLocalStorage("organizationId", chosen.organization?.[0]?.organizationId ?? "");
  emptyPopAlertInfo();
  data.isPassotiveLoginOut = false;
  setValueToLocalStorage("finalRembAccount", form.remember);
  if (!form.remember) form.password = "";
  if (!goHome) return;

  storeLogin(login);
  const session = { token: record.token, tenantid: login.tenantid, usercode: record.person?.code };
  Object.assign(appContext, session);
  for (const [key, value] of Object.entries(session)) setValueToLocalStorage(key, value ?? "");
  setValueToLocalStorage("loginAccount", form.account);
  if (form.remember) addName(form.account);
  void showhome();
}

export function storeLogin(login: PlatformLoginData): void {
  setValueToLocalStorage("userName", login._A_P_userLoginName ?? "");
  setValueToLocalStorage("userId", login.userId ?? "");
  writeJSON("userInfoStr", login);
}

/** Cached replies may belong to another user, role or business unit, or be out of date. */
function clearCachedData(): void {
  cache.clear();
  _clearStorage("_tempStr");
  _clearStorage("_mutiBody");
  _clearStorage("key_cache_third"); // the counties of the address picker
  _clearStorage("FilterproductLines"); // the product lines of the sales orders' filter
  void clearLocalDB();
  setValueToLocalDB("userCurrentLoginTime", zkFormatDate(new Date(), "yyyy-MM-dd HH:mm:ss"));
}
