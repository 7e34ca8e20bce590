import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { isCode, isEmail, isMobile } from "#areas/registration/registration";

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
