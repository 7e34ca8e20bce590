/** What an open form asks the services: the names of its references, and how many bottles go into a case. */
import assert from "node:assert/strict";
import { test } from "node:test";
import { FormModel } from "#blocks/form/model";
import { fetchNames } from "#blocks/form/names";
import { Packs } from "#blocks/form/packs";
import { form, item, schemaOf, table, toasts } from "#blocks/form/testForm";
import { fakeService } from "#core/fakeService";

const goods = item("refer", "goodsId", {
  refkey: "deal_goods",
  refrel: [{ key: "price", showLabel: "单价" }],
});
const modelOf = (schema: ReturnType<typeof schemaOf>, record: object) =>
  new FormModel(schema, record as Record<string, unknown>, () => {});

test("one request names all references; what was picked meanwhile stays", async () => {
  const schema = schemaOf(
    form(
      "bill",
      item("docrefer", "wayId", { refcode: "VH003" }),
      item("refer", "stateId", { refkey: "other" }),
    ),
    table("line", goods, item("integer", "num"), item("float", "amount")),
  );
  const rows = [{ id: "1", goodsId: "g1", num: 2 }, { id: "2", goodsId: "g2", price: 1 }, { id: "3" }];
  const named = [
    { id: "g1", name: "特曲", price: 30 },
    { id: "g2", name: "老窖", price: 90 },
  ];
  let reply = () => {};
  const until = new Promise<void>((resolve) => {
    reply = resolve;
  });
  fakeService.answer = {
    until,
    body: { status: 1, data: { product_info: named, cust_doc: [{ id: "w1", name: "堆头" }] } },
  };
  const model = modelOf(schema, { wayId: "w1", stateId: "s1", lineList: rows });
  const naming = fetchNames(model, false);
  const [first, second] = model.block("line")!.records;
  second!.set("goodsId", "g3");
  second!.set("goodsId_Name", "陈酿");
  reply();
  await naming;

  const relations = JSON.stringify(goods.refrel);
  assert.deepEqual(JSON.parse(fakeService.last().body), [
    { code: "product_info", param: [{ id: "g1" }, { id: "g2" }], refshowcontent: "", refrelList: relations },
    { code: "cust_doc", param: [{ id: "w1" }], refshowcontent: "", refrelList: "" },
  ]);
  const shownOf = (row = first) => ["goodsId_Name", "price", "amount"].map((key) => row!.values[key]);
  assert.deepEqual(shownOf(), ["特曲", "30", "60"]);
  assert.deepEqual(shownOf(second), ["陈酿", "1", "0"]);
  assert.equal(model.block("bill")!.records[0]!.values["wayId_Name"], "堆头");
});

test("cases and bottles follow each other by the pack of the goods", async () => {
  const counted = ["purchaseCount", "ext01", "ext05", "ext02", "other"].map((key) => item("float", key));
  const schema = schemaOf(
    form("bill"),
    table("visitReportDetail", item("refer", "goodsId", { refkey: "x" }), ...counted),
  );
  const start = (goodsId: string | undefined, pack: unknown, status = 200) => {
    fakeService.answer = {
      status,
      body: status === 200 ? { status: 1, data: pack } : { message: "商品不存在" },
    };
    const model = modelOf(schema, { visitReportDetailList: [{ id: "1", goodsId }] });
    const packs = new Packs(model);
    const row = model.block("visitReportDetail")!.records[0]!;
    return async (key: string, text: string) => {
      row.set(key, text);
      await packs.convert(row, key);
      return counted.slice(0, 4).map((one) => row.values[one.key]);
    };
  };

  const type = start("g1", "6");
  assert.deepEqual(await type("purchaseCount", "2"), ["2", "12", "", ""]);
  assert.deepEqual(await type("ext01", "7"), ["1.17", "7", "", ""]);
  assert.deepEqual(await type("ext02", "3"), ["1.17", "7", "0.5", "3"]);
  assert.deepEqual(await type("other", "9"), ["1.17", "7", "0.5", "3"]);
  assert.deepEqual(await type("purchaseCount", ""), ["", "0", "0.5", "3"]);

  for (const [goodsId, pack] of [
    [undefined, 6],
    ["g1", 0],
    ["g1", null],
  ] as const) {
    const typeWithout = start(goodsId, pack);
    assert.deepEqual(await typeWithout("purchaseCount", "2"), ["2", "", "", ""]);
  }

  const typeInVain = start("g1", undefined, 500);
  assert.deepEqual(await typeInVain("purchaseCount", "2"), ["2", "", "", ""]);
  assert.deepEqual(toasts, ["商品不存在"]);
});
