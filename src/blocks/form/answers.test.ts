import assert from "node:assert/strict";
import { test } from "node:test";
import type { Choice } from "#blocks/form/answers";
import { fillIn } from "#blocks/form/answers";
import { form, item, schemaOf, table, testForm, toasts } from "#blocks/form/testForm";

const goods = item("refer", "goodsId", {
  refkey: "deal_goods",
  refrel: [
    { key: "unitName", showLabel: "单位" },
    { key: "brand.name", showLabel: "品牌" },
  ],
});
const category = item("refer", "categoryId", { refkey: "template_goodscategory" });
const display = item("docrefer", "displayId", { refcode: "VH003" });
const schema = schemaOf(form("bill", goods), table("line", goods, category, display, item("integer", "num")));

const product = (id: string | number): Choice => ({
  id: id as string,
  code: `K${id}`,
  text: `商品${id}`,
  price: 12,
  unitName: "瓶",
});

/** Picks a value for a field of the given row and returns that field of every row. */
async function answer(rows: object[], number: number, field: typeof goods, kind: string, choices: Choice[]) {
  const shown = await testForm(schema, {
    lineList: rows.map((row, index) => ({ id: `r${index + 1}`, ...row })),
  });
  const block = shown.model!.block("line")!;
  if ("removed" in rows[0]!) shown.removeRow(block, block.records[0]!);
  const record = block.records.find((row) => row.number === number)!;
  const taken = fillIn({ block, record, item: field }, kind, choices, () => shown.addRow(block));
  return { taken, record, held: block.records.map(({ values }) => values[field.key]) };
}

test("a picked record fills its field, its name and its related fields", async () => {
  const { record } = await answer([{ unitName: "箱", "brand.name": "旧" }], 1, goods, "getDealGoods", [
    product("1"),
  ]);
  const { goodsId, goodsId_Name, price, unitName } = record.values;
  assert.deepEqual([goodsId, goodsId_Name, price, unitName], ["1", "商品1", "12", "瓶"]);
  assert.equal(record.values["brand.name"], "旧");
  assert.deepEqual(record.picked["goodsId"], { code: "K1", name: "商品1" });
});

test("of a former choice nothing stays that the new one lacks", async () => {
  const former = { goodsId: "0", unitName: "箱", "brand.name": "旧", price: 99 };
  const { record } = await answer([former], 1, goods, "getDealGoods", [{ id: "1", text: "商品1" }]);
  const { goodsId_Name, price, unitName } = record.values;
  assert.deepEqual([goodsId_Name, price, unitName, record.values["brand.name"]], ["商品1", "", "", ""]);
});

test("an item that shows another field than the name counts anew", async () => {
  const named = item("refer", "goodsId", { refkey: "deal_goods", refshowcontent: "fullName" });
  const shown = await testForm(schemaOf(form("bill"), table("line", named, item("integer", "num"))), {
    lineList: [{ id: "1", num: 5 }],
  });
  const block = shown.model!.block("line")!;
  fillIn({ block, record: block.records[0]!, item: named }, "getDealGoods", [product("1")], () => {});
  const { goodsId_fullName, num } = block.records[0]!.values;
  assert.deepEqual([goodsId_fullName, num], ["商品1", ""]);
});

test("several choices go into the row, then into free ones after it", async () => {
  const rows = [{ goodsId: "a" }, {}, { goodsId: "c" }];
  const { held, taken } = await answer(rows, 2, goods, "getDealGoods", ["1", "2", "3"].map(product));
  assert.deepEqual(held, ["a", "1", "c", "2", "3"]);
  assert.deepEqual(
    taken?.map(({ number }) => number),
    [2, 4, 5],
  );
});

test("in a form block only the first of several choices is used", async () => {
  const shown = await testForm(schema);
  const block = shown.model!.block("bill")!;
  fillIn(
    { block, record: block.records[0]!, item: goods },
    "getDealGoods",
    ["1", "2"].map(product),
    () => {},
  );
  assert.equal(block.records[0]!.values["goodsId"], "1");
});

test("a table holds each choice once, display rows each pair of category and way of display", async () => {
  const pair = (categoryId: string, displayId: string) => ({ categoryId, displayId });
  const cases: [
    rows: object[],
    number: number,
    field: typeof goods,
    kind: string,
    id: string | number,
    told?: string,
  ][] = [
    [[{ goodsId: "1" }, {}], 2, goods, "getDealGoods", "1", "商品1已经存在"],
    [[{ goodsId: "1" }, {}], 1, goods, "getDealGoods", "1", "商品1已经存在"],
    [[{ goodsId: "1", removed: true }, {}], 2, goods, "getDealGoods", "1"],
    [
      [pair("c1", "d1"), pair("", "d1")],
      2,
      category,
      "productCategoryId",
      "c1",
      "已经存在相同的品项和陈列方式",
    ],
    [[pair("c1", "d1"), pair("", "d2")], 2, category, "productCategoryId", "c1"],
    [[{ ...pair("c1", "d1"), removed: true }, pair("", "d1")], 2, category, "productCategoryId", "c1"],
    [[pair("c1", "d1"), pair("c1", "")], 2, display, "custdoc", "d1", "已经存在相同的品项和陈列方式"],
    [[pair("c1", ""), pair("", "")], 2, category, "productCategoryId", "c1"],
    // Some services use numeric ids.
    [[pair("5", "d1"), pair("", "d1")], 2, category, "productCategoryId", 5, "已经存在相同的品项和陈列方式"],
  ];
  for (const [rows, number, field, kind, id, told] of cases) {
    const { taken, record } = await answer(rows, number, field, kind, [product(id)]);
    assert.equal(Boolean(taken), !told);
    assert.deepEqual(toasts, told ? [told] : []);
    if (taken) assert.equal(record.values[field.key], id);
  }
});
