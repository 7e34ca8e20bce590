import assert from "node:assert/strict";
import { constants, createPublicKey, publicEncrypt } from "node:crypto";
import { after, beforeEach, test } from "node:test";
import { type EndpointKey, router } from "#core/router";
import type { Row } from "#standin/query";
import { startServer } from "#standin/server";

const logged: string[] = [];
const standIn = await startServer({ log: (line) => void logged.push(line) });
beforeEach(() => standIn.reset());
after(() => standIn.close());

type Headers = Record<string, string>;

async function get(where: EndpointKey | `${string}/${string}`, query: Row = {}, headers: Headers = {}) {
  const path = (router as Record<string, string>)[where] ?? where;
  const response = await fetch(`${standIn.url}/${path}?${new URLSearchParams(query)}`, { headers });
  return response.json();
}

async function post(key: EndpointKey, body: Row, headers: Headers = {}) {
  const response = await fetch(`${standIn.url}/${router[key]}`, {
    method: "POST",
    headers: { ...headers, "content-type": "application/json; charset=UTF-8" },
    body: JSON.stringify(body),
  });
  return response.json();
}

/** Encrypts as the app does: PKCS #1 v1.5 under the key just fetched, written as Base64. */
async function encrypted(password: string): Promise<{ password: string; key: string }> {
  const key = await get("HTTP_FENTRALOGIN_GETENCRYPT");
  const base64url = (hex: string) =>
    Buffer.from(hex.padStart(hex.length + (hex.length % 2), "0"), "hex").toString("base64url");
  const jwk = { kty: "RSA", n: base64url(key.modulus), e: base64url(key.exponent) };
  const publicKey = createPublicKey({ key: jwk, format: "jwk" });
  const block = publicEncrypt(
    { key: publicKey, padding: constants.RSA_PKCS1_PADDING },
    Buffer.from(password),
  );
  return { password: block.toString("base64"), key: JSON.stringify(key) };
}

const logIn = async (username: string, password = "demo") =>
  get("HTTP_FENTRALOGIN_LOGIN", { username, ...(await encrypted(password)) });

/** A phone's whole login flow; returns the authorization record and the session headers. */
async function start(username: string, uuid = "", password = "demo") {
  const { status, data } = await logIn(username, password);
  assert.equal(status, "1");
  const record = (await get("HTTP_FENTRALOGIN_LOGINAUTHOR", { userId: data.userId, cid: uuid, uuid })).data;
  return { record, headers: { token: record.token, tenantid: data.tenantid } };
}

test("an account logs in, is taken over by another phone, and logs out", async () => {
  const refusal = await logIn("sales", "wrong");
  assert.notEqual(refusal.status, "1");
  assert.ok(JSON.parse(refusal.message).msg);
  const { id } = standIn.db.accounts[0]!;
  // Nobody gets a session by naming a user.
  assert.equal((await get("HTTP_FENTRALOGIN_LOGINAUTHOR", { userId: id, cid: "a" })).status, 500);

  const first = await start("sales", "phone-a");
  assert.equal(first.record.authority.role[0].roleCode, "0001");
  assert.equal(first.record.organization[0].organizationCode, "0212");
  assert.equal(first.record.currentMarketArea.name, "历下市场");
  assert.equal(await get("HTTP_AUTH_ISCHANGE", {}, first.headers), 0);

  const onlineAt = async (cid: string) =>
    (await get("HTTP_LOGIN_CHECKSTATE", { loginName: "sales", cid })).online;
  assert.equal(await onlineAt("phone-a"), 0);
  assert.equal(await onlineAt("phone-b"), 1);
  const second = await start("sales", "phone-b");
  assert.equal(await onlineAt(""), 1);
  assert.equal((await get("HTTP_AUTH_ISCHANGE", {}, first.headers)).code, "902");
  assert.equal((await get("HTTP_IOS_LOGINOUT", { token: first.headers.token })).ret, 1);
  assert.equal((await get("HTTP_IOS_LOGINOUT", { token: second.headers.token })).ret, 0);

  await get("HTTP_FENTRALOGIN_LOGINOUT", { userId: id, cid: "phone-b" }, second.headers);
  assert.equal((await get("HTTP_AUTH_ISCHANGE", {}, second.headers)).code, "901");
});

test("an account with several posts has no choice until one is registered", async () => {
  const { record, headers } = await start("multi");
  assert.deepEqual(
    [record.authority.role, record.organization, record.currentMarketArea],
    [[], [], undefined],
  );
  // Every area can be chosen: a post of its business unit covers it and leads to a role.
  for (const area of record.marketArea) {
    const unit = record.organizationList.find((one: Row) => one["organizationId"] === area.organizationId);
    const posts = unit.personPost.filter(({ marketArea }: Row) => marketArea === area.id);
    const isCovered = record.authority.roleList.some(
      ({ roleCode }: Row) => roleCode === `G${posts[0]?.post.code}`,
    );
    assert.ok(isCovered, area.name);
  }

  const choice = { role: "G07", organization: "org0215", marketAreaId: "area0215010202" };
  assert.notEqual((await post("HTTP_BASE_SETROLEANDORGNIZE", choice, headers)).data, "ok");
  const next = (await start("multi")).record;
  assert.equal(next.authority.role[0].roleCode, "G07");
  assert.equal(next.organization[0].organizationId, "org0215");
  assert.equal(next.currentMarketArea.id, "area0215010202");
});

test("a page can start signed in, with a choice that fits together", () => {
  const entries = standIn.signIn("multi");
  const stored = (name: string) => Buffer.from(entries[name] ?? "", "base64").toString();
  assert.equal(stored("multicurrentRoleAndOrganize"), "G07,org0212,area0212010101");
  const record = JSON.parse(stored("personInfoStr"));
  assert.equal(record.token, stored("token"));
  assert.equal(record.authority.role[0].roleCode, "G07");
  assert.equal(record.currentMarketArea.id, "area0212010101");
});

test("a phone belongs to one account and an account to one phone", async () => {
  const { record, headers } = await start("sales", "phone-a");
  const stateAt = async (uuid: string, { appUser }: Row) =>
    (await get("HTTP_USER_DEVICES_ISBIND", { userId: appUser.id, uuid })).data.status;
  assert.equal(await get("HTTP_USER_DEVICES_CHOICE"), true);
  assert.equal(await stateAt("phone-a", record), 0);
  assert.equal((await post("HTTP_USER_DEVICES", { uuid: "phone-a" }, headers)).data.uuid, "phone-a");
  assert.equal(await stateAt("phone-a", record), 2);
  assert.equal(await stateAt("phone-b", record), 1);

  const branch = await start("branch", "phone-a");
  const refusal = await post("HTTP_USER_DEVICES", { uuid: "phone-a" }, branch.headers);
  assert.equal(refusal.status, 500);
  assert.match(refusal.message, /绑定/);
  // A browser has no device id.
  assert.equal(await stateAt("", branch.record), 0);
  assert.equal(await stateAt("", (await start("bound")).record), 1);
});

test("a first login waits for a new password", async () => {
  const refusal = await logIn("fresh");
  assert.equal(JSON.parse(refusal.message).status, "50010");
  const change = async (oldPassword: string, newPassword: string) =>
    post("HTTP_FENTRALOGIN_MODIFYPWD_NEW", {
      newPassword: Buffer.from(newPassword).toString("base64"),
      identification: "fresh",
      verificationCode: (await encrypted(oldPassword)).password,
      msgtype: "oldpwd",
      newPasswordBak: (await encrypted(newPassword)).password,
    });
  assert.equal((await change("wrong", "secret1")).status, 0);
  assert.equal((await change("demo", "secret1")).success, "1");
  await start("fresh", "", "secret1");
});

test("a forgotten password is replaced with a code sent by text message", async () => {
  const { phone } = standIn.db.accounts[0]!["person"];
  const { userId } = (await get("zeb-base/app/person/gain-userid-by-phone", { phone })).data;
  await get(`solvane/open/verify/sendSMS/${userId}`);
  const [code = ""] = /\d{6}$/.exec(String(logged.at(-1))) ?? [];

  assert.equal((await get(`solvane/open/verify/checkSMS/${userId}/000000`)).status, 0);
  assert.equal((await get(`solvane/open/verify/checkSMS/${userId}/${code}`)).status, 1);
  const reset = async (verificationCode: string) =>
    post("HTTP_FENTRALOGIN_MODIFYPWD", {
      identification: userId,
      newPassword: (await encrypted("新密码 1")).password,
      verificationCode,
    });
  assert.equal((await reset("000000")).status, 0);
  assert.equal((await reset(code)).status, 1);
  assert.equal((await reset(code)).status, 0);
  await start("sales", "", "新密码 1");
});
