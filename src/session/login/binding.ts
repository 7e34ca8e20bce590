/**
 * Device binding: where the company switches it on, an account belongs to one phone and a phone to one account.
 * The first login binds them.
 */
import { appContext } from "#core/config";
import { isOn } from "#core/nullable";
import { type CallOptions, get, isRefusal, post } from "#core/service";
import { setValueToLocalStorage } from "#core/storage";
import type { AppUser } from "#core/user";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { forgetUnlessRemembered, loginOutClear } from "#session/login/sessionEnd";

/** The phone's identifiers; empty strings in a browser. */
export interface DeviceIds {
  uuid: string;
  imei: string;
}

interface BindingReply {
  status?: number | string;
  msg?: string;
}

interface Binding {
  place: "none" | "elsewhere" | "here";
  text: string;
}

const isSwitchedOn = async (options?: CallOptions): Promise<boolean> =>
  isOn(await get("HTTP_USER_DEVICES_CHOICE", {}, options));

/** Asks the service about the device binding. A bare 0 means that the account is bound to another phone. */
async function askBinding(params: object, options?: CallOptions): Promise<Binding> {
  const reply = await get<BindingReply | number | undefined>("HTTP_USER_DEVICES_ISBIND", params, options);
  if (String(reply) === "0") return { place: "elsewhere", text: "" };
  const { status, msg = "" } = (reply ?? {}) as BindingReply;
  const place = String(status) === "1" ? "elsewhere" : String(status) === "0" ? "none" : "here";
  return { place, text: msg };
}

/** For a session about to be renewed: true when the account has moved to another phone. */
export async function isBoundElsewhere(userId: string): Promise<boolean> {
  const uuid = shell()?.device.uuid ?? "";
  const waiting = { showPreloader: true };
  return (await isSwitchedOn(waiting)) && (await askBinding({ userId, uuid }, waiting)).place === "elsewhere";
}

/** Runs in parallel with the login and never delays it. A late refusal ends the session that it was requested for. */
export async function bindDevice(userId: string, { id, name }: AppUser, ids: DeviceIds): Promise<void> {
  const { token } = appContext;
  const refuse = (text: string) => {
    if (appContext.token !== token) return;
    toast(text);
    loginOutClear();
    forgetUnlessRemembered();
  };
  const device = { ...ids, ...description() };
  try {
    if (!(await isSwitchedOn())) return;
    const { place, text } = await askBinding({ userId, ...device });
    if (place === "elsewhere") return refuse(text || "用户已经绑定其他设备，请联系管理员");
    // A browser has no device id. Binding it would shut out the account on its phone, and the next one in a browser.
    if (place === "here" || !(ids.uuid || ids.imei)) return;
    const bound = await post<{ uuid?: string }>("HTTP_USER_DEVICES", {
      appUserId: id,
      appUserName: name,
      ...device,
    }).catch((failure: unknown) => {
      // The phone belongs to another account.
      if (isRefusal(failure) && failure.text.includes("绑定")) refuse(failure.text);
      throw failure;
    });
    setValueToLocalStorage("loginUuid", bound?.uuid ?? "");
    toast("用户已经成功绑定设备", "success");
  } catch {
    // The login goes on without a binding.
  }
}

/** The device as the administrators read it. */
function description(): { modelName: string; vendorName: string } {
  const { device, os } = shell() ?? {};
  return {
    modelName: `${device?.model ?? ""},版本号：${os?.version ?? ""}`,
    vendorName: device?.vendor ?? "",
  };
}
