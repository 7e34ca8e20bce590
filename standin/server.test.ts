import assert from "node:assert/strict";
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { request } from "node:http";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { after, beforeEach, test } from "node:test";
import { router } from "#core/router";
import { type StandIn, startServer } from "#standin/server";

const appDir = mkdtempSync(join(tmpdir(), "app-"));
writeFileSync(join(appDir, "index.html"), "<p>外勤</p>");
writeFileSync(join(appDir, "shop.png"), "picture");
mkdirSync(join(appDir, "js/parts"), { recursive: true });
writeFileSync(join(appDir, "js/parts/U72YZWZ6.js"), "");

const logged: string[] = [];
const standIn: StandIn = await startServer({ appDir, log: (line) => void logged.push(line) });
beforeEach(() => standIn.reset());
after(async () => {
  await standIn.close();
  rmSync(appDir, { recursive: true });
});

const entry = (entries: Record<string, string>, name: string) =>
  Buffer.from(entries[name] ?? "", "base64").toString();

function sessionOf(login: string) {
  const entries = standIn.signIn(login);
  return { token: entry(entries, "token"), tenantid: entry(entries, "tenantid") };
}

const call = async (path: string, options: RequestInit = {}) => {
  const response = await fetch(`${standIn.url}/${path}`, options);
  return response.json();
};

test("a service accepts only a known session", async () => {
  const path = `${router.HTTP_POS_TYPE}?page=0&size=2&search_EQ_canalType$id=canal1&sort=code,desc`;
  const headers = sessionOf("sales");
  const page = await call(path, { headers });
  assert.equal(page.totalElements, 3);
  assert.deepEqual(
    page.content.map(({ name }: { name: string }) => name),
    ["批发部", "便利店"],
  );

  assert.equal((await call(path)).code, "901");
  assert.equal((await call(path, { headers: { ...headers, tenantid: "another" } })).code, "901");
  sessionOf("sales");
  assert.equal((await call(path, { headers })).code, "902");
  standIn.reset();
  assert.equal((await call(path, { headers })).code, "901");
});

test("a test decides how calls are answered, one after the other", async () => {
  const headers = sessionOf("sales");
  const ask = () => fetch(`${standIn.url}/${router.HTTP_MARKET_AREAS}`, { headers });
  const where = "HTTP_MARKET_AREAS";

  standIn.answer(where, { status: 503 }, 2);
  standIn.answer(where, { status: 500, reply: { message: "忙" } });
  standIn.answer(where, { reply: null });
  standIn.answer(where, "empty");
  standIn.answer(where, "902");
  standIn.answer(where, "dropped");
  assert.equal((await ask()).status, 503);
  assert.equal((await ask()).headers.get("content-type"), "application/json; charset=utf-8");
  assert.deepEqual(await (await ask()).json(), { message: "忙" });
  assert.equal(await (await ask()).json(), null);
  assert.equal(await (await ask()).text(), "");
  assert.equal((await (await ask()).json()).code, "902");
  await assert.rejects(ask().then((response) => response.text()));

  const held = standIn.hold(where);
  let isAnswered = false;
  const late = ask().then((response) => {
    isAnswered = true;
    return response.json();
  });
  await held.arrived;
  await call(router.HTTP_POS_GRADE, { headers });
  assert.equal(isAnswered, false);
  await held.release();
  assert.equal((await late).totalElements, standIn.db.marketAreas.length);
});

test("the log records what was sent", async () => {
  const headers = { ...sessionOf("sales"), "content-type": "application/json; charset=UTF-8" };
  const choice = { role: "0001", organization: "A&B" };
  const body = JSON.stringify(choice);
  await call(`/${router.HTTP_BASE_SETROLEANDORGNIZE}?a=%25酒%25&b=1&b=2`, { method: "POST", headers, body });

  const [sent, ...others] = standIn.requestsTo("POST HTTP_BASE_SETROLEANDORGNIZE");
  assert.equal(others.length, 0);
  assert.equal(sent?.key, "HTTP_BASE_SETROLEANDORGNIZE");
  assert.equal(sent?.headers["tenantid"], headers.tenantid);
  assert.deepEqual(sent?.query, { a: "%酒%", b: ["1", "2"] });
  assert.deepEqual(sent?.body, choice);
  assert.equal(standIn.requestsTo("GET HTTP_BASE_SETROLEANDORGNIZE").length, 0);
});

test("a lost reply comes after the work was done", async () => {
  const headers = { ...sessionOf("multi"), "content-type": "application/json" };
  const body = JSON.stringify({ role: "G03", organization: "org0212" });
  standIn.answer("HTTP_BASE_SETROLEANDORGNIZE", "lost");
  await assert.rejects(call(router.HTTP_BASE_SETROLEANDORGNIZE, { method: "POST", headers, body }));
  assert.equal(standIn.db.accounts.find(({ login }) => login === "multi")?.["choice"].role, "G03");
});

test("the built app is served zipped, and checked before reuse unless its name is its hash", async () => {
  const page = await fetch(standIn.url);
  assert.equal(await page.text(), "<p>外勤</p>");
  assert.equal(page.headers.get("content-type"), "text/html; charset=utf-8");
  assert.equal(page.headers.get("content-encoding"), "gzip");
  assert.equal(page.headers.get("cache-control"), "no-cache");

  const version = page.headers.get("etag") ?? "";
  assert.equal((await fetch(standIn.url, { headers: { "if-none-match": version } })).status, 304);
  assert.equal((await fetch(`${standIn.url}/shop.png?v=1`)).headers.get("content-type"), "image/png");
  const named = await fetch(`${standIn.url}/js/parts/U72YZWZ6.js`);
  assert.match(named.headers.get("cache-control") ?? "", /immutable/);
  assert.equal(standIn.requests.length, 0);
});

test("unknown paths are refused, and so are files outside the app", async () => {
  logged.length = 0;
  const statusOf = (path: string, method = "GET") =>
    new Promise((resolve, reject) => {
      const { port } = standIn;
      request({ port, path, method }, (response) => resolve(response.resume().statusCode))
        .on("error", reject)
        .end();
    });
  for (const path of ["/none.js", "/../package.json", "/%2e%2e/%2e%2e/etc/passwd", "/%", "/%00"]) {
    assert.equal(await statusOf(path), 404, path);
  }
  assert.equal(await statusOf("/index.html", "POST"), 404);
  assert.equal(logged.length, 6);
});

test("a dealer is shown his own firm and the outlets that it supplies", async () => {
  const seen = async (login: string, path: string): Promise<{ id: string }[]> =>
    (await call(`${path}?size=999`, { headers: sessionOf(login) })).content;
  const firm = standIn.db.accounts.find(({ login }) => login === "dealer")!["person"].ownerCustomerId;
  assert.deepEqual(
    (await seen("dealer", router.HTTP_CUSTOMERS)).map(({ id }) => id),
    [firm],
  );
  const supplied = await seen("dealer", router.HTTP_POS_GETLIST);
  const all = await seen("sales", router.HTTP_POS_GETLIST);
  assert.ok(supplied.length > 0 && supplied.length < all.length / 2);
});

test("only its owner counts as the initiator of a bill that was never submitted", async () => {
  const { id } = standIn.db.refunds.find(({ stateCode }) => stateCode === "0")!;
  const isInitiator = async (login: string) => {
    const headers = { ...sessionOf(login), "content-type": "application/json" };
    const { id: userId } = standIn.db.accounts.find((account) => account["login"] === login)!;
    const body = JSON.stringify({ processDefinitionkey: "refund_apply", bussinessNo: id, userId });
    return (await call(router.HTTP_PERSONAL_ISAPPLY, { method: "POST", headers, body })).isApply;
  };
  assert.deepEqual([await isInitiator("sales"), await isInitiator("branch")], ["1", "0"]);
});
