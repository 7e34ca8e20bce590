import assert from "node:assert/strict";
import { test } from "node:test";
import { secondsFormat } from "#areas/knowledge/audioTime";
import { fromEnclosures, toEnclosure } from "#areas/knowledge/form/draft";
import { hasTags, isDeletable, NOT_SHARED, publicRefusal, stageOf, WITHDRAWN } from "#areas/knowledge/record";

test("what each audit state allows", () => {
  const cases = [
    [0, "editable", true, NOT_SHARED],
    ["1", "editable", true, NOT_SHARED],
    ["2", "inReview", false, NOT_SHARED],
    [3, "published", false, ""],
    ["4", "editable", true, NOT_SHARED],
    ["5", "withdrawn", true, WITHDRAWN],
    ["9", "published", true, ""],
  ] as const;
  for (const [auditStatus, ...expected] of cases) {
    const knowledge = { auditStatus, allowShare: 1 };
    assert.deepEqual([stageOf(knowledge), isDeletable(knowledge), publicRefusal(knowledge)], expected);
  }
  for (const allowShare of [0, false])
    assert.equal(publicRefusal({ auditStatus: "3", allowShare }), NOT_SHARED);
});

test("a body is markup only if it has tags", () => {
  assert.deepEqual(["<p>一</p>", "一<br/>二", '<IMG src="a">'].map(hasTags), [true, true, true]);
  const plain = ["库存<5箱，销量>3箱", "a<b\n第二行", "联系<lisa>\n或<Tom Li>", ""];
  assert.deepEqual(plain.map(hasTags), [false, false, false, false]);
});

test("playing time", () => {
  assert.deepEqual([0, 59.9, 61, 6000, Number.NaN].map(secondsFormat), [
    "00:00",
    "00:59",
    "01:01",
    "100:00",
    "00:00",
  ]);
});

test("attachments that come back from the upload page keep their entries", () => {
  const kept = { fileName: "旧.pdf", type: "pdf", attachmentUrl: "/g/1.pdf", fileSize: "1.2M", id: "7" };
  const removed = { fileName: "删.txt", attachmentUrl: "/g/2.txt" };
  const uploaded = { cFileName: "/g/3.doc", cOriginalName: "新.doc", cFileSize: 12, type: "doc" };
  assert.deepEqual(fromEnclosures([toEnclosure(kept), uploaded], [kept, removed]), [
    kept,
    { fileName: "新.doc", type: "doc", attachmentUrl: "/g/3.doc", fileSize: "12k" },
  ]);
});
