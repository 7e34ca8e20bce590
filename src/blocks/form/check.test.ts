import assert from "node:assert/strict";
import { test } from "node:test";
import {
  zeroCapTemplateId,
  zeroMaterialTemplateId,
  zeroPurchaseTemplateId,
} from "#blocks/form/relaxedChecks";
import type { TemplateItem } from "#blocks/form/schema";
import { form, item, schemaOf, table, testForm, toasts } from "#blocks/form/testForm";
import { ImageItem } from "#phone/photos/imageUploader";

const must = { required: "1" };
const photos = (count: number) => Array.from({ length: count }, (_, index) => `/g${index}.jpg`).join(",");

test("each validation error has its message", async () => {
  const cases: [field: TemplateItem, value: unknown, fault?: string][] = [
    [item("text", "名称", must), "", "名称不能为空"],
    [item("text", "名称", must), " "],
    [item("label", "编码", { required: 1 }), null, "编码不能为空"],
    [item("label", "编码", { required: true }), null, "编码不能为空"],
    [item("textarea", "说明", must), undefined, "说明不能为空"],
    [item("refer", "商品", { ...must, refkey: "deal_goods" }), "", "商品不能为空"],
    [item("text", "名称", { maxLength: "10" }), "12345678901", "名称超过最大长度"],
    [item("text", "名称", { maxLength: 10 }), "1234567890"],
    [item("text", "名称", { maxLength: "" }), "x".repeat(999)],
    // The field itself takes three digits before the point.
    [item("float", "价格", { maxLength: "3", precision: "2" }), "123.45"],
    [item("boolean", "合格", must), ""],
    [item("image", "照片", must), "", "照片不能为空"],
    [item("image", "照片", { maxLength: "3" }), photos(4), "照片最多能上传3张图片"],
    [item("image", "照片", { maxLength: "12" }), photos(10), "照片最多能上传9张图片"],
    [item("image", "照片"), photos(12)],
  ];
  for (const [field, value, fault] of cases) {
    const shown = await testForm(schemaOf(form("bill", field)), { [field.key]: value });
    assert.equal(shown.check(), !fault, `${field.label} ${value}`);
    assert.deepEqual(toasts, fault ? [fault] : []);
  }
});

test("a typed text that is no number isn't saved, but a stored one may stay", async () => {
  const price = item("float", "价格", { precision: "2" });
  const shown = await testForm(schemaOf(form("bill", price)), { 价格: "面议" });
  assert.equal(shown.check(), true);
  shown.typed(shown.record("bill")!, price, ".");
  assert.equal(shown.check(), false);
  assert.deepEqual(toasts, ["价格不是数值"]);
});

test("the first error leads to its tab and row; removed rows keep their number but are not checked", async () => {
  const schema = schemaOf(
    form("bill"),
    table("line", item("text", "品项", must)),
    table("fee", item("text", "金额", must)),
  );
  const shown = await testForm(schema, { lineList: [{ id: "1" }, { id: "2", 品项: "浓香型" }, { id: "3" }] });
  shown.removeRow(shown.model!.block("line")!, shown.rows("line")[0]!);
  assert.equal(shown.read(), false);
  assert.deepEqual(toasts, ["line页第3行品项不能为空"]);
  assert.equal(shown.tab, 1);
  const third = shown.rows("line")[2]!;
  assert.deepEqual(third.problem, { key: "品项", text: "不能为空" });

  shown.typed(third, item("text", "品项"), "清香型");
  assert.equal(third.problem, undefined);
  assert.equal(shown.check(), false);
  assert.equal(toasts.at(-1), "fee页第1行金额不能为空");
  assert.ok(shown.read({ temporary: true }));
});

test("a pending or failed photo is reported first", async () => {
  const shown = await testForm(schemaOf(form("bill", item("image", "照片", must))));
  const bill = shown.record("bill")!;
  const photos = bill.photos["照片"]!;
  photos.imageItems.push(new ImageItem());
  shown.check();
  assert.deepEqual(toasts, ["照片图片尚未上传成功"]);
  photos.removeImageItem(photos.imageItems[0]!);
  assert.equal(bill.problem, undefined);
});

test("some templates relax their checks when there is nothing to report", async () => {
  const caps = ["ext29", "ext06", "ext01", "ext03"];
  const display = schemaOf(
    form(
      "visitDisplayCheck",
      ...caps.map((key) => item("integer", key)),
      item("image", "panoramaPhotos", must),
    ),
  );
  const zero = Object.fromEntries(caps.map((key) => [key, 0]));
  const material = schemaOf(
    form("visitMaterial", item("text", "说明", must)),
    table("visitMaterialDetail", item("integer", "ext04"), item("text", "物料", must)),
  );
  const filled = (ext04: unknown) => ({ 说明: "x", visitMaterialDetailList: [{ ext04 }] });
  const cases: [schema: typeof display, record: object, templateId: string, told?: string][] = [
    [display, zero, zeroCapTemplateId],
    [display, { ...zero, ext01: 2 }, zeroCapTemplateId, "panoramaPhotos不能为空"],
    [display, zero, "another", "panoramaPhotos不能为空"],
    [material, { visitMaterialDetailList: [{ ext04: "0" }] }, zeroMaterialTemplateId],
    [material, filled("00"), zeroMaterialTemplateId, "visitMaterialDetail页物料不能为空"],
    [material, filled("0"), "another", "visitMaterialDetail页第1行物料不能为空"],
  ];
  for (const [schema, record, templateId, told] of cases) {
    const shown = await testForm(schema, record, { templateId });
    assert.equal(shown.check(), !told);
    assert.deepEqual(toasts, told ? [told] : []);
  }
});

test("a filled row that lacks what names it is refused, a blank one isn't sent", async () => {
  const [goods, count] = [item("refer", "goodsId", { refkey: "deal_goods" }), item("integer", "num")];
  const tables = { line: { list: "lines", keys: "goodsId" } };
  const shown = await testForm(schemaOf(form("bill"), table("line", goods, count)), {}, { tables });
  const [row] = shown.rows("line");
  assert.ok(shown.read());
  shown.typed(row!, count, "3");
  for (const temporary of [false, true]) {
    assert.equal(shown.read({ temporary }), false);
    assert.deepEqual(toasts.splice(0), ["line页第1行goodsId不能为空"]);
  }
  shown.typed(row!, count, "");
  const values = shown.read();
  assert.deepEqual(values && shown.merge(values)["lines"], []);
  row!.set("goodsId", "g1");
  assert.ok(shown.read());
});

test("a row that says that there is nothing to report needs no name, but a filled one below it does", async () => {
  const [goods, count] = [item("refer", "goodsId", { refkey: "deal_goods" }), item("integer", "ext01")];
  const settings = {
    templateId: zeroPurchaseTemplateId,
    tables: { visitReportDetail: { list: "details", keys: "goodsId" } },
  };
  const shown = await testForm(
    schemaOf(form("visitPurchaseReport"), table("visitReportDetail", goods, count)),
    {},
    settings,
  );
  shown.typed(shown.rows("visitReportDetail")[0]!, count, "0");
  assert.ok(shown.read());
  shown.addRow(shown.model!.block("visitReportDetail")!);
  shown.typed(shown.rows("visitReportDetail")[1]!, count, "12");
  assert.equal(shown.read(), false);
  assert.deepEqual(toasts, ["visitReportDetail页第2行goodsId不能为空"]);
});

test("a form that shows no field can't be saved", async () => {
  const shown = await testForm({ head: { comps: [form("bill", item("text", "名称"))] } }, { id: "1" });
  assert.equal(shown.read(), false);
  assert.deepEqual(toasts, ["模板错误，请检查"]);
});
