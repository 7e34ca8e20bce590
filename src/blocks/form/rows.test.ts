import assert from "node:assert/strict";
import { test } from "node:test";
import { fillIn } from "#blocks/form/answers";
import { getPersistStatusDatas, getPersistStatusDatasOfTemple } from "#blocks/form/rows";
import { form, item, schemaOf, table, testForm } from "#blocks/form/testForm";
import type { FormRow, TemplateFormValue } from "#blocks/form/values";

test("rows to submit are copies: new ones, removed ones, the others", () => {
  const [a, b] = [
    { id: 1, name: "A" },
    { id: 2, name: "B", tags: ["x"] },
  ];
  const after = [{ id: "2", name: "B2", tags: ["x"] }, { name: "C" }];
  const rows = getPersistStatusDatas<object>([a, b], after);
  assert.deepEqual(rows, [
    { name: "C", persistStatus: "new" },
    { id: 1, name: "A", persistStatus: "fdel" },
    { id: "2", name: "B2", tags: ["x"], persistStatus: "upd" },
  ]);
  assert.notEqual((rows[2] as object as typeof b).tags, after[0]!.tags);
  assert.ok(!("persistStatus" in a));
});

test("form rows go into the loaded list", () => {
  const row = (id: string, goodsId: string | undefined, persistStatus = "upd"): FormRow => ({
    id,
    goodsId,
    persistStatus,
  });
  const before: Record<string, unknown>[] = [{ id: 7, goodsId: "a", kept: true }, { id: "8" }, { id: "10" }];
  const after = [
    ...[row("", "new", "new"), row("", "", "new"), row("7", undefined, "fdel")],
    ...[row("8", ""), row("9", "x"), row("10", "", "fdel")],
  ];
  assert.equal(getPersistStatusDatasOfTemple(before, after, "goodsId"), before);
  assert.deepEqual(before, [
    { id: "7", goodsId: "a", kept: true, persistStatus: "fdel" },
    { id: "8" },
    { id: "10", goodsId: "", persistStatus: "fdel" },
    { id: "", goodsId: "new", persistStatus: "new" },
  ]);
  assert.equal(getPersistStatusDatasOfTemple([], after).length, 2);
});

test("a date keeps its time of day until another day is chosen", async () => {
  const days = [item("date", "day"), item("datetime", "time")];
  const schema = schemaOf(form("bill", ...days), table("line", ...days));
  const stored = { day: "2026-01-05 08:00:00", time: new Date(2026, 2, 3, 9, 5).getTime() };
  const shown = await testForm(
    schema,
    { id: "7", ...stored, lines: [{ id: 1, ...stored }] },
    { tables: { line: { list: "lines" } } },
  );
  const sent = () => {
    const { day, time, lines } = shown.merge(shown.read() as TemplateFormValue) as Record<string, unknown>;
    const [line] = lines as Record<string, unknown>[];
    return [day, time, line!["day"], line!["time"]];
  };
  assert.equal(shown.record("bill")!.values["time"], "2026-03-03");
  assert.deepEqual(sent(), [stored.day, stored.time, stored.day, stored.time]);
  shown.chosen(shown.record("bill")!, days[1]!, "2026-03-03 10:00:00");
  shown.chosen(shown.rows("line")[0]!, days[0]!, "2026-01-06");
  assert.deepEqual(sent(), [stored.day, "2026-03-03 10:00:00", "2026-01-06", stored.time]);
});

test("another choice in the head brings its name and code, and leaves the bill its number", async () => {
  const stored = { gradeId: "a", gradeId_Name: "甲级", gradeCode: "A", code: "NO1" };
  const refrel = [{ key: "code", showLabel: "编码" }];
  const grade = item("refer", "gradeId", { refkey: "template_terminalgrade", refrel });
  const shown = await testForm(schemaOf(form("bill", item("label", "code"), grade)), { id: "7", ...stored });
  shown.answer("bill", "gradeId", { id: "b", text: "乙级", code: "B" });
  const sent = { gradeId: "b", gradeId_Name: "乙级", gradeCode: "B", code: "NO1" };
  assert.deepEqual(shown.merge(shown.read() as TemplateFormValue), {
    id: "7",
    ...sent,
    persistStatus: "upd",
  });
});

test("a retried save sends every row once", async () => {
  const schema = schemaOf(form("bill", item("text", "title")), table("line", item("text", "goodsId")));
  const loaded = [
    { id: "1", goodsId: "a", price: 5 },
    { goodsId: "prepared", unitId: "u1" },
  ];
  const record = { id: "7", title: "旧", version: 3, lines: [null, ...loaded] };
  const shown = await testForm(schema, record, { tables: { line: { list: "lines", keys: "goodsId" } } });
  const line = shown.model!.block("line")!;
  shown.typed(shown.record("bill")!, item("text", "title"), "新");
  for (const goods of ["b", ""]) {
    shown.addRow(line);
    line.records.at(-1)!.set("goodsId", goods);
  }
  const lines = [
    { id: "1", goodsId: "a", price: 5, persistStatus: "upd" },
    { id: "", goodsId: "prepared", unitId: "u1", persistStatus: "new" },
    { id: "", goodsId: "b", persistStatus: "new" },
  ];
  for (const _attempt of [1, 2]) {
    const values = shown.read();
    assert.ok(values);
    const sent = { id: "7", title: "新", version: 3, persistStatus: "upd", lines, lineList: lines };
    assert.deepEqual(shown.merge(values), sent);
  }
  assert.deepEqual(loaded, [
    { id: "1", goodsId: "a", price: 5 },
    { goodsId: "prepared", unitId: "u1" },
  ]);
});

test("prepared rows that the form only shows are sent as they came", async () => {
  const lines = [{ goodsId: "prepared", unitId: "u1" }];
  const schema = schemaOf(form("bill"), { ...table("line", item("text", "goodsId")), type: "list" });
  const shown = await testForm(schema, { lines }, { tables: { line: { list: "lines" } } });
  assert.deepEqual(shown.merge(shown.read() as TemplateFormValue)["lines"], lines);
});

test("a row that gets another product sends nothing about the first one", async () => {
  const goods = item("refer", "goodsId", {
    refkey: "deal_goods",
    refrel: [{ key: "unit", showLabel: "单位" }],
  });
  const schema = schemaOf(form("bill"), table("line", goods, item("integer", "num")));
  const first = { goodsId: "a", goodsName: "甲", goodsCode: "A", unit: "箱", stock: 7 };
  const lines = [{ id: "1", ...first }, first, { ...first, goodsId: "c" }];
  const shown = await testForm(schema, { lines }, { tables: { line: { list: "lines", keys: "goodsId" } } });
  const block = shown.model!.block("line")!;
  for (const [index, id] of ["b", "d"].entries()) {
    const target = { block, record: block.records[index]!, item: goods };
    fillIn(target, "getDealGoods", [{ id, text: `${id}品`, code: id, unit: "瓶" }], () => {});
  }
  const { lines: sent } = shown.merge(shown.read() as TemplateFormValue) as { lines: object[] };
  assert.deepEqual(sent, [
    {
      ...lines[0],
      goodsId: "b",
      goodsName: "b品",
      goodsCode: "b",
      unit: "瓶",
      num: "",
      ...{ persistStatus: "upd", price: "" },
    },
    { goodsId: "d", num: "", price: "", id: "", persistStatus: "new" },
    { ...lines[2], num: "", price: "", id: "", persistStatus: "new" },
  ]);
});
