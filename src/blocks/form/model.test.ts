import assert from "node:assert/strict";
import { test } from "node:test";
import { form, item, schemaOf, table, testForm, toasts } from "#blocks/form/testForm";

const schema = schemaOf(
  form("bill"),
  table(
    "line",
    item("float", "price"),
    item("integer", "num"),
    item("float", "amount"),
    item("boolean", "ok"),
  ),
);

test("only blocks of known kinds are shown, and only list blocks in lists and searches", async () => {
  const comps = ["form", "table", "list", "chart"].map((type) => ({ type, objectKey: type }));
  const schema = { head: { visible: true, comps } };
  const shown = async (templateType: "mob-edit" | "mob-search") =>
    (await testForm(schema, { chartList: [{}] }, { templateType })).model!.blocks.map(
      ({ comp }) => comp.type,
    );
  assert.deepEqual(await shown("mob-edit"), ["form", "table", "list"]);
  assert.deepEqual(await shown("mob-search"), ["list"]);
});

test("sections with one object key show the same records, in one tab or in several", async () => {
  const schema = schemaOf(
    form("bill", item("text", "name"), item("text", "phone")),
    form("bill", item("label", "name"), item("datetime", "time")),
    table("line", item("text", "goods")),
    table("line", item("label", "goods"), item("text", "remark")),
  );
  schema.head!.comps!.push(form("bill", item("text", "remark")));
  const time = Date.parse("2026-03-03T14:30+08:00");
  const lineList = [{ id: "1", goods: "旧" }];
  const tables = { line: { list: "lines" } };
  const shown = await testForm(schema, { id: "7", name: "旧", time, lines: lineList }, { tables });
  shown.addRow(shown.model!.parts[3]!.blocks[0]!);
  for (const [record, ...keys] of [
    [shown.record("bill")!, "name", "phone", "remark"],
    [shown.rows("line")[0]!, "goods", "remark"],
    [shown.rows("line")[1]!, "goods", "remark"],
  ] as const)
    for (const key of keys) shown.typed(record, item("text", key), key);
  const values = shown.read();
  assert.ok(values);
  const { name, phone, remark, lines, ...bill } = shown.merge<Record<string, unknown>>(values);
  assert.deepEqual([name, phone, remark, bill["time"]], ["name", "phone", "remark", time]);
  assert.deepEqual(lines, [
    { id: "1", goods: "goods", remark: "remark", persistStatus: "upd" },
    { id: "", goods: "goods", remark: "remark", persistStatus: "new" },
  ]);
});

test("an answer that the service stores as true or false stays", async () => {
  const schema = schemaOf(form("bill", item("boolean", "ok"), item("boolean", "late")));
  const shown = await testForm(schema, { id: "7", ok: true, late: false });
  const values = shown.read();
  assert.ok(values);
  const { ok, late } = shown.merge<Record<string, unknown>>(values);
  assert.deepEqual([ok, late], ["1", "0"]);
});

test("rows are added and removed with the marks that the server needs", async () => {
  const shown = await testForm(schema, { lineList: [{ id: "1", num: 3 }] });
  const lines = shown.model!.block("line")!;
  const numbers = () => lines.records.map(({ number }) => number);
  shown.addRow(lines);
  shown.addRow(lines);
  shown.removeRow(lines, lines.records[1]!);
  shown.addRow(lines);
  assert.deepEqual(numbers(), [1, 3, 4]);

  const [stored, second, third] = lines.records;
  shown.removeRow(lines, stored!);
  shown.removeRow(lines, second!);
  assert.deepEqual(
    lines.records.map(({ id, status, values }) => [id, status, values["num"]]),
    [
      ["1", "fdel", "3"],
      ["", "new", ""],
    ],
  );
  shown.removeRow(lines, third!);
  assert.deepEqual(toasts, ["至少要保留一组必填表单！"]);
});

test("the amount of a row follows its price and quantity", async () => {
  const shown = await testForm(schema, {
    lineList: [
      { id: "1", price: 2.5, amount: 99 },
      { id: "2", amount: 5 },
    ],
  });
  const [first, second] = shown.rows("line");
  assert.equal(first!.values["amount"], "99");
  const type = (row: typeof first, key: string, text: string) => shown.typed(row!, item("float", key), text);
  type(first, "num", "3");
  assert.equal(first!.values["amount"], "7.5");
  type(first, "price", "0.1");
  assert.equal(first!.values["amount"], "0.3");
  type(second, "num", "4");
  assert.equal(second!.values["amount"], "0");
});

test("a page can lock, fill and watch fields", async () => {
  const changes: string[] = [];
  const shown = await testForm(
    schemaOf(form("bill", item("refer", "customerId", { refkey: "customers" }))),
    {},
    {
      onChange: ({ name, record, key }) => changes.push(`${name} ${record.picked[key]?.code}`),
    },
  );
  const bill = shown.record("bill")!;
  assert.ok(shown.answer("bill", "customerId", { id: "c1", code: "K1", text: "鑫源商贸" }));
  assert.deepEqual([bill.values["customerId"], bill.values["customerId_Name"]], ["c1", "鑫源商贸"]);
  assert.deepEqual(changes, ["bill_customerId K1"]);
  bill.lock("customerId");
  assert.ok(bill.isLocked("customerId"));
  bill.set("unknown", "1");
  assert.ok(!("unknown" in bill.values));
});
