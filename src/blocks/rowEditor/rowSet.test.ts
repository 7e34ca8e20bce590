import assert from "node:assert/strict";
import { test } from "node:test";
import { leadingNumber, sumOf } from "#blocks/rowEditor/amounts";
import { type ChildRow, RowSet, type RowSetSettings } from "#blocks/rowEditor/rowSet";

interface Line extends ChildRow {
  goods?: string;
  num?: number | string | null;
  price?: number | string | null;
  fee?: number | null;
  orderId?: string;
  unit?: { name: string };
}

const product = { quantity: "num", price: "price", amount: "fee" } as const;
const stored = (): Line[] => ["a", "b", "c"].map((id) => ({ id, goods: id, persistStatus: "nrm" }));
const marks = (lines: Line[]) =>
  lines.map((l) => `${l.goods}${l.id ? "#" : ""} ${l.persistStatus}`).join(", ");

/** Edits a, removes b, leaves c, adds d, and adds and removes e. */
function edited(settings: RowSetSettings<Line> = {}): RowSet<Line> {
  const set = new RowSet<Line>({ rows: stored(), ...settings });
  set.update(set.rows[0]!, { num: 2 });
  set.remove(set.rows[1]!);
  set.add({ goods: "d" }, { goods: "e" });
  set.remove(set.rows.at(-1)!);
  return set;
}

test("rows are marked as their service expects, and a retry sends the same again", () => {
  const expected = {
    changed: "a# upd, c# nrm, d new, b# fdel",
    all: "a# upd, c# upd, d new, b# fdel",
  } as const;
  for (const sends of ["changed", "all"] as const) {
    const set = edited({ sends });
    for (const line of set.toSave()) line.goods = "changed by the caller";
    assert.equal(marks(set.toSave()), expected[sends], sends);
  }
});

test("only new and edited rows get the stamp", () => {
  const sent = edited({ stamp: { orderId: "O1" } }).toSave();
  assert.deepEqual(
    sent.map((line) => line.orderId),
    ["O1", undefined, "O1", undefined],
  );
  assert.deepEqual(sent[1], stored()[2]);
});

test("an added row is new even with the id of its source, and duplicates are skipped", () => {
  const set = new RowSet<Line>({ rows: stored().slice(0, 1), uniqueBy: "goods" });
  set.add({ goods: "a" }, { id: "G7", goods: "g" }, { goods: "g" });
  assert.equal(marks(set.toSave()), "a# nrm, g# new");
});

test("the caller's rows stay untouched, and isChanged tells what would be lost", () => {
  const rows = (): Line[] => [{ id: "a", unit: { name: "箱" } }, { id: "b" }];
  const given = rows();
  const set = new RowSet<Line>({ rows: given });
  set.add({});
  set.remove(set.rows[2]!);
  assert.equal(set.isChanged, false);
  set.rows[0]!.unit!.name = "瓶";
  set.update(set.rows[1]!, { num: 1 });
  assert.equal(set.isChanged, true);
  assert.deepEqual(given, rows());
});

test("the amount is quantity × price, exactly", () => {
  const cases: [before: Line, change: Line, fee: number | null][] = [
    [{ price: "12.5" }, { num: 3.46 }, 43.25],
    [{ num: 3 }, { price: 0.1 }, 0.3],
    [{ price: 3, fee: 9 }, { num: null }, null],
    [{ price: null, fee: 9 }, { num: 2 }, 9],
    [{ price: 3, num: 2, fee: 5 }, { goods: "renamed" }, 5],
  ];
  for (const [before, change, fee] of cases) {
    const set = new RowSet<Line>({ rows: [before], product });
    set.update(set.rows[0]!, change);
    assert.equal(set.rows[0]!.fee, fee, JSON.stringify([before, change]));
  }
});

test("an amount without a price survives the moment between two quantities", () => {
  const set = new RowSet<Line>({ rows: [{ id: "a", num: 10, fee: 3800 }], product });
  const line = set.rows[0]!;
  const amounts = [null, null, 2, null, 20].map((num) => {
    set.update(line, { num });
    return line.fee;
  });
  assert.deepEqual(amounts, [null, null, 3800, null, 3800]);
});

test("numbers are read by their start, rounded half up and summed exactly", () => {
  const read = ["2.005", "3.456", "12abc", "-.5", "abc", "", null].map((text) => leadingNumber(text, 2));
  assert.deepEqual(read, [2.01, 3.46, 12, -0.5, null, null, null]);
  const sum = (...nums: Line["num"][]) =>
    sumOf(
      nums.map((num) => ({ num })),
      "num",
    );
  assert.deepEqual([sum("1.5", "", "abc", null), sum(0.1, 0.2), sum()], [1.5, 0.3, 0]);
});
