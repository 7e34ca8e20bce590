import assert from "node:assert/strict";
import { test } from "node:test";
import { pickerOf } from "#blocks/form/references";
import { item } from "#blocks/form/testForm";

const form = {
  organzationId: "o1",
  terminalStoreId: "t1",
  customerId: "c1",
  canalTypeId: "k1",
  applyBaseId: "a1",
};
const place = { organzationId: "o1", terminalStoreId: "t1" };

test("each kind of reference opens its picker with the query it needs", () => {
  const opened = (refkey: string, multi = "0") => {
    const picker = pickerOf(item("refer", "x", { refkey, multi }), form);
    return picker && [picker.address, picker.query];
  };
  const options = (kind: string) => `corpPages/newAgentOptions?type=${kind}`;
  const goods = (kind: string) => `corpPages/newAgentGoodOptions?type=${kind}`;
  const cases: [refkey: string, address: string, query: object][] = [
    ["terminalGoods", goods("getProductInfo"), { selectValue: {}, mulit: true, searchParams: place }],
    ["deal_goods", goods("getDealGoods"), { mulit: true, searchParams: { organzationId: "o1" } }],
    [
      "template_goodscategory",
      options("productCategoryId"),
      { filterData: "t1", mulit: true, searchParams: place },
    ],
    ["template_terminaltype", options("canalTypeId"), { filterData: "", selectValue: "", mulit: true }],
    ["template_terminalgrade", options("terminalGradeId"), { filterData: "k1" }],
    ["template_terminal", options("belonTerminalStoreId"), { filterData: "c1", mulit: true }],
    ["allow_goods", options("activityGoodsFilter"), { filterData: "a1", selectValue: "" }],
    ["template_person", options("activityApplyPerson"), { selectValue: "" }],
    ["customers", options("posAdjustCustomers"), place],
  ];
  for (const [refkey, address, query] of cases) assert.deepEqual(opened(refkey, "1"), [address, query]);
  assert.equal(opened("template_paydisplay"), undefined);
});

test("an archive is asked for by its code, a place on the map", () => {
  const code = (refcode: string) => {
    const { kind, query } = pickerOf(item("docrefer", "x", { refcode, refname: "陈列方式" }), form)!;
    assert.equal(kind, "custdoc");
    return (query as { searchParams: Record<string, unknown> }).searchParams["search_EQ_custDoc.code"];
  };
  assert.deepEqual([code("VH204"), code("VH003")], ["varnholt-PayDisplay", "VH003"]);
  const map = pickerOf(item("map", "x"), form);
  assert.deepEqual(map, { address: "pages/mapplus", kind: "map", query: { isAdjust: true } });
  assert.equal(pickerOf(item("combo", "x"), form), undefined);
});
