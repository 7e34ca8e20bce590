import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { getCurrentTempleInfoStr, getTemplateByDataTimeFromPool } from "#blocks/form/spare/templates";
import { TemplateForm } from "#blocks/form/templateForm";
import { findTemplate, type TemplateOptions } from "#blocks/form/templates";
import { fakeService } from "#core/fakeService";
import { fakeLocalStorage } from "#core/fakeStorage";
import { notices } from "#core/notices";
import { clearLocalDB, getValueFromLocalStorage, readJSON } from "#core/storage";
import { detachedHost } from "#screen/detachedHost";

const schema = {
  head: {
    visible: "1",
    comps: [{ type: "form", objectKey: "bill", items: [{ key: "name", type: "text", label: "名称" }] }],
  },
  tabs: [],
};
const version = { templateId: "t1", publishTime: 1700000000000, templateName: "报名表", extra: 1 };
const options: TemplateOptions = {
  busiObject: "bill",
  templateType: "mob-edit",
  organizationId: "o1",
  userId: "u1",
};
const toasts: string[] = [];
notices.toast = (text) => void toasts.push(text);

beforeEach(async () => {
  fakeLocalStorage.clear();
  fakeLocalStorage.limit = Number.POSITIVE_INFINITY;
  await clearLocalDB();
  fakeService.seen.length = 0;
  toasts.length = 0;
  // One reply serves both services: the version, and the template with its schema.
  fakeService.answer = { body: { status: 1, data: { ...version, schema } } };
});

const asked = () => fakeService.seen.map(({ method }) => method);

test("a template is requested once for each context; an empty field differs from an absent one", async () => {
  const first = await findTemplate(options);
  assert.deepEqual(first?.schema, schema);
  assert.deepEqual(JSON.parse(fakeService.seen[0]!.body), {
    busiObject: "bill",
    templateType: "mob-edit",
    organizationId: "o1",
    user: "u1",
  });
  assert.equal(fakeService.seen[1]!.query["templateId"], "t1");
  assert.deepEqual(readJSON("currentTemplateIdStr"), { templateId: "t1", publishTime: version.publishTime });
  assert.deepEqual(readJSON("currentTemplateGetParam"), options);
  assert.deepEqual(readJSON("currentTemplateItems"), [{ key: "name", type: "text", label: "名称" }]);

  await findTemplate(options);
  assert.deepEqual(asked(), ["POST", "GET"]);
  assert.deepEqual(readJSON<{ extra: number }>("currentTemplateIdStr")?.extra, 1);
  await findTemplate({ ...options, channelType: "" });
  assert.deepEqual(asked(), ["POST", "GET", "POST"]);
});

test("the current schema can be read as text, also when only the database still had it", async () => {
  assert.equal(getCurrentTempleInfoStr(), false);
  assert.deepEqual(toasts, ["模板错误，请检查"]);
  await findTemplate(options);
  fakeLocalStorage.clear();
  await findTemplate(options);
  assert.deepEqual(JSON.parse(getCurrentTempleInfoStr() || ""), schema);
});

test("a context without a template is requested again", async () => {
  fakeService.answer = { body: { status: 1, data: null } };
  assert.equal(await findTemplate(options), undefined);
  assert.equal(await findTemplate(options), undefined);
  assert.deepEqual(asked(), ["POST", "POST"]);
  assert.equal(getValueFromLocalStorage("currentTemplateIdStr"), null);
});

test("a full storage does not keep a form from opening", async () => {
  fakeLocalStorage.limit = 10;
  assert.deepEqual((await findTemplate(options))?.schema, schema);
});

test("a stale failed lookup does not remove the form loaded since", async () => {
  const shown = new TemplateForm(detachedHost, options);
  const answer = fakeService.answer;
  let fail = () => {};
  const until = new Promise<void>((resolve) => {
    fail = resolve;
  });
  fakeService.answer = { status: 502, until };
  const first = shown.show({ id: "1" });
  while (asked().length === 0) await new Promise((resolve) => setTimeout(resolve, 5));
  fakeService.answer = answer;
  assert.equal(await shown.show({ id: "2" }), true);
  fail();
  assert.equal(await first, false);
  assert.equal(shown.state, "ready");
  assert.deepEqual(toasts, []);
});

test("fields without a key are dropped, also from a cached template", async () => {
  const items = [{ key: null, type: "text" }, null, { key: "name", type: "text", label: null }];
  const head = { visible: "1", comps: [null, { type: "form", objectKey: "bill", items }] };
  fakeService.answer = { body: { status: 1, data: { ...version, schema: { head, tabs: null } } } };
  for (const source of ["server", "cache"]) {
    const comps = (await findTemplate(options))?.schema.head?.comps;
    assert.deepEqual(
      comps?.flatMap((comp) => comp.items),
      [{ key: "name", type: "text", label: "" }],
      source,
    );
  }
});

test("a template without fields counts as missing and is not cached", async () => {
  const sound = fakeService.answer;
  fakeService.answer = { body: { status: 1, data: { ...version, schema: { head: { comps: null } } } } };
  assert.equal(await findTemplate(options), undefined);
  fakeService.answer = sound;
  assert.deepEqual((await findTemplate(options))?.schema, schema);
});

test("a pool download stores each schema under its version, and the time", async () => {
  fakeService.answer = { body: { status: 1, data: [{ ...version, schema }, { templateId: "t2" }, null] } };
  await getTemplateByDataTimeFromPool({ since: "2024-01-01" });
  assert.deepEqual(fakeService.last().query, { since: "2024-01-01" });
  assert.deepEqual(readJSON("t1_1700000000000_tempStr"), schema);
  assert.match(getValueFromLocalStorage("lastLoadTempleTimeStr")!, /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/);
});
