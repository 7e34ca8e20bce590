import assert from "node:assert/strict";
import { generateKeyPairSync } from "node:crypto";
import { mock, test } from "node:test";
import { detachedHost } from "#screen/detachedHost";
import "#core/fakeStorage";
import { fakeService } from "#core/fakeService";
import { loadCipher } from "#session/login/publicKey";
import { Countdown } from "#session/password/countdown";
import { passwordFault, SHORTEST } from "#session/password/rules";
import { changePassword, checkCode, passwordChange, sendCode } from "#session/password/services";

test("a new password is refused for its first fault", () => {
  const cases: [string, string, string | undefined][] = [
    ["", "", "新密码不能为空，请输入"],
    ["abc123", "", "新密码不能为空，请输入"],
    ["abc123", "abc124", "两次输入不一致，请重新输入"],
    ["a1", "a1", "密码长度至少6位"],
    ["abcdef", "abcdef", "密码不符合复杂性要求,密码应由{数字和字母混合}组成"],
    ["123456", "123456", "密码不符合复杂性要求,密码应由{数字和字母混合}组成"],
    ["密码密码１a", "密码密码１a", "密码不符合复杂性要求,密码应由{数字和字母混合}组成"],
    ["1 密码 a", "1 密码 a", undefined],
    ["abc123", "abc123", undefined],
  ];
  for (const [password, repeated, fault] of cases)
    assert.equal(passwordFault(password, repeated, SHORTEST), fault, password);
  assert.equal(passwordFault("a1", "a1"), undefined);
});

test("what was typed stays one part of the address", async () => {
  fakeService.answer = { body: { status: 1 } };
  await checkCode("user/1", "12/../34?a#b");
  assert.equal(fakeService.last().path, "/solvane/open/verify/checkSMS/user%2F1/12%2F..%2F34%3Fa%23b");
  await sendCode("user/1");
  assert.equal(fakeService.last().path, "/solvane/open/verify/sendSMS/user%2F1");
});

test("a wrong code may be answered by a bare false", async () => {
  fakeService.answer = { body: { status: 1, data: false } };
  await assert.rejects(checkCode("user1", "0000"), { text: "验证码错误" });
  fakeService.answer = { body: true };
  await checkCode("user1", "1234");
});

test("a change carries the new password in Base64 and encrypted, never as it is", async () => {
  await loadCipher();
  const { n = "", e = "" } = generateKeyPairSync("rsa", { modulusLength: 1024 }).publicKey.export({
    format: "jwk",
  });
  const hex = (text: string) => Buffer.from(text, "base64url").toString("hex");
  await changePassword(
    passwordChange("fresh", "refused", "密码abc123", { modulus: hex(n), exponent: hex(e) }),
  );
  const { newPasswordBak, ...sent } = JSON.parse(fakeService.last().body);
  assert.deepEqual(sent, {
    newPassword: Buffer.from("密码abc123").toString("base64"),
    identification: "fresh",
    verificationCode: "refused",
    msgtype: "oldpwd",
  });
  assert.match(newPasswordBak, /^[0-9a-f]{250,}$/);
});

test("a countdown follows the clock and stops with its layer", () => {
  mock.timers.enable({ apis: ["setInterval", "Date"] });
  let release = () => {};
  const shown: number[] = [];
  const host = {
    ...detachedHost,
    render: () => void shown.push(countdown.left),
    onRelease: (step: () => void) => {
      release = step;
    },
  };
  const countdown: Countdown = new Countdown(host, 60);
  countdown.start();
  assert.equal(countdown.left, 60);
  for (let second = 0; second < 60; second++) mock.timers.tick(1000);
  assert.deepEqual(
    shown,
    Array.from({ length: 60 }, (_, second) => 59 - second),
  );

  // The phone showed another app for half a minute and let no timer run.
  countdown.start();
  mock.timers.setTime(Date.now() + 30_000);
  mock.timers.tick(1000);
  assert.equal(countdown.left, 29);

  release();
  shown.length = 0;
  mock.timers.tick(10_000);
  assert.deepEqual(shown, []);
  mock.timers.reset();
});
