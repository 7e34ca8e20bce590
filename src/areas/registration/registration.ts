/** Registration: a code verifies the phone number or mail address, then account and company are created. */
import { get, post } from "#core/service";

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

/** Where the reply doesn't name the contact, the code went to the one that was typed. */
export async function sendCode(contactWay: string, device: Device = {}): Promise<Contact> {
  const reply = await get<{ data: Contact }>("HTTP_REGISTER_SENDVALIDCODE", { contactWay, ...device });
  const contact = contactOf(reply?.data?.contactway ?? contactWay);
  return { ...contact, bPhone: reply?.data?.bPhone ?? contact.bPhone };
}

export const contactOf = (contactway: string): Contact => ({ contactway, bPhone: isMobile(contactway) });

/** Fails when the code is not the one that was sent. */
export const checkCode = (contactWay: string, validCode: string, device: Device = {}): Promise<unknown> =>
  get("HTTP_REGISTER_CHECKNUMBER", { contactWay, validCode, ...device });

export const register = (record: RegistrationRecord, device: Device = {}): Promise<unknown> =>
  post("HTTP_REGISTER_CHECKACCOUNT", { ...record, ...device });

export const isMobile = (text: string): boolean => /^[0-9]{11}$/.test(text);
export const isEmail = (text: string): boolean => /.@./s.test(text);
export const isCode = (text: string): boolean => /^[0-9]+$/.test(text);
