import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import "#core/fakeStorage";
import { cache } from "#core/cache";
import { appContext, DEFAULT_TIMEOUT, rest } from "#core/config";
import { type FakeAnswer, fakeService } from "#core/fakeService";
import { notices } from "#core/notices";
import { currentOwner, runTask } from "#core/owner";
import {
  getJSON,
  type PostOptions,
  postData,
  putData,
  resultFactory,
  sessionHooks,
  urlCache,
} from "#core/spare/rest";
import { removeChars } from "#core/spare/texts";

/** The client's side effects, in order. */
let log: unknown[] = [];
const note = (entry: unknown) => void log.push(entry);

notices.toast = (text, kind) => note(`${kind} toast: ${text}`);
notices.showPreloader = () => note("show");
notices.hidePreloader = () => note("hide");
sessionHooks.reloginFunction = () => note("relogin");
sessionHooks.getQuitAction = () => note("quit check");
// Faults of callers are logged; these tests cause some on purpose.
console.error = () => {};
console.warn = () => {};

beforeEach(() => {
  log = [];
  fakeService.seen = [];
  fakeService.answer = {};
  rest.TIMEOUT = DEFAULT_TIMEOUT;
});

async function logged(length: number): Promise<unknown[]> {
  for (let waited = 0; log.length < length && waited < 2000; waited += 5) await pause(5);
  await pause(5);
  return log;
}

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

const success = (data: unknown) => note({ success: data });
const error = (failure: unknown) => note({ error: failure });

test("the envelope tells payloads, refusals and the end of a session apart", () => {
  const refusal = { status: 0, msg: "余额不足" };
  const businessError = { code: 500, businessExceptionMsg: "单据已审批" };
  const plainRefusal = { status: 501, message: "活动已结束" };
  const cases: [reply: unknown, heard: unknown[], heardWithoutError?: unknown[]][] = [
    [{ status: "1", data: [1] }, [{ success: [1] }]],
    [{ status: 1 }, [{ success: undefined }]],
    [{ status: 2, rows: [] }, [{ success: { status: 2, rows: [] } }]],
    [{ content: [], totalElements: 0 }, [{ success: { content: [], totalElements: 0 } }]],
    [{ code: 200, data: 1 }, [{ success: { code: 200, data: 1 } }]],
    [true, [{ success: true }]],
    [null, [{ success: null }]],
    ['{"status":1,"data":"text"}', [{ success: "text" }]],
    ["plain words", [{ success: "plain words" }]],
    ["1498273645091827364", [{ success: "1498273645091827364" }]],
    [refusal, [{ error: refusal }], ["error toast: 余额不足"]],
    [businessError, [{ error: businessError }], ["error toast: 单据已审批"]],
    [{ code: "501", businessExceptionMsg: "" }, [{ error: { code: "501", businessExceptionMsg: "" } }], []],
    [plainRefusal, [{ error: plainRefusal }], ["error toast: 活动已结束"]],
    [{ code: "901" }, ["relogin"]],
    [{ code: 902 }, ["quit check"]],
  ];
  for (const [reply, heard, heardWithoutError = heard] of cases) {
    log = [];
    resultFactory(reply, success, error);
    assert.deepEqual(log, heard);
    log = [];
    resultFactory(reply, success);
    assert.deepEqual(log, heardWithoutError);
  }
});

test("the reaction to an ended session outlives the page that made the request", () => {
  const before = { ...sessionHooks };
  const owners: unknown[] = [];
  sessionHooks.reloginFunction = sessionHooks.getQuitAction = () => void owners.push(currentOwner());
  runTask({ owner: { isGone: false, isShown: true } }, () => {
    for (const code of ["901", "902"]) resultFactory({ code });
  });
  Object.assign(sessionHooks, before);
  assert.deepEqual(owners, [undefined, undefined]);
});

test("a GET reports how it ended in a fixed order", async () => {
  const failed = { message: "没有权限" };
  const cases: [answer: FakeAnswer, heard: unknown[], alsoWithPreloader?: string][] = [
    [{ body: { status: 1, data: 7 } }, ["hide", { success: 7 }, "complete success"]],
    [{ body: { code: "901" } }, ["hide", "relogin", "complete success"]],
    [{ instead: "silence" }, ["hide", { error: "timeout" }, "net timeout", "complete timeout"]],
    [{ instead: "cut" }, ["hide", "net error", "complete error"], "error"],
    [{ body: "" }, ["hide", "net parseerror", { success: undefined }, "complete parseerror"], "parseerror"],
    [{ body: "<html>" }, ["hide", "net parseerror", "complete parseerror"], "parseerror"],
    [{ status: 403, body: failed }, ["hide", "net error", { error: failed }, "complete error"], "error"],
    [{ status: 401, body: { code: 901 } }, ["hide", "net error", "relogin", "complete error"], "error"],
    [
      { status: 401, body: { code: "902" } },
      ["hide", "net error", "quit check", { error: { code: "902" } }, "complete error"],
      "error",
    ],
  ];
  for (const [answer, heard, alsoWithPreloader] of cases) {
    for (const showPreloader of [false, true]) {
      log = [];
      fakeService.answer = answer;
      rest.TIMEOUT = answer.instead === "silence" ? 40 : 2000;
      getJSON({
        url: "zeb/list",
        showPreloader,
        success,
        error,
        netError: (transport, status) => note(`net ${transport.address.endsWith("/zeb/list") && status}`),
        complete: ([, status]) => note(`complete ${status}`),
      });
      const expected = [...heard];
      if (showPreloader && alsoWithPreloader) expected.splice(1, 0, { error: alsoWithPreloader });
      assert.deepEqual(await logged(expected.length), expected);
    }
  }
});

test("a POST and a PUT report how they ended in a fixed order", async () => {
  const address = `${appContext.serviceUrl}/zeb/save`;
  const net = `net ${address}`;
  const failed = { message: "没有权限" };
  const cases: [answer: FakeAnswer, options: Omit<PostOptions, "url">, post: unknown[], put: unknown[]][] = [
    [{ body: { status: 1, data: 7 } }, { error }, ["hide", { success: 7 }], [{ success: 7 }]],
    [{ body: "" }, {}, ["hide", { success: {} }], [{ success: {} }]],
    [
      { instead: "silence" },
      { error, timeout: 40 },
      ["hide", { error: "timeout" }, net],
      ["hide", { error: "timeout" }, net],
    ],
    [{ instead: "cut" }, { error }, ["hide", net], [net]],
    [
      { instead: "cut" },
      { error, showPreloader: true },
      ["show", "hide", { error: "error" }, net],
      ["show", "hide", { error: "error" }, net],
    ],
    [{ status: 403, body: failed }, { error }, ["hide", net, { error: failed }], [net, { error: failed }]],
    [
      { status: 403, body: failed },
      {},
      ["hide", net, "error toast: 没有权限"],
      [net, "error toast: 没有权限"],
    ],
    [{ status: 401, body: { code: 901 } }, { error }, ["hide", net, "relogin"], [net, "relogin"]],
  ];
  for (const [answer, options, post, put] of cases) {
    fakeService.answer = answer;
    const request = { success, netError: (at: string) => note(`net ${at}`), ...options, url: "zeb/save" };
    log = [];
    postData(request);
    assert.deepEqual(await logged(post.length), post);
    // A PUT has no time-out of its own and waits as long as the post before it.
    log = [];
    putData(request);
    assert.deepEqual(await logged(put.length), put);
  }
  assert.deepEqual(new Set(fakeService.seen.map((request) => request.method)), new Set(["POST", "PUT"]));
});

test("a callback that throws does not reach the caller of the request", async () => {
  const fail = () => {
    throw new Error("no such row");
  };
  fakeService.answer = { body: { id: 1 } };
  getJSON({ url: "zeb/list", success: fail, complete: () => note("complete") });
  assert.deepEqual(await logged(2), ["hide", "complete"]);

  log = [];
  rest.runtime.isDev = true;
  getJSON({ url: "zeb/list", success: fail });
  assert.deepEqual(await logged(2), ["hide", "error toast: no such row"]);
  rest.runtime.isDev = false;

  log = [];
  postData({ url: "zeb/save", success: fail });
  const toast = `error toast: no such rowurl:${appContext.serviceUrl}/zeb/save`;
  assert.deepEqual(await logged(2), ["hide", toast]);
});

test("requests carry the session, and bodies in the form the services read", async () => {
  const form = "application/x-www-form-urlencoded; charset=utf-8";
  const json = "application/json; charset=UTF-8";
  const cases: [params: unknown, contentType: string | undefined, type: string, body: string][] = [
    [{ name: "A&B", async: false }, undefined, json, '{"name":"A\\u0026B","async":false}'],
    [[{ id: 1 }], undefined, json, '[{"id":1}]'],
    [undefined, undefined, json, ""],
    [{ ids: [1, 2], reason: "a&b 张", none: null }, form, form, "ids=1%2C2&reason=a%26b+%E5%BC%A0&none="],
    ["note=a&b", form, form, "note=a%26b"],
  ];
  for (const [params, contentType, type, body] of cases) {
    log = [];
    postData({ url: "zeb/save", params, contentType });
    await logged(1);
    assert.equal(fakeService.last().headers["content-type"], type);
    assert.equal(fakeService.last().body, body);
  }
  assert.ok(!("token" in fakeService.last().headers) && !("tenantid" in fakeService.last().headers));

  log = [];
  Object.assign(appContext, { token: "t-1", tenantid: "north" });
  getJSON({ url: "zeb/list", params: { useCache: true, search_LIKE_name: "%25张%25" } });
  await logged(1);
  Object.assign(appContext, { token: null, tenantid: null });
  const { headers, query } = fakeService.last();
  assert.deepEqual([headers["token"], headers["tenantid"]], ["t-1", "north"]);
  assert.deepEqual(query, { useCache: "true", search_LIKE_name: "%张%" });
});

test("a post sets the time-out for what follows it", async () => {
  getJSON({ url: undefined, error });
  postData({ url: "", timeout: 1 });
  assert.equal(rest.TIMEOUT, 15000);
  postData({ url: "zeb/save", timeout: 30000 });
  getJSON({ url: "zeb/list" });
  putData({ url: "zeb/save" });
  assert.equal(rest.TIMEOUT, 30000);
  postData({ url: "zeb/save" });
  assert.equal(rest.TIMEOUT, 15000);
  while (fakeService.seen.length < 4) await pause(5);
});

test("a cached reply of a listed service is reused while it is fresh", async () => {
  urlCache.push({ url: "zeb/notices", timeLength: 60 });
  const ask = async () => {
    log = [];
    getJSON({ url: "zeb/notices", params: { useCache: true }, success });
    await logged(1);
  };
  fakeService.answer = { body: { rows: 1 } };
  await ask();
  await ask();
  assert.deepEqual(log, [{ success: { rows: 1 } }]);
  assert.equal(fakeService.seen.length, 1);
  cache.clear();
  await ask();
  assert.equal(fakeService.seen.length, 2);
  urlCache.length = 0;
});

test("removeChars takes out every match, in any letter case", () => {
  assert.equal(removeChars("aXbxc", "x"), "abc");
  assert.equal(removeChars(1050, "0"), "15");
});
