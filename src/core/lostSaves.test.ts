import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { isOwn, LostSaves } from "#core/lostSaves";
import { type FailureKind, ServiceError } from "#core/service";

type Bill = { goods?: string; num?: string; day?: string; lines?: object[] };

const fields = ["goods", "num", "day"];
const fail =
  (kind: FailureKind, reply = {}) =>
  () =>
    Promise.reject(new ServiceError(kind, reply));

async function lostSaves(...records: Bill[]): Promise<LostSaves<Bill>> {
  const lost = new LostSaves<Bill>();
  for (const record of records) await assert.rejects(lost.send(record, fail("timeout")));
  return lost;
}

test("only a save without a clear answer may have been stored", async () => {
  for (const [kind, reply, any] of [
    ["business", {}, false],
    ["session", { code: "901" }, false],
    // A reply that came after the session's end.
    ["session", {}, true],
    ["network", {}, true],
    ["server", {}, true],
  ] as const) {
    const lost = new LostSaves<Bill>();
    await assert.rejects(lost.send({ goods: "a" }, fail(kind, reply)));
    assert.equal(lost.any, any, kind);
    await lost.send({ goods: "a" }, async () => ({}));
    assert.equal(lost.any, false);
  }
  const lost = new LostSaves<Bill>({ keepsAnswered: true });
  await lost.send({ goods: "a" }, async () => ({}));
  assert.equal(lost.hasStored({ id: "1", goods: "a" }, { fields }), true);
});

test("a record is the form's own if it equals what was sent and wasn't there before", async () => {
  const sent = { goods: "a ", num: "5", day: "2026-12-26", remark: "" };
  const lost = await lostSaves(sent);
  sent.num = "8"; // The user goes on typing.
  const same = { id: "1", goods: "a", num: 5, day: new Date(2026, 11, 26).getTime(), creator: "me" };
  assert.equal(lost.find([{ id: "0", goods: "b" }, same], { fields }), same);
  const atEight = { ...same, day: new Date(2026, 11, 26, 8).getTime() };
  assert.equal(lost.find([atEight], { fields }), atEight);
  const others: object[] = [
    { ...same, num: 8 },
    { ...same, goods: null },
    { ...same, day: undefined },
    { ...same, day: new Date(2026, 11, 27).getTime() },
  ];
  for (const other of others) assert.equal(lost.find([other], { fields }), undefined);
  assert.equal(lost.find([same], { fields, before: [{ id: "1" }] }), undefined);
  const [id, next] = ["1798317369338123456", "1798317369338123457"];
  assert.equal((await lostSaves({ goods: id })).find([{ goods: next }], { fields: ["goods"] }), undefined);
  assert.equal(lost.find([same], { fields: [] }), undefined);
});

test("a stored number may be the rounded one that was sent, and a 0 the emptied one", async () => {
  for (const [num, stored, isOwnNumber] of [
    ["12.345", 12.35, true],
    ["12.345", "12.34", true],
    ["12.301", 12.3, true],
    ["", "0.00", true],
    ["12.3", 12.31, false],
    ["12.5", 13, false],
    ["0", null, false],
    ["", 1, false],
  ] as const)
    assert.equal(
      (await lostSaves({ num })).hasStored({ num: stored }, { fields: ["num"] }),
      isOwnNumber,
      num,
    );
});

test("a record with other rows is somebody else's", async () => {
  const [b, c] = [{ goods: "b" }, { goods: "c" }];
  const lost = await lostSaves({ goods: "a", lines: [b, c, { goods: "d", persistStatus: "fdel" }] });
  const find = (...lines: object[]) =>
    lost.find([{ id: "1", goods: "a", lines }], { fields: ["goods"], lists: { lines: ["goods"] } })?.id;
  assert.equal(find({ id: "3", ...c }, { id: "2", ...b }), "1");
  for (const lines of [[], [b], [b, b], [b, c, c]]) assert.equal(find(...lines), undefined);
});

test("a record equals itself, whatever its service answers in place of a row or a list", () => {
  const row = { goods: "a" };
  for (const lines of [undefined, "null", {}, [null, row], [row, { ...row, persistStatus: "fdel" }]])
    assert.ok(isOwn({ lines }, { lines }, [], { lines: ["goods"] }), JSON.stringify(lines));
});

test("an id that was sent decides alone", async () => {
  const prepared = { id: "7", goods: "a" };
  const lost = await lostSaves(prepared);
  const stored = { id: "7", goods: "changed since" };
  assert.equal(lost.find([{ id: "8", goods: "a" }, stored], { fields }), stored);
  assert.equal(lost.find([{ id: "8", goods: "a" }], { fields }), undefined);
});

test("rows are the form's own if the whole save arrived", async () => {
  const known = { id: "1", goods: "a", num: "1" };
  const [b, c] = [
    { goods: "b", num: "2" },
    { goods: "c", num: "3" },
  ];
  const lost = await lostSaves({ lines: [known, b, b, c] });
  const settings = { fields, before: [known], rows: ({ lines = [] }: Bill) => lines };
  const ids = (...rows: { id: string }[]) => lost.findAll([known, ...rows], settings).map(({ id }) => id);
  const [b2, b3, c4, other] = [
    { id: "2", ...b },
    { id: "3", ...b },
    { id: "4", ...c },
    { id: "5", goods: "d" },
  ];
  assert.deepEqual(ids(other, b2, b3, c4), ["2", "3", "4"]);
  assert.deepEqual(ids(b2, c4), []);
  assert.deepEqual(ids(b2, b3, other), []);
});

test("a repeated save adds no row twice, and removes only the form's own", async () => {
  const known = { id: "1", num: "1", persistStatus: "upd" };
  const gone = { id: "2", persistStatus: "fdel" };
  const [b, c, d] = ["2", "3", "4"].map((num) => ({ id: "", num, persistStatus: "new" }));
  const lost = await lostSaves({ lines: [known, gone, b!, c!] });
  const settings = { fields: ["num"], before: [known, gone], rows: ({ lines = [] }: Bill) => lines };
  const stored = [
    { id: "1", num: "1" },
    { id: "7", num: "2" },
    { id: "8", num: "3" },
    { id: "9", num: "other" },
  ];
  assert.deepEqual(lost.repeatedRows([known, gone, b!], stored, settings), [
    known,
    { id: "7", num: "2", persistStatus: "upd" },
    { id: "8", num: "3", persistStatus: "fdel" },
  ]);
  const ids = lost.repeatedRows([b!, c!, d!], stored, settings).map(({ id }) => id);
  assert.deepEqual(ids, ["7", "8", ""]);
  const notArrived = [stored[0]!, stored[1]!, gone];
  assert.deepEqual(lost.repeatedRows([known, gone, b!], notArrived, settings), [known, gone, b]);
});

test("after two lost saves, the rows of the second one are the form's own, too", async () => {
  const settings = { fields: ["goods"], rows: ({ lines = [] }: Bill) => lines };
  const [a, b, c] = ["a", "b", "c"].map((goods) => ({ goods }));
  const stored = [a, b, c].map((row, index) => ({ id: String(index), ...row }));
  const replacing = await lostSaves({ lines: [a!, b!] }, { lines: [a!, b!, c!] });
  assert.deepEqual(replacing.findAll(stored, settings), stored);
  const adding = await lostSaves({ lines: [a!] }, { lines: [{ id: "0", ...a }, b!] });
  const rows = adding.repeatedRows(
    [
      { id: "0", ...a },
      { id: "", ...b },
    ],
    stored.slice(0, 2),
    settings,
  );
  assert.deepEqual(
    rows.map(({ id }) => id),
    ["0", "1"],
  );
});
