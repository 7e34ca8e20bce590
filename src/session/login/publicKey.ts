/** Encrypts passwords with the platform's public key. */
import type { JSEncrypt } from "jsencrypt";
import { get, ServiceError } from "#core/service";
import { warnWithout } from "#session/login/failure";
import type { PublicKey } from "#session/steps";

let Cipher: typeof JSEncrypt | undefined;

/** The cipher is large and only needed for logging in, so it is loaded lazily. */
export async function loadCipher(): Promise<void> {
  try {
    Cipher ??= (await import("jsencrypt")).JSEncrypt;
  } catch {
    throw new ServiceError("network");
  }
}

/** Resolves once the cipher has loaded too, so `encrypt` is ready. */
export async function fetchPublicKey(): Promise<PublicKey> {
  const asked = get<PublicKey | undefined>("HTTP_FENTRALOGIN_GETENCRYPT");
  const [key] = await Promise.all([asked, loadCipher()]);
  warnWithout(["modulus", "exponent"], "HTTP_FENTRALOGIN_GETENCRYPT", key);
  if (!key?.modulus || !key.exponent) throw new ServiceError("network");
  return { ...key, modulus: key.modulus, exponent: key.exponent };
}

/** The encrypted password in hex, which is safe in both URLs and bodies. */
export function encrypt(password: string, key: PublicKey): string {
  if (!Cipher) throw new Error("No key has been fetched yet");
  const cipher = new Cipher();
  cipher.setPublicKey(derText(key));
  const ciphertext = cipher.getKey().encrypt(password);
  if (!ciphertext) throw new Error("The password cannot be encrypted under this key");
  return ciphertext;
}

/** The key as the cipher reads it: a sequence of two whole numbers in DER, written in hexadecimal. */
function derText({ modulus, exponent }: PublicKey): string {
  return der("30", der("02", wholeNumber(modulus)) + der("02", wholeNumber(exponent)));
}

/** In whole bytes, with a zero in front that keeps the number positive. */
const wholeNumber = (hex: string): string => (hex.length % 2 ? "0" : "00") + hex;

function der(tag: string, content: string): string {
  const length = content.length / 2;
  const digits = length.toString(16).padStart(length > 0xff ? 4 : 2, "0");
  // From 128 on, DER uses the long form: a byte count, then the length.
  const prefix = length < 0x80 ? "" : (0x80 + digits.length / 2).toString(16);
  return tag + prefix + digits + content;
}
