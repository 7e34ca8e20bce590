import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { dropOutdated } from "#areas/home/checks";
import { format } from "#core/dates";
import { fakeService } from "#core/fakeService";
import { fakeLocalStorage } from "#core/fakeStorage";
import {
  clearLocalDB,
  localDBKeys,
  readLocalDB,
  setValueToLocalDB,
  setValueToLocalStorage,
} from "#core/storage";

const STORAGE = [
  "t1_tempStr",
  "t1_mutiBody",
  "token",
  "key_cache_third_district",
  "key_cache_third_other_district",
];
const DATABASE = ["a_BaseDataSearchKey", "c_custDataSearchKey", "role1", "t1_tempStr", "t2_templeSearchKey"];
const LOGIN = "2026-05-06 08:00:00";
const LATER = "2026-05-06 08:00:01";

beforeEach(async () => {
  fakeLocalStorage.clear();
  await clearLocalDB();
  for (const key of STORAGE) setValueToLocalStorage(key, "kept");
  for (const key of DATABASE) setValueToLocalDB(key, "kept");
});

/** What stays cached after the server has reported these publish times. */
async function left(published: object, freshSince?: string): Promise<string[]> {
  if (freshSince) setValueToLocalDB("userCurrentLoginTime", freshSince);
  fakeService.answer = { body: { status: 1, data: published } };
  await dropOutdated();
  const storage = STORAGE.filter((key) => fakeLocalStorage.getItem(key));
  const database = (await localDBKeys()).filter((key) => key !== "userCurrentLoginTime");
  return [storage.join(), database.join()];
}

test("what was published after the login is dropped, each kind by itself", async () => {
  const kept = [STORAGE.join(), DATABASE.join()];
  assert.deepEqual(await left({ template: LOGIN, archive: Date.parse(LOGIN), custDoc: null }, LOGIN), kept);
  assert.equal(await readLocalDB("userCurrentLoginTime"), LOGIN);
  assert.deepEqual(await left({ template: "soon" }, LOGIN), kept);

  assert.deepEqual(await left({ archive: new Date(LATER).getTime() }, LOGIN), [
    STORAGE.slice(0, 3).join(),
    DATABASE.slice(1).join(),
  ]);
  assert.equal((await readLocalDB("userCurrentLoginTime"))?.slice(0, 10), format(new Date(), "yyyy-MM-dd"));

  // Every kind is compared with the same time, read before any cache was dropped.
  assert.deepEqual(await left({ template: LATER, custDoc: LATER }, LOGIN), ["token", "role1"]);
});

test("without a known time nothing counts as fresh; without a reply everything stays cached", async () => {
  assert.deepEqual(await left({ template: LOGIN }), [STORAGE.slice(2).join(), DATABASE.slice(0, 3).join()]);
  fakeService.answer = { status: 500 };
  await assert.rejects(dropOutdated());
  assert.equal((await localDBKeys()).length, 4);
});
