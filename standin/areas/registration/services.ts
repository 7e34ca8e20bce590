/** Registration with a code sent by text message or mail, and the app's download page. */

import { randomInt } from "node:crypto";
import { type Call, nextId, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { envelopes, HttpReply, refuseWithCode } from "#standin/reply";

/**
 * Lets a newcomer register in three calls that must come in order: send a code, check it, create
 * the account. The textCodes table links them, with a row per contact that holds the code and,
 * once checked, isProven. Creating the account needs that proof and uses it up.
 */
const open = { open: true };

provide({
  services: [
    service("HTTP_REGISTER_SENDVALIDCODE", sendCode, open),
    service("HTTP_REGISTER_CHECKNUMBER", checkCode, open),
    service("POST HTTP_REGISTER_CHECKACCOUNT", createAccount, open),
    service("download/:system", store, open),
  ],
});

/** Text messages and mails are printed to the console. */
function sendCode({ query, log, tables }: Call) {
  // The trimmed text becomes the key that the two later calls compare exactly.
  const contact = String(query["contactWay"]).trim();
  const isTaken = tables.accounts.some(({ login, person }) => [login, person.phone].includes(contact));
  if (isTaken) return refuseWithCode("该账号已注册，请直接登录");
  // The upper bound is exclusive, so codes run from 100000 to 999999 and have six digits.
  const code = String(randomInt(100_000, 1_000_000));
  // Drops the contact's earlier code, and any proof with it, so that the newest code is the one
  // checkCode finds.
  tables.textCodes = tables.textCodes.filter(({ userId }) => userId !== contact);
  tables.textCodes.push({ userId: contact, code });
  log(`Message to ${contact}: 验证码 ${code}`);
  return envelopes.code({ contactway: contact, bPhone: !contact.includes("@") });
}

function checkCode({ query, tables }: Call) {
  const sent = tables.textCodes.find(({ userId }) => userId === query["contactWay"]);
  if (!sent || sent["code"] !== query["validCode"]) return refuseWithCode("验证码错误或已失效");
  sent["isProven"] = true;
  return envelopes.code(null);
}

/** The newcomer begins as a salesman, without customers of his own. */
function createAccount({ body, tables }: Call) {
  // The default lets a request without accountInfo reach the refusals below instead of failing
  // here.
  const { contactWay, accountInfo = {}, oCorp } = body;
  const { cUserName, cPassword, cFullName, cMobile } = accountInfo as Row;
  if (!tables.textCodes.some(({ userId, isProven }) => userId === contactWay && isProven))
    return refuseWithCode("请先验证手机号或邮箱");
  if (!cUserName || !cPassword) return refuseWithCode("请填写登录账号和密码");
  if (tables.accounts.some(({ login }) => login === cUserName))
    return refuseWithCode("登录账号已被使用，请更换");
  // Account and person share this one id, also as the person's code and userId.
  const id = nextId("user");
  tables.accounts.push({
    id,
    login: cUserName,
    password: cPassword,
    person: { id, code: id, name: cFullName, userId: id, phone: cMobile, personPic: "" },
    posts: [{ role: "salesman", area: "0212010101" }],
    company: oCorp,
  });
  // Without this, one proof would serve for several accounts.
  tables.textCodes = tables.textCodes.filter(({ userId }) => userId !== contactWay);
  return envelopes.code({ id });
}

/** A placeholder for an app store's page. */
function store({ parts }: Call) {
  return new HttpReply(
    200,
    `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
    <body style="font:16px/1.6 sans-serif;padding:16px"><h1>营销助手</h1>
    <p>${parts["system"] === "ios" ? "App Store" : "应用市场"}下载页</p>`,
    "text/html; charset=utf-8",
  );
}
