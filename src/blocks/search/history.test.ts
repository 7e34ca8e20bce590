import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { SearchHistory } from "#blocks/search/history";
import { fakeLocalStorage } from "#core/fakeStorage";
import { readJSON, setValueToLocalStorage } from "#core/storage";

beforeEach(() => {
  fakeLocalStorage.clear();
  fakeLocalStorage.limit = Number.POSITIVE_INFINITY;
});

test("keywords come back newest first, each once", () => {
  const plain = new SearchHistory("plain", false);
  for (const text of ["a", "b", "a"]) plain.add(text);
  assert.deepEqual(plain.keywords, ["b", "a"], "a repeat keeps its place");
  assert.deepEqual(readJSON("plain"), [{ text: "a" }, { text: "b" }]);

  const dated = new SearchHistory("dated", true);
  for (const text of ["a", "b", "a"]) dated.add(text);
  assert.deepEqual(dated.keywords, ["a", "b"], "a repeat moves up");
  assert.equal(typeof readJSON<{ time: number }[]>("dated")?.[1]?.time, "number");

  dated.remove("b");
  plain.clear();
  assert.deepEqual([dated.keywords, plain.keywords], [["a"], []]);
  assert.equal(fakeLocalStorage.getItem("plain"), null);
});

test("neither a corrupt history nor a full storage stops a search", () => {
  setValueToLocalStorage("strange", '{"text":"a"}');
  const strange = new SearchHistory("strange", false);
  assert.deepEqual(strange.keywords, []);
  fakeLocalStorage.limit = 10;
  strange.add("a long keyword");
  assert.deepEqual(strange.keywords, []);
});
