import assert from "node:assert/strict";
import { test } from "node:test";
import { deletion, type PhotoChange, withChanges } from "#areas/execution/sharedPage/photoChanges";

test("a visitor's changes apply to the latest photos, and only once", () => {
  const add = (path: string): PhotoChange => ({ key: "photos", path });
  const remove = (photos: string, index: number) => deletion({ photos }, "photos", index);
  const cases: [latest: string | null, changes: PhotoChange[], saved: string][] = [
    [null, [add("a")], "a"],
    ["a,other", [add("b"), remove("a,b", 0)], "other,b"],
    ["a,b,a", [remove("a,b,a", 2)], "a,b"],
    ["a,b,a", [remove("a,b,a", 0)], "b,a"],
    ["a,a", [remove("a,a", 1), remove("a", 0)], ""],
    ["b", [remove("a,b", 0)], "b"],
    ["", [add("a"), remove("a", 0)], ""],
    ["a?sign=2,b?sign=2", [remove("a?sign=1,b?sign=1", 0), add("b")], "b?sign=2"],
  ];
  for (const [photos, changes, saved] of cases) {
    const once = withChanges({ id: "1", photos }, changes);
    assert.deepEqual(once, { id: "1", photos: saved });
    assert.deepEqual(withChanges(once, changes), once);
  }
});
