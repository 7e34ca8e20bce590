import assert from "node:assert/strict";
import { mock, test } from "node:test";
import { form, item, schemaOf, table, testForm, toasts } from "#blocks/form/testForm";
import type { TemplateFormValue } from "#blocks/form/values";
import { ImageItem } from "#phone/photos/imageUploader";

const read = (shown: Awaited<ReturnType<typeof testForm>>) => shown.read() as TemplateFormValue;

test("a form reads back what it shows, with the marks of its records", async () => {
  const schema = schemaOf(
    form(
      "bill",
      item("text", "title"),
      item("integer", "count"),
      item("date", "day"),
      item("date", "lastDay"),
      item("boolean", "yes"),
      item("boolean", "no"),
      item("boolean", "open"),
      item("image", "photos"),
      item("refer", "gradeId", { refkey: "template_terminalgrade" }),
    ),
    table(
      "line",
      item("text", "note"),
      item("refer", "goodsId", { refkey: "deal_goods" }),
      item("boolean", "ok"),
    ),
  );
  const record = {
    id: 7,
    title: null,
    count: 0,
    day: "2026-03-03 09:05:07",
    lastDay: "未拜访",
    yes: "1",
    no: 0,
    photos: "/g1/a.jpg,/g1/b.jpg",
    gradeId: "g1",
    lineList: [
      { id: "1", persistStatus: "nrm", note: "一", price: 12.5, ok: "1" },
      { note: "二", persistStatus: "new" },
    ],
  };
  assert.deepEqual(read(await testForm(schema, record)), {
    head: {
      bill: {
        title: "",
        count: "0",
        day: "2026-03-03",
        lastDay: "未拜访",
        yes: "1",
        no: "0",
        open: "2",
        photos: "/g1/a.jpg,/g1/b.jpg",
        gradeId: "g1",
        id: "7",
        persistStatus: "upd",
      },
    },
    tabs: [
      {
        line: [
          { note: "一", goodsId: "", ok: "1", price: "12.5", id: "1", persistStatus: "upd" },
          { note: "二", goodsId: "", ok: "2", price: "", id: "", persistStatus: "new" },
        ],
      },
    ],
  });
});

test("an empty table offers one empty row, whatever the head holds under the same names", async () => {
  const schema = schemaOf(form("bill", item("text", "ext01")), table("line", item("text", "ext01")));
  const values = read(await testForm(schema, { ext01: "5" }));
  assert.deepEqual(values.tabs, [{ line: [{ ext01: "", id: "", persistStatus: "new" }] }]);
  assert.equal(read(await testForm(schema, {}, { showTabsContent: false })).tabs.length, 0);
});

test("a head that the template hides leaves the record alone", async () => {
  const hidden = form("bill", item("image", "photos"), item("boolean", "ok"));
  const schema = { ...schemaOf(hidden, table("line", item("text", "name"))), head: { comps: [hidden] } };
  const shown = await testForm(schema, { id: "7", photos: "/g1/a.jpg", ok: "1" });
  assert.deepEqual(read(shown).head, { bill: { id: "7", persistStatus: "upd" } });
  assert.equal((shown.merge(read(shown)) as Record<string, unknown>)["photos"], "/g1/a.jpg");
});

test("a yes/no answer is cleared by a second tap, a stored 否 by the first", async () => {
  const taps: [stored: string | undefined, taps: ("0" | "1")[], value: string][] = [
    [undefined, ["1"], "1"],
    [undefined, ["1", "1"], "2"],
    [undefined, ["1", "0"], "0"],
    ["1", ["1"], "1"],
    ["1", ["1", "1"], "2"],
    ["0", ["0"], "2"],
    ["0", ["0", "0"], "0"],
  ];
  for (const [stored, answers, value] of taps) {
    const shown = await testForm(schemaOf(form("bill", item("boolean", "ok"))), { ok: stored });
    for (const answer of answers) shown.record("bill")!.choose("ok", answer);
    assert.equal(shown.record("bill")!.values["ok"], value, `${stored}: ${answers}`);
  }
});

test("a map field keeps its stored place until another one is picked", async () => {
  const schema = schemaOf(
    form("bill", item("text", "name"), item("map", "address"), item("text", "applyObject")),
  );
  const shown = await testForm(schema, { address: "泉城路1号", name: "鑫源烟酒店", longitude: 117.02 });
  shown.typed(shown.record("bill")!, item("text", "name"), "鑫源超市");
  const stored = read(shown).head["bill"] as Record<string, unknown>;
  assert.deepEqual(
    [stored["address"], stored["name"], stored["longitude"], stored["latitude"], stored["adcode"]],
    ["泉城路1号", "鑫源超市", "117.02", null, null],
  );

  const block = shown.model!.block("bill")!;
  const place = {
    address: "经十路9号",
    name: "万和广场",
    lng: 117.1,
    lat: 36.6,
    adcode: "370102",
    isDrag: false,
  };
  const { fillIn } = await import("#blocks/form/answers");
  fillIn({ block, record: block.records[0]!, item: item("map", "address") }, "map", [place], () => {});
  const picked = read(shown).head["bill"] as Record<string, unknown>;
  assert.deepEqual(
    [picked["address"], picked["name"], picked["longitude"], picked["latitude"], picked["applyObject"]],
    ["经十路9号", "万和广场", "117.1", "36.6", "万和广场"],
  );
});

test("a list in a field of an unknown kind stays as it is stored", async () => {
  const files = [{ url: "/g1/a.pdf" }];
  const shown = await testForm(schemaOf(form("bill", item("enclosure", "files"))), { files });
  assert.deepEqual((shown.merge(read(shown)) as Record<string, unknown>)["files"], files);
});

test("pending photo uploads block the save, except those of a removed row", async () => {
  const schema = schemaOf(form("bill"), table("line", item("image", "photos")));
  const shown = await testForm(schema, { lineList: [{ id: "1" }, { id: "2" }] });
  const [first] = shown.rows("line");
  first!.photos["photos"]!.imageItems.push(new ImageItem());
  assert.equal(shown.read({ temporary: true }), false);
  assert.deepEqual(toasts, ["请等待图片上传完成后重试"]);
  shown.removeRow(shown.model!.block("line")!, first!);
  assert.ok(shown.read());
});

test("a new photo's file survives its removal after a save whose reply was lost", async () => {
  const shown = await testForm(schemaOf(form("visitMaterial", item("image", "photos"))));
  const photos = shown.record("visitMaterial")!.photos["photos"]!;
  const photo = Object.assign(new ImageItem(), { path: "/g1/new.jpg" });
  photos.imageItems.push(photo);
  const deletions = mock.method(globalThis, "fetch");
  read(shown);
  photos.removeImageItem(photo);
  assert.equal(deletions.mock.callCount(), 0);
  shown.saved();
  assert.match(String(deletions.mock.calls[0]?.arguments[0]), /del-file.*new\.jpg/);
  deletions.mock.restore();
});
