import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { isCode, isEmail, isMobile, sendCode } from "#areas/registration/registration";
import { fakeService } from "#core/fakeService";

test("a contact is a phone number or a mail address, a code is made of digits", () => {
  const cases: [text: string, mobile: boolean, email: boolean, code: boolean][] = [
    ["13905310001", true, false, true],
    ["1390531000", false, false, true],
    ["139053100011", false, false, true],
    ["+13905310001", false, false, false],
    ["a@b", false, true, false],
    ["@b", false, false, false],
    ["a@", false, false, false],
    ["7", false, false, true],
    ["7a", false, false, false],
    ["", false, false, false],
  ];
  for (const [text, ...expected] of cases)
    assert.deepEqual([isMobile(text), isEmail(text), isCode(text)], expected, text);
});

test("the server's contact is read in either form of reply", async () => {
  for (const body of [{ status: 1 }, { code: 200 }]) {
    fakeService.answer = { body: { ...body, data: { contactway: "a@b", bPhone: "0" } } };
    assert.deepEqual(await sendCode("A@b "), { contactway: "a@b", bPhone: false });
  }
});

test("if the reply names no contact, the code went to the typed one", async () => {
  fakeService.answer = { body: { code: 200, data: { contactway: null, bPhone: null } } };
  assert.deepEqual(await sendCode("13905310001"), { contactway: "13905310001", bPhone: true });
  assert.deepEqual(await sendCode("a@b"), { contactway: "a@b", bPhone: false });
});
