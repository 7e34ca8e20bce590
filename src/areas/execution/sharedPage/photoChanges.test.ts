import assert from "node:assert/strict";
import { test } from "node:test";
import { type PhotoChange, withChanges } from "#areas/execution/sharedPage/photoChanges";

test("a visitor's changes apply to the latest photos, and only once", () => {
  const add = (path: string): PhotoChange => ({ key: "photos", path });
  const remove = (path: string): PhotoChange => ({ ...add(path), isDeleted: true });
  const cases: [latest: string | null, changes: PhotoChange[], saved: string][] = [
    [null, [add("a")], "a"],
    ["a,other", [add("b"), remove("a")], "other,b"],
    ["b", [remove("a")], "b"],
    ["", [add("a"), remove("a")], ""],
    ["a?sign=2,b?sign=2", [remove("a?sign=1"), add("b")], "b?sign=2"],
  ];
  for (const [photos, changes, saved] of cases) {
    const once = withChanges({ id: "1", photos }, changes);
    assert.deepEqual(once, { id: "1", photos: saved });
    assert.deepEqual(withChanges(once, changes), once);
  }
});
