import assert from "node:assert/strict";
import { test } from "node:test";
import { chosenRows, handedOver, type TransferCustomerRow } from "#areas/customers/transfer";

const customer = (key: string) => ({ customerId: key, customerName: `客户${key}`, customerCode: `K${key}` });
const stored = (key: string, persistStatus?: "nrm" | "fdel") => ({
  ...customer(key),
  id: `row${key}`,
  persistStatus,
});
const added = (key: string) => ({ ...customer(key), persistStatus: "new" as const });

test("removed rows are not among the customers handed over", () => {
  const custtransferCusts = [stored("a", "nrm"), stored("b", "fdel"), added("c"), stored("d")];
  assert.deepEqual(
    handedOver({ custtransferCusts }).map((row) => row.customerId),
    ["a", "c", "d"],
  );
  assert.deepEqual(handedOver({ custtransferCusts: null }), []);
});

type Case = [
  name: string,
  before: TransferCustomerRow[],
  listed: string,
  ticked: string,
  after: TransferCustomerRow[],
];
const CASES: Case[] = [
  ["ticked customers are new, in the list's order", [], "abc", "ca", [added("a"), added("c")]],
  [
    "stored rows are kept or removed",
    [stored("a"), stored("b")],
    "ab",
    "a",
    [stored("a", "nrm"), stored("b", "fdel")],
  ],
  ["a removed row comes back with its id", [stored("a", "fdel")], "a", "a", [stored("a", "nrm")]],
  ["an unsaved row is dropped when it is unticked", [added("a")], "ab", "b", [added("b")]],
  [
    "rows of customers who aren't listed are kept, too",
    [stored("x"), stored("y", "fdel")],
    "a",
    "x",
    [stored("x", "nrm"), stored("y", "fdel")],
  ],
  [
    "ticks count even if a reload no longer lists their customers",
    [stored("x")],
    "a",
    "z",
    [stored("x", "fdel"), added("z")],
  ],
];
for (const [name, before, listed, ticked, after] of CASES) {
  test(`chosenRows: ${name}`, () =>
    assert.deepEqual(chosenRows(before, [...listed].map(customer), [...ticked].map(customer)), after));
}
