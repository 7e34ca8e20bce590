import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { withoutRepeatedRows } from "#areas/execution/bill";
import { EXECUTION, type FormKind, PATROL, SIGN_UP } from "#areas/execution/billKinds";
import { mergeForm } from "#blocks/form/merge";

type Rows = Record<string, string>[];

test("a form's rows are merged into the bill by their key fields", () => {
  const fee = { id: "", ext11: "50" };
  const cases: [kind: FormKind, table: string, stored: Rows, inForm: Rows, sent: Rows][] = [
    // Equal new rows are two rows, and fees need no key.
    [EXECUTION, "merSumInspectFee", [], [fee, fee], [fee, fee]],
    [EXECUTION, "merSumInspectFee", [{ id: "1" }, { id: "1" }, {}, {}], [], [{ id: "1" }, {}, {}]],
    [EXECUTION, "merSumInspectPrice", [], [{ id: "", productCategoryId: "", price: "9" }], []],
    [
      EXECUTION,
      "merSumInspectSale",
      [
        { id: "1", num: "1" },
        { id: "2", num: "2", hidden: "kept" },
      ],
      [
        { id: "2", num: "5", productInfoId: "g" },
        { id: "1", productInfoId: "h", persistStatus: "fdel" },
      ],
      [
        { id: "1", num: "1", productInfoId: "h", persistStatus: "fdel" },
        { id: "2", num: "5", hidden: "kept", productInfoId: "g" },
      ],
    ],
    [PATROL, "merSumPotrolDisplay", [], [{ id: "", displayTypeId: "d", productCategoryId: "" }], []],
    [PATROL, "merSumPotrolCompGoods", [], [{ id: "", productCompGoodsId: "" }], []],
    [
      SIGN_UP,
      "applyTerminalSignPerson",
      [],
      [
        { id: "", personId: "" },
        { id: "", personId: "p" },
      ],
      [{ id: "", personId: "p" }],
    ],
  ];
  for (const [kind, table, stored, inForm, sent] of cases) {
    const { list } = kind.tables[table]!;
    const bill = withoutRepeatedRows({ [list]: stored }, kind);
    const values = { head: {}, tabs: [{ [table]: inForm as never }] };
    // The second merge is the retry after a failed save.
    for (const attempt of [1, 2])
      assert.deepEqual(mergeForm(undefined, values, bill, kind)[list], sent, `${table} ${attempt}`);
  }
});
