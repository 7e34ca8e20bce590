/** Password reset by text message, and password change. */

import { randomInt } from "node:crypto";
import { type Call, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";
import { decrypt } from "#standin/rsa";

const open = { open: true };

provide({
  services: [
    service("zeb-base/app/person/gain-userid-by-phone", userIdByPhone, open),
    service("solvane/open/verify/sendSMS/:userId", sendCode, open),
    service("solvane/open/verify/checkSMS/:userId/:code", checkCode, open),
    service("POST HTTP_FENTRALOGIN_MODIFYPWD", resetPassword, open),
    service("POST HTTP_FENTRALOGIN_MODIFYPWD_NEW", changePassword, open),
  ],
});

function userIdByPhone({ query, tables }: Call) {
  const account = tables.accounts.find(({ person }) => person.phone === query["phone"]);
  return account ? ok({ userId: account["id"] }) : refuse("该手机号未注册");
}

/** The text message is printed to the console. */
function sendCode({ parts, log, tables }: Call) {
  const account = tables.accounts.find(({ id }) => id === parts["userId"]);
  if (!account) return refuse("用户不存在");
  const code = String(randomInt(100_000, 1_000_000));
  tables.textCodes = tables.textCodes.filter(({ userId }) => userId !== account["id"]);
  tables.textCodes.push({ userId: account["id"], code });
  log(`Text message to ${account["person"].phone}: 验证码 ${code}`);
  return ok();
}

const isSent = ({ tables }: Call, userId: unknown, code: unknown): boolean =>
  tables.textCodes.some((sent) => sent["userId"] === userId && sent["code"] === code);

function checkCode(call: Call) {
  const { userId, code } = call.parts;
  return isSent(call, userId, code) ? ok() : refuse("验证码错误或已失效");
}

/** A code is good for one new password. */
function resetPassword(call: Call) {
  const { identification, verificationCode, newPassword } = call.body;
  const account = call.tables.accounts.find(({ id }) => id === identification);
  const password = decrypt(newPassword);
  if (!account || !isSent(call, identification, verificationCode)) return refuse("验证码错误或已失效");
  if (!password) return refuse("新密码无法识别，请重试");
  account["password"] = password;
  call.tables.textCodes = call.tables.textCodes.filter(({ userId }) => userId !== identification);
  return ok();
}

/** Some callers read `success`, others the envelope. */
function changePassword({ body, tables }: Call) {
  const account = tables.accounts.find(({ login }) => login === body["identification"]);
  const password = decrypt(body["newPasswordBak"]);
  const isSame = password === Buffer.from(String(body["newPassword"]), "base64").toString();
  if (!account || account["password"] !== decrypt(body["verificationCode"])) {
    return { ...refuse("旧密码不正确，请重新输入"), success: "0" };
  }
  if (!password || !isSame) return { ...refuse("新密码无法识别，请重试"), success: "0" };
  if (password === account["password"]) return { ...refuse("新密码不能与旧密码相同"), success: "0" };
  Object.assign(account, { password, mustChange: undefined });
  return { success: "1", msg: "密码修改成功" };
}
