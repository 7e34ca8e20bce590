import assert from "node:assert/strict";
import { test } from "node:test";
import { applyFeeStyle } from "#areas/execution/rowRules";
import { FormModel } from "#blocks/form/model";
import { form, item, schemaOf, table } from "#blocks/form/testForm";

test("a fee that is now paid in cash drops the amount of its goods, even if the form shows no quantity", () => {
  const goods = item("refer", "productInfoId", { refkey: "deal_goods" });
  for (const quantity of [[item("integer", "num")], []]) {
    const schema = schemaOf(form("bill"), table("fee", goods, ...quantity, item("float", "amount")));
    const stored = { id: "1", productInfoId: "g1", num: 2, price: 88, amount: 176 };
    const model = new FormModel(schema, { feeList: [stored] }, () => {});
    const fee = model.block("fee")!.records[0]!;
    fee.picked["ext17"] = { code: "00" };
    applyFeeStyle(fee);
    assert.equal(Number(fee.values["amount"]), 0);
  }
});
