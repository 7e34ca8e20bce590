import assert from "node:assert/strict";
import { constants, generateKeyPairSync, privateDecrypt } from "node:crypto";
import { test } from "node:test";
import { encrypt, loadCipher } from "#session/login/publicKey";

const hex = (base64url = "") => Buffer.from(base64url, "base64url").toString("hex").replace(/^0+/, "");

test("only the platform's private key opens a password", async () => {
  await loadCipher();
  for (const [modulusLength, publicExponent] of [
    [1024, 65537],
    [2048, 3],
  ] as const) {
    const { publicKey, privateKey } = generateKeyPairSync("rsa", { modulusLength, publicExponent });
    const { n, e } = publicKey.export({ format: "jwk" });
    const ciphertext = encrypt("密码 a&b+1", { modulus: hex(n), exponent: hex(e) });
    const block = privateDecrypt(
      { key: privateKey, padding: constants.RSA_NO_PADDING },
      Buffer.from(ciphertext, "hex"),
    );
    assert.deepEqual([block[0], block[1]], [0, 2]);
    assert.equal(block.subarray(block.indexOf(0, 2) + 1).toString(), "密码 a&b+1");
  }
});

test("an invalid key never lets a password out", async () => {
  await loadCipher();
  assert.throws(() => encrypt("demo", { modulus: "", exponent: "" }));
  assert.throws(() => encrypt("demo", { modulus: "no number", exponent: "10001" }));
});
