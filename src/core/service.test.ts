import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import "#core/fakeStorage";
import { appContext, rest } from "#core/config";
import { asReply, sessionHooks } from "#core/envelope";
import { type FakeAnswer, fakeService } from "#core/fakeService";
import { notices } from "#core/notices";
import { runTask } from "#core/owner";
import { checkSavedId, mayHaveArrived } from "#core/saveReply";
import { type Endpoint, get, like, type Paged, post, put, reportFailure, ServiceError } from "#core/service";

let log: string[] = [];

notices.toast = (text, kind) => void log.push(`${kind} toast: ${text}`);
notices.showPreloader = () => void log.push("show");
notices.hidePreloader = () => void log.push("hide");
sessionHooks.reloginFunction = () => void log.push("relogin");
sessionHooks.getQuitAction = () => void log.push("quit check");

beforeEach(() => {
  log = [];
  fakeService.seen = [];
  fakeService.answer = {};
});

/** As a number it would end in 200. */
const LONG_ID = { id: "1873649201847562241", no: '7: 1873649201847562241"' };

test("a call settles with the payload", async () => {
  const page: Paged<{ id: string }> = { content: [{ id: "1" }], totalElements: 1 };
  const cases: [FakeAnswer, unknown][] = [
    [{ body: { status: "1", data: page } }, page],
    [{ body: page }, page],
    [{ body: true }, true],
    [{ body: { id: 7, status: 0, code: "901" } }, { id: 7, status: 0, code: "901" }],
    [{ body: { success: "1", content: {} } }, { success: "1", content: {} }],
    [{ body: '{"id":1873649201847562241,"no":"7: 1873649201847562241\\""}' }, LONG_ID],
    [{ body: "" }, undefined],
  ];
  for (const [answer, payload] of cases) {
    fakeService.answer = answer;
    assert.deepEqual(await get("zeb/list"), payload);
  }
  assert.deepEqual(await post("zeb/save"), {});
});

test("a call that fails says why, with the one text for the user", async () => {
  const cases: [answer: FakeAnswer, kind: string, text: string, log?: string][] = [
    [{ instead: "silence" }, "timeout", ""],
    [{ instead: "cut" }, "network", ""],
    [{ body: "<html>" }, "server", ""],
    [{ status: 502, body: "<html>" }, "server", ""],
    [{ status: 503 }, "server", ""],
    [{ status: 500, body: { error: "Internal Server Error" } }, "server", ""],
    [{ status: 503, body: { message: "服务升级中" } }, "server", "服务升级中"],
    [{ status: 403, body: { message: "没有权限" } }, "business", "没有权限"],
    [{ body: { status: 0, msg: "余额不足" } }, "business", "余额不足"],
    [{ body: { code: 501, businessExceptionMsg: "单据已审批" } }, "business", "单据已审批"],
    [{ body: { code: 500, businessExceptionMsg: null } }, "business", ""],
    [
      { body: { code: 500, message: "NullPointer", businessExceptionMsg: "计划已锁定" } },
      "business",
      "计划已锁定",
    ],
    [{ body: { status: 500, message: "该单据已提交" } }, "business", "该单据已提交"],
    [{ body: { status: "501", message: "活动已结束" } }, "business", "活动已结束"],
    [{ body: { status: 500, error: "Internal Server Error" } }, "business", ""],
    [{ body: { success: "0", msg: "任务已办理" } }, "business", "任务已办理"],
    [{ body: { success: false, msg: "没有权限" } }, "business", "没有权限"],
    [{ body: { status: 1, data: { success: 0, msg: "任务已办理" } } }, "business", "任务已办理"],
    [{ body: { code: "901", message: "token expired" } }, "session", "", "relogin"],
    [{ status: 401, body: { code: 901 } }, "session", "", "relogin"],
    [{ body: { code: "902" } }, "session", "", "quit check"],
    [{ status: 401, body: { code: "902", message: "kicked" } }, "session", "", "quit check"],
  ];
  for (const [answer, kind, text, hook] of cases) {
    log = [];
    fakeService.answer = answer;
    rest.TIMEOUT = answer.instead === "silence" ? 40 : 2000;
    const failure = await get("zeb/list").catch((failure) => failure);
    assert.ok(failure instanceof ServiceError);
    assert.deepEqual([failure.kind, failure.text], [kind, text]);
    reportFailure(failure);
    const { timeout, netError, noport, errorTips } = rest.runtime;
    const shown = text || { timeout, network: netError, server: noport, business: errorTips }[kind];
    assert.deepEqual(log, [hook, "hide", shown && `error toast: ${shown}`].filter(Boolean));
  }
});

test("a call that a takeover interrupts says so while the user is still signed in", async () => {
  appContext.token = "t1";
  fakeService.answer = { body: { code: "902" } };
  reportFailure(await post("zeb/save").catch((failure) => failure));
  assert.deepEqual(log, ["quit check", "hide", `error toast: ${rest.runtime.errorTips}`]);
  appContext.token = null;
});

test("a failed step is named before its reason, and also when there is none", async () => {
  const replies = [{ success: "0", msg: "任务已办理" }, { success: "0" }, { code: "901" }];
  log = [];
  for (const body of replies) {
    fakeService.answer = { body };
    reportFailure(await get("zeb/list").catch((failure) => failure), "审批失败:");
  }
  assert.deepEqual(
    log.filter((entry) => entry.includes("toast")),
    ["error toast: 审批失败:任务已办理", "error toast: 审批失败"],
  );
});

test("a call names its endpoint, adds to its path and fills query and body", async () => {
  await get("HTTP_VISIT_SEARCHEQCUSTDOC", { page: 0 }, { path: ["a/b", 7] });
  const { path, query } = fakeService.last();
  assert.equal(path, "/zeb-base/base/cust-doc-defs/a%2Fb/7");
  assert.deepEqual(query, { "search_EQ_custDoc.code": "qvl110", page: "0" });

  await post("HTTP_VISIT_SIGN", { id: 1 }, { query: { address: "一号路 #3 & 4" }, form: true });
  assert.equal(fakeService.last().body, "id=1");
  assert.deepEqual(fakeService.last().query, { address: "一号路 #3 & 4" });

  await put("zeb/save", [{ id: 1 }]);
  assert.deepEqual([fakeService.last().method, fakeService.last().body], ["PUT", '[{"id":1}]']);

  const sent = fakeService.seen.length;
  for (const key of ["HTTP_CUSTOMERS_REFER_INFOAUTH", "HTTP_UNKNOWN" as Endpoint]) {
    await assert.rejects(get(key as Endpoint), { kind: "server" });
  }
  assert.equal(fakeService.seen.length, sent);
});

test("a LIKE filter reaches the service with its wildcards and the typed characters", async () => {
  for (const text of ["张三", "50%", "%41", "a&b", "50%25"]) {
    await get("zeb/list", { search_LIKE_name: like(text) });
    assert.equal(fakeService.last().query["search_LIKE_name"], `%${text}%`);
  }
});

test("the waiting indicator stays while any call that asked for it is pending", async () => {
  let finishSave = () => {};
  fakeService.answer = { until: new Promise<void>((done) => (finishSave = done)) };
  const save = post("zeb/save", {}, { showPreloader: true });
  while (!fakeService.seen.length) await new Promise((done) => setTimeout(done, 1));
  fakeService.answer = {};
  await get("zeb/list");
  assert.deepEqual(log, ["show"]);
  finishSave();
  await save;
  assert.deepEqual(log, ["show", "hide"]);
});

test("a reply that comes after the session's end reaches nobody", async () => {
  let reply = () => {};
  fakeService.answer = { body: { status: 1, data: [1] }, until: new Promise<void>((done) => (reply = done)) };
  appContext.token = "of the first user";
  const call = get("zeb/list");
  while (!fakeService.seen.length) await new Promise((done) => setTimeout(done, 1));
  appContext.token = "of the next user";
  reply();
  await assert.rejects(call, { kind: "session" });
  appContext.token = null;
});

test("a failed save may have arrived unless it was refused or never left the phone", async () => {
  const answers: [FakeAnswer, boolean][] = [
    [{ instead: "cut" }, true],
    [{ instead: "offline" }, false],
    [{ status: 502 }, true],
    [{ status: 413, body: "<html>" }, false],
    [{ status: 400, body: { status: 400, message: "" } }, false],
    [{ body: { status: 0 } }, false],
    [{ body: { code: "901" } }, false],
  ];
  for (const [answer, expected] of answers) {
    fakeService.answer = answer;
    const failure = await post("zeb/save", {}).catch((failure) => failure);
    assert.equal(mayHaveArrived(failure), expected, JSON.stringify(answer));
  }
});

test("a call that adds a record is repeated unasked, unless the same page got no answer to it", async () => {
  let goesOn = false;
  notices.askCaution = async (text) => {
    log.push(text.slice(0, 12));
    return goesOn;
  };
  const check = (reply: unknown) => {
    if (asReply(reply)["respcode"] === "999") throw new ServiceError("business");
  };
  const page = { isGone: false, isShown: true };
  const add = async (answer: FakeAnswer, owner = page, path = "a") => {
    fakeService.answer = answer;
    log = [];
    const sent = fakeService.seen.length;
    const outcome = await runTask({ owner }, () =>
      post("zeb/save", { name: Math.random() }, { path: [path], adds: true, showPreloader: true, check }),
    ).then(
      () => "saved",
      (failure) => {
        reportFailure(failure);
        return failure.kind;
      },
    );
    const isAsked = log.includes("上次保存没有收到回复，可");
    return [outcome, isAsked ? "asked" : "unasked", fakeService.seen.length - sent].join(" ");
  };
  const refusal = { body: { status: 0, msg: "余额不足" } };
  const ownRefusal = { body: { respcode: "999" } };

  assert.equal(await add({ instead: "offline" }), "network unasked 0");
  assert.equal(await add(refusal), "business unasked 1");
  assert.equal(await add({ instead: "cut" }), "network unasked 1");
  assert.equal(await add({}), "declined asked 0");
  assert.deepEqual(log, ["上次保存没有收到回复，可"]);
  assert.equal(await add({}, { ...page }), "saved unasked 1");
  assert.equal(await add({}, page, "b"), "declined asked 0");
  goesOn = true;
  assert.equal(await add(refusal), "business asked 1");
  assert.equal(await add(ownRefusal), "business asked 1");
  assert.equal(await add({}), "saved asked 1");
  assert.equal(await add({}), "saved unasked 1");
  for (const [reply, next] of [
    [{ message: "名称重复" }, "saved unasked 1"],
    [{}, "saved asked 1"],
  ] as const) {
    assert.throws(() => runTask({ owner: page }, () => checkSavedId(reply)));
    assert.equal(await add({}), next);
  }
});

test("a save may answer the bare id, but a count or a message is none", () => {
  assert.deepEqual(checkSavedId("1873649201849058931"), { id: "1873649201849058931" });
  for (const reply of [1, "1", "success"]) assert.throws(() => checkSavedId(reply));
});
