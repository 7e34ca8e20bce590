/** Registration: a code verifies the phone number or mail address, then account and company are created. */
import { isOn, isPresent } from "#core/nullable";
import { get, post } from "#core/service";
import { acceptCode } from "#session/password/services";

/** The account fields, sent as typed. */
export interface RegistrationRecord {
  /** The phone number or mail address that the code went to. */
  contactWay: string;
  accountInfo: {
    cUserName: string;
    cPassword: string;
    cEmail: string;
    cFullName: string;
    cMobile: string;
  };
  oCorp: { cName: string; cAlias: string };
}

/** The contact as the server holds it. */
export interface Contact {
  contactway: string;
  bPhone: boolean;
}

/** The older registration sends the device id with every call. */
export interface Device {
  deviceId?: string;
}

/** The contact is in `data`, which `get` has taken out already if the reply has a `status`. Without one it is as typed. */
export async function sendCode(contactWay: string, device: Device = {}): Promise<Contact> {
  const request = { contactWay, ...device };
  const reply = await get<Contact & { data: Contact }>("HTTP_REGISTER_SENDVALIDCODE", request);
  const { contactway, bPhone } = reply?.data ?? reply ?? {};
  const contact = contactOf(contactway ?? contactWay);
  return isPresent(bPhone) ? { ...contact, bPhone: isOn(bPhone) } : contact;
}

export const contactOf = (contactway: string): Contact => ({ contactway, bPhone: isMobile(contactway) });

/** Fails when the code is not the one that was sent. */
export const checkCode = (contactWay: string, validCode: string, device: Device = {}): Promise<unknown> =>
  acceptCode(get("HTTP_REGISTER_CHECKNUMBER", { contactWay, validCode, ...device }));

export const register = (record: RegistrationRecord, device: Device = {}): Promise<unknown> =>
  post("HTTP_REGISTER_CHECKACCOUNT", { ...record, ...device });

export const isMobile = (text: string): boolean => /^[0-9]{11}$/.test(text);
export const isEmail = (text: string): boolean => /.@./s.test(text);
export const isCode = (text: string): boolean => /^[0-9]+$/.test(text);
