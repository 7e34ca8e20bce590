/*
 * Runs the translation lookup against a fake service and a fake session storage, with the language
 * fixed by a cookie. Storage, the request log and the answer are reset before each test, because
 * the code under test keeps both the package and its merged form in session storage. The tests
 * therefore download first and look texts up afterwards.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { fakeService } from "#core/fakeService";
import { fakeLocalStorage } from "#core/fakeStorage";
import { getAllLocaleResource, getLocaleMessage, startMultilingual } from "#session/texts";

Object.assign(globalThis, { sessionStorage: fakeLocalStorage, document: { cookie: "langCode=en-us" } });
const texts = { "en-us": { OK: "OK", HELLO: "Hello {0}, {1} and {0}", NAMED: "{{:name}}", EMPTY: "" } };

beforeEach(() => {
  fakeLocalStorage.clear();
  fakeService.seen.length = 0;
  fakeService.answer = { body: { code: 200, data: texts } };
});

test("texts come once a run, with their placeholders filled in", async () => {
  await Promise.all([getAllLocaleResource(), getAllLocaleResource()]);
  await getAllLocaleResource();
  assert.equal(fakeService.seen.length, 1);
  assert.equal(getLocaleMessage("HELLO", "Li", "Wu"), "Hello Li, Wu and Li");
  assert.equal(getLocaleMessage("NAMED"), "No Value");
  assert.equal(getLocaleMessage("EMPTY"), "");
  // An unknown id comes back as itself, whereas the empty text above is kept as a real
  // translation.
  assert.equal(getLocaleMessage("UNKNOWN"), "UNKNOWN");
});

test("the dialogs keep their own captions where the package has none", async () => {
  const captions = { ok: "确定", cancel: "取消" };
  const ok = "MC_Brisca_Bulletin_bulletinList_000040";
  fakeService.answer = { body: { code: 200, data: { "en-us": { [ok]: "Yes" } } } };
  await startMultilingual(captions);
  assert.deepEqual(captions, { ok: "Yes", cancel: "取消" });
});

test("the company's own wording goes before the package's", async () => {
  await getAllLocaleResource();
  const own = [{ langCode: "en-us", resourceId: "OK", message: "Fine" }];
  // Stored before the first lookup, since that lookup saves the merged texts and later ones read
  // the saved copy.
  sessionStorage.setItem("CorpLocaleResource", JSON.stringify(own));
  assert.equal(getLocaleMessage("OK"), "Fine");
});

test("a failed download is retried by the next caller", async () => {
  fakeService.answer = { status: 500 };
  await getAllLocaleResource();
  // With nothing stored, this lookup also starts a download, which the call below joins.
  assert.equal(getLocaleMessage("OK"), "OK");
  fakeService.answer = { body: { code: 200, data: texts } };
  await getAllLocaleResource();
  assert.equal(getLocaleMessage("HELLO", 1, 2), "Hello 1, 2 and 1");
});
