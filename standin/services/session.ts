/** Login, device binding, the choice of role and business unit, logout and takeover. */

import { authorizationRecord, grants, loginData, startSession } from "#standin/authorization";
import { isDemo } from "#standin/demo";
import { type Call, nextId, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { json, ok } from "#standin/reply";
import { decrypt, encryptParam } from "#standin/rsa";

const open = { open: true };

provide({
  services: [
    service("HTTP_FENTRALOGIN_GETENCRYPT", () => encryptParam, open),
    service("HTTP_FENTRALOGIN_LOGIN", login, open),
    service("HTTP_LOGIN_CHECKSTATE", onlineState, open),
    service("HTTP_FENTRALOGIN_LOGINAUTHOR", authorize, open),

    // The demo binds no account to a phone, so that each can be tried on any phone and in any browser.
    service("HTTP_USER_DEVICES_CHOICE", () => !isDemo, open),
    service("HTTP_USER_DEVICES_ISBIND", bindingState, open),
    service("POST HTTP_USER_DEVICES", bind),

    service("HTTP_BASE_FINDAUTHLIST", ({ tables, user }) => ok(grants(tables, user))),
    service("POST HTTP_BASE_SETROLEANDORGNIZE", choose),
    service("HTTP_AUTH_ISCHANGE", () => 0),

    service("HTTP_FENTRALOGIN_LOGINOUT", logOut, open),
    service("HTTP_IOS_LOGINOUT", takeoverState, open),
  ],
});

/** The platform's own reply: its failures carry code and text as JSON inside `message`. */
function login({ query, headers, tables }: Call) {
  const account = tables.accounts.find((row) => row["login"] === query["username"]);
  const isOldKey = query["key"] && !query["key"].includes(encryptParam.modulus);
  if (isOldKey) return loginFailure("50001", "登录密钥已失效，请重试");
  if (!account || account["password"] !== decrypt(query["password"])) {
    return loginFailure("50002", "用户名或密码错误");
  }
  if (account["mustChange"]) return loginFailure(account["mustChange"], "首次登录，请先修改默认密码");
  account["isAdmitted"] = true;
  const data = loginData(account, `http://${headers["host"]}`);
  // Addresses come encoded twice.
  data._A_P_userAvator = encodeURIComponent(encodeURIComponent(data._A_P_userAvator ?? ""));
  return { status: "1", data };
}

const loginFailure = (status: string, msg: string) => ({
  status: "0",
  message: JSON.stringify({ status, msg }),
});

function onlineState({ query, tables }: Call) {
  const account = tables.accounts.find((row) => row["login"] === query["loginName"]);
  if (!account) return { success: 0, msg: "用户不存在" };
  const isElsewhere = tables.sessions.some(
    ({ userId, cid, isTakenOver }) => userId === account["id"] && cid !== query["cid"] && !isTakenOver,
  );
  return isElsewhere
    ? { success: 1, online: 1, msg: "该账号已在其他客户端登录，继续登录将使其下线，是否继续？" }
    : { success: 1, online: 0, msg: "" };
}

/** Only an account that the platform has just let in gets a session. */
function authorize({ query, tables }: Call) {
  const account = tables.accounts.find(({ id }) => id === query["userId"]);
  if (!account?.["isAdmitted"]) return json({ status: 500, message: "登录状态已失效，请重新登录" }, 500);
  account["isAdmitted"] = false;
  return ok(authorizationRecord(tables, account, startSession(tables, account["id"], query["cid"])));
}

/**
 * A browser has no device id, so an account bound to a phone is refused there. The app asks before it renews a
 * session that has run out, so no session is needed.
 */
function bindingState({ query, tables }: Call) {
  const device = tables.devices.find(({ appUserId }) => appUserId === query["userId"]);
  if (device && device["uuid"] !== query["uuid"])
    return ok({ status: 1, msg: "该账号已绑定其他设备，请联系管理员解绑" });
  return ok({ status: device ? 2 : 0, msg: "" });
}

function bind({ body, tables, user }: Call) {
  const isTaken = tables.devices.some(
    ({ uuid, appUserId }) => uuid === body["uuid"] && appUserId !== user["id"],
  );
  if (isTaken) return json({ status: 500, message: "该设备已绑定其他账号" }, 500);
  const device: Row = { ...body, id: nextId("device"), appUserId: user["id"] };
  tables.devices.push(device);
  return ok(device);
}

/** The choice holds at once; a server that wanted a new login for it would answer "ok". */
function choose({ body, user }: Call) {
  const { role, organization, marketAreaId } = body;
  user["choice"] = { role, organization, marketAreaId };
  return ok(user["choice"]);
}

function logOut({ headers, tables }: Call) {
  tables.sessions = tables.sessions.filter(({ token }) => token !== headers["token"]);
  return ok();
}

function takeoverState({ query, tables }: Call) {
  const session = tables.sessions.find(({ token }) => token === query["token"]);
  return session?.["isTakenOver"]
    ? { ret: 1, msg: "您的账号已在其他客户端登录，请重新登录" }
    : { ret: 0, msg: "" };
}
