import assert from "node:assert/strict";
import { test } from "node:test";
import { difference, getObjUniqueStr, intersect, objIndexOfArray, remove, union } from "#core/spare/lists";

test("records match by the text of their keys", () => {
  assert.equal(getObjUniqueStr({ a: 1, b: null, c: true }, "a,b,c"), "1,null,true");
  assert.equal(objIndexOfArray({ id: 5 }, [{ id: "4" }, { id: "5" }]), 1);
  assert.equal(
    objIndexOfArray(
      { a: 1, b: 3 },
      [
        { a: 1, b: 2 },
        { a: 1, b: 3 },
      ],
      "a,b",
    ),
    1,
  );
  assert.equal(objIndexOfArray({ id: 5 }, []), -1);
  assert.equal(objIndexOfArray({ id: 5 }, undefined), -1);
});

test("union keeps the latest record of a key, whole numbers first", () => {
  const merged = union(
    "id",
    [
      { id: "20", v: 1 },
      { id: "x", v: 2 },
    ],
    null,
    [
      { id: "3", v: 3 },
      { id: "x", v: 4 },
    ],
  );
  assert.deepEqual(merged, [
    { id: "3", v: 3 },
    { id: "20", v: 1 },
    { id: "x", v: 4 },
  ]);
});

test("intersect gives the first list's records that the second holds too", () => {
  const first = [{ id: "b" }, { id: 2 }, { id: 1 }];
  const both = intersect("id", first, [{ id: "1" }, { id: "b" }, { id: 9 }]);
  assert.deepEqual(both, [{ id: 1 }, { id: "b" }]);
  assert.equal(both[0], first[2]);
});

test("difference leaves out what the second list holds", () => {
  const list = [
    { a: 1, b: 2 },
    { a: 1, b: 3 },
  ];
  assert.deepEqual(difference("a,b", list, [{ a: 1, b: 2 }]), [{ a: 1, b: 3 }]);
  assert.deepEqual(difference("a", list.slice(1), null), [{ a: 1, b: 3 }]);
});

test("remove takes a number for a position and anything else for the element", () => {
  const record = { id: 1 };
  const twin = { id: 1 };
  const cases: [unknown[], unknown, unknown[]][] = [
    [["a", "b", "c"], 1, ["a", "c"]],
    [["a", "b", "c"], "1", ["a", "c"]],
    [["a", "b", "c"], "b", ["a", "c"]],
    [["a", "b"], 5, ["a", "b"]],
    [["a", "b"], -1, ["a", "b"]],
    [["a", "b"], 0.5, ["a", "b"]],
    [["a", "b"], "x", ["a", "b"]],
    [["a", null], null, ["a"]],
    [[record, twin], twin, [record]],
    [[record], { id: 1 }, [record]],
  ];
  for (const [list, item, rest] of cases) {
    assert.equal(remove(list, item), list);
    assert.deepEqual(list, rest, String(item));
  }
});
