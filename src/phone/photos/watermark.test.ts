import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { captionTexts } from "#phone/photos/caption";
import { rowsOf } from "#phone/photos/watermark";

test("the watermark tells who, when, where and what", () => {
  assert.deepEqual(
    captionTexts({ name: "王强", place: "济南市", title: "门头照" }, new Date(2025, 5, 1, 8, 5)),
    ["王强", "2025-06-01  星期天  08:05", "济南市", "门头照"],
  );
});

test("a long line is broken before it leaves the photo, an empty one keeps its place", () => {
  const measure = (row: string) => row.length * 10;
  assert.deepEqual(rowsOf("山东省济南市历下区", 40, measure), ["山东省济", "南市历下", "区"]);
  assert.deepEqual(rowsOf("山东", 5, measure), ["山", "东"]);
  assert.deepEqual(rowsOf("", 40, measure), [""]);
});
