/** The platform's key pair for encrypting passwords. */
import { constants, generateKeyPairSync, privateDecrypt } from "node:crypto";

const BYTES = 256;
const { publicKey, privateKey } = generateKeyPairSync("rsa", { modulusLength: BYTES * 8 });
const { n = "", e = "" } = publicKey.export({ format: "jwk" });

const hex = (base64url: string): string =>
  Buffer.from(base64url, "base64url").toString("hex").replace(/^0+/, "");

export const encryptParam = { exponent: hex(e), modulus: hex(n) };

/** The text behind a ciphertext in hexadecimal or Base64, or nothing when it isn't under this key. */
export function decrypt(ciphertext: unknown): string | undefined {
  const written = String(ciphertext ?? "");
  const isHex = /^[0-9a-f]+$/i.test(written);
  const block = Buffer.from(isHex ? written.padStart(BYTES * 2, "0") : written, isHex ? "hex" : "base64");
  if (block.length !== BYTES) return undefined;
  try {
    return unpadded(privateDecrypt({ key: privateKey, padding: constants.RSA_NO_PADDING }, block));
  } catch {
    return undefined; // a number beyond the modulus
  }
}

/** PKCS #1 v1.5 for encryption: 00 02, at least eight bytes other than 0, 00, the message. Node refuses to do this. */
function unpadded(block: Buffer): string | undefined {
  const end = block.indexOf(0, 2);
  const isPadded = block[0] === 0 && block[1] === 2 && end >= 10;
  return isPadded ? block.subarray(end + 1).toString() : undefined;
}
