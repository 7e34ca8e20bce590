import assert from "node:assert/strict";
import { beforeEach, type TestContext, test } from "node:test";
import "#core/fakeService";
import "#core/fakeStorage";
import { cachedQuery, terminalGrades, terminalTypes } from "#core/baseData";
import { appContext } from "#core/config";
import { notices } from "#core/notices";
import { get_terminal_grades } from "#core/spare/callbacks";
import { clearLocalDB, localDBKeys, readLocalDB, setValueToLocalDB } from "#core/storage";

const types = { content: [{ id: "1", name: "餐饮" }], totalElements: 1 };

beforeEach(async () => {
  appContext.serviceUrl = "http://services";
  await clearLocalDB();
});

/** Answers every request with `reply` and keeps what was asked for. */
function serve(context: TestContext, reply: unknown): URL[] {
  const asked: URL[] = [];
  context.mock.method(globalThis, "fetch", async (address: string) => {
    asked.push(new URL(address));
    return new Response(JSON.stringify(reply));
  });
  return asked;
}

test("terminal types are requested once, until the local database is cleared", async (context) => {
  const asked = serve(context, types);
  assert.deepEqual(await terminalTypes(), types);
  assert.deepEqual(await terminalTypes({ applyBaseId: null }), types);
  assert.equal(asked.length, 1);
  const url = "reze-zeb-base-ext/base/terminal-types";
  assert.equal(asked[0]?.pathname, `/${url}`);
  assert.deepEqual([...asked[0]!.searchParams], Object.entries({ page: "0", size: "999", url }));
  // The MD5 of {"page":0,"size":999,"url":"reze-zeb-base-ext/base/terminal-types"}
  assert.deepEqual(await localDBKeys(), ["705bc6e7936dd641c387a88f50b17b99_BaseDataSearchKey"]);

  await terminalTypes({ search_EQ_canalType$id: "7" });
  await clearLocalDB();
  await terminalTypes();
  assert.equal(asked.length, 3);
});

test("grades with the same filters share an answer, in whatever order the filters come", async (context) => {
  const asked = serve(context, types);
  await terminalGrades({ "search_EQ_organization.id": "o1", applyBaseId: "a1" });
  await terminalGrades({ applyBaseId: "a1", "search_EQ_organization.id": "o1" });
  assert.equal(asked.length, 1);
  assert.deepEqual([...asked[0]!.searchParams.keys()].slice(3), ["applyBaseId", "search_EQ_organization.id"]);
});

test("an unreadable entry is requested again, an empty reply is not cached", async () => {
  const query = { id: 1 };
  const answers = [null, "", [], { content: [] }, ["first"], ["late"]];
  const ask = async () => answers.shift();
  const next = () => cachedQuery({ query, keySuffix: "_key", ask });
  assert.equal(await next(), null);
  assert.equal(await next(), "");
  assert.deepEqual(await next(), []);
  assert.deepEqual(await next(), { content: [] });
  assert.deepEqual(await localDBKeys(), []);
  assert.deepEqual(await next(), ["first"]);
  assert.deepEqual(await next(), ["first"]);
  const [key = ""] = await localDBKeys();
  setValueToLocalDB(key, "[cut sho");
  assert.deepEqual(await next(), ["late"]);
  assert.equal(await readLocalDB(key), '["late"]');
});

test("a refusal is shown, caches nothing and does not call back", async (context) => {
  const toast = context.mock.method(notices, "toast");
  const callback = context.mock.fn();
  serve(context, { code: 500, businessExceptionMsg: "无权限" });
  const shown = new Promise<void>((resolve) => toast.mock.mockImplementation(() => resolve()));
  get_terminal_grades(callback);
  await shown;
  assert.deepEqual(toast.mock.calls[0]?.arguments, ["无权限", "error"]);
  assert.equal(callback.mock.callCount(), 0);
  assert.deepEqual(await localDBKeys(), []);
});

test("a reply without its list is not cached", async () => {
  for (const reply of [{ content: null, totalElements: 3 }, {}, "<h1>维护中</h1>"]) {
    const ask = (answer: unknown) =>
      cachedQuery({ query: { reply }, keySuffix: "_test", ask: async () => answer });
    await ask(reply);
    assert.deepEqual(await ask(types), types);
  }
});
