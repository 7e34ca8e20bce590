/** What an open form asks the services: the names of its references, and how many bottles go into a case. */
import assert from "node:assert/strict";
import { test } from "node:test";
import { setTimeout as sleep } from "node:timers/promises";
import { FormModel } from "#blocks/form/model";
import { fetchNames } from "#blocks/form/names";
import { Packs } from "#blocks/form/packs";
import { form, item, schemaOf, table, testForm, toasts } from "#blocks/form/testForm";
import { rowsOf, type TemplateFormValue } from "#blocks/form/values";
import { fakeService } from "#core/fakeService";

const goods = item("refer", "goodsId", {
  refkey: "deal_goods",
  refrel: [{ key: "price", showLabel: "单价" }],
});
const modelOf = (schema: ReturnType<typeof schemaOf>, record: object) =>
  new FormModel(schema, record as Record<string, unknown>, () => {});

test("one request resolves the names of all references; a value picked meanwhile is kept", async () => {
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

test("each reference shows its own related fields, and of the form's fields of that name only an empty one is filled", async () => {
  const related = {
    refkey: "deal_goods",
    refrel: ["size", "price", "unit", "code"].map((key) => ({ key, showLabel: key })),
  };
  const references = [
    item("refer", "firstId", { ...related, refshowcontent: "alias" }),
    item("refer", "secondId", related),
    item("refer", "emptyId", related),
  ];
  // The service adds only the field that the last reference shows in place of its name, and that has none.
  const named = [
    { id: "g1", name: "特曲", size: "500ml", price: 30 },
    { id: "g2", name: "老窖", size: "1000ml", price: 90, unit: "瓶", code: "G2" },
  ];
  fakeService.answer = { body: { status: 1, data: { product_info: named } } };
  const fields = [item("label", "size"), item("float", "price"), item("text", "unit"), item("label", "code")];
  const schema = schemaOf(form("bill", ...references, ...fields));
  const record = { firstId: "g1", secondId: "g2", size: "the bill's own", price: 28 };
  for (const readOnly of [true, false]) {
    const model = modelOf(schema, record);
    await fetchNames(model, readOnly);
    const [shown] = model.block("bill")!.records;
    const sizes = references.map((one) => shown!.relatedText(one, "size"));
    assert.deepEqual(sizes, ["500ml", "1000ml", undefined]);
    const { firstId_alias, size, price, unit, code } = shown!.values;
    const filled = readOnly ? "" : "瓶";
    assert.deepEqual([firstId_alias, size, price, unit, code], ["特曲", "the bill's own", "28", filled, ""]);
  }
});

test("cases and bottles are converted by the goods' pack size", async () => {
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

test("today's price changes nothing that is only read, and no amount that was entered by hand", async () => {
  const schema = schemaOf(
    form("bill"),
    table("line", goods, item("integer", "num"), item("float", "amount")),
  );
  fakeService.answer = { body: { product_info: [{ id: "g1", name: "特曲", price: 468 }] } };
  const sold = { num: 3, price: 100, amount: 300 };
  for (const [readOnly, typed, stored, price, amount] of [
    [true, false, sold, "100", "300"],
    [true, false, { amount: 300 }, "", "300"],
    [false, true, sold, "468", "300"],
    [false, false, sold, "468", "1404"],
    [false, false, { amount: 300 }, "468", "300"],
    [false, false, { price: 100, amount: 300 }, "468", "300"],
    [false, false, { price: 100, num: 0, amount: 300 }, "468", "300"],
    [false, false, { price: 100, num: 3, amount: 280 }, "468", "280"],
  ] as const) {
    const model = modelOf(schema, { lineList: [{ id: "1", goodsId: "g1", ...stored }] });
    const row = model.block("line")!.records[0]!;
    const naming = fetchNames(model, readOnly);
    if (typed) row.typed.add("amount");
    await naming;
    const { goodsId_Name: name, ...values } = row.values;
    assert.deepEqual([name, values["price"], values["amount"]], ["特曲", price, amount]);
  }
});

test("an amount stays in a form that doesn't show the quantity", async () => {
  const schema = schemaOf(form("bill"), table("line", goods, item("float", "amount")));
  const model = modelOf(schema, { lineList: [{ id: "1", goodsId: "g1", num: 3, price: 100, amount: 300 }] });
  await fetchNames(model, false);
  assert.equal(model.value("line_amount"), "300");
});

test("a slow or failed pack lookup keeps what was typed last, and nothing is saved before it ends", async () => {
  const [cases, bottles] = [item("float", "purchaseCount"), item("integer", "ext01")];
  const schema = schemaOf(form("bill"), table("visitReportDetail", item("refer", "goodsId"), cases, bottles));
  const runs: [status: number, cases: string, bottles: string | undefined, saved: string[]][] = [
    [200, "5", undefined, ["5", "30"]],
    [200, "2", "18", ["3", "18"]],
    [500, "2", "18", ["2", "18"]],
  ];
  for (const [status, typedCases, typedBottles, saved] of runs) {
    const stored = { id: "1", goodsId: "g1", purchaseCount: 2, ext01: 12 };
    const shown = await testForm(schema, { visitReportDetailList: [stored] });
    const row = shown.rows("visitReportDetail")[0]!;
    fakeService.answer = { status, body: { status: 1, data: 6 } };
    shown.typed(row, cases, typedCases);
    if (typedBottles) shown.typed(row, bottles, typedBottles);
    assert.equal(shown.read(), false);
    assert.deepEqual(toasts, ["请等待数量换算完成后重试"]);
    while (!shown.read()) await sleep(5);
    const [sent] = rowsOf(shown.read() as TemplateFormValue, "visitReportDetail");
    assert.deepEqual([sent!["purchaseCount"], sent!["ext01"]], saved);
  }
});

test("other goods convert anew what was typed last, and a stored row's bottles", async () => {
  const product = item("refer", "goodsId", { refkey: "terminalGoods" });
  const [cases, bottles] = [item("float", "purchaseCount"), item("integer", "ext01")];
  const schema = schemaOf(form("bill"), table("visitReportDetail", product, cases, bottles));
  for (const [typed, counts] of [
    ["3", ["3", "12"]],
    ["", ["3", "12"]],
  ] as const) {
    const stored = { id: "1", goodsId: "g1", purchaseCount: 2, ext01: 12 };
    const shown = await testForm(schema, { visitReportDetailList: [stored] });
    const row = shown.rows("visitReportDetail")[0]!;
    const settled = async () => {
      while (!shown.read()) await sleep(5);
    };
    fakeService.answer = { body: { status: 1, data: 6 } };
    if (typed) shown.typed(row, cases, typed);
    await settled();
    fakeService.answer = { body: { status: 1, data: 4 } };
    shown.answer("visitReportDetail", "goodsId", { id: "g2", text: "特曲" });
    await settled();
    assert.deepEqual([row.values["purchaseCount"], row.values["ext01"]], counts);
  }
});
