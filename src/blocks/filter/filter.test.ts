import assert from "node:assert/strict";
import { test } from "node:test";
import { type Chips, type ChipsSettings, chips } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import { toggle } from "#blocks/filter/entries";
import { type Choices, joined, type PanelItem, type PanelValues } from "#blocks/filter/field";
import { Filter } from "#blocks/filter/filter";
import { Panel } from "#blocks/filter/panel";

const STATES: Choices = [
  { name: "自由", value: "0" },
  { name: "审批中", value: "1" },
  { name: "已审批", value: "2" },
  { name: "全部", value: "" },
];
const given = (...values: string[]): Choices => values.map((value) => ({ name: "", value }));

const open = (items: PanelItem[], values: PanelValues = {}, again = false) =>
  new Panel(items, { values, again, confirm() {} });

/** What chips answer after taps on these values. */
function tapped(settings: Partial<ChipsSettings>, taps: string[], values: PanelValues = {}): string {
  const panel = open([chips({ key: "state", label: "状态", chips: STATES, ...settings })], values);
  const field = panel.fields[0] as Chips;
  for (const value of taps) field.tap(STATES.find((chip) => chip.value === value)!);
  return joined(panel.values()["state"]);
}

test("chips answer what is marked, by the rule of their item", () => {
  const cases: [Partial<ChipsSettings>, string[], string][] = [
    [{}, ["2", "0"], "0,2"],
    [{ order: "tapped" }, ["2", "0"], "2,0"],
    [{ order: "tapped" }, ["1", "0", "1"], "0"],
    [{ order: "tapped" }, ["", "1"], "1"],
    [{ choose: "one" }, ["0", "2"], "2"],
    [{ choose: "one" }, ["0", "0"], ""],
    [{ choose: "always one" }, ["0", "0"], "0"],
  ];
  for (const [settings, taps, answer] of cases)
    assert.equal(tapped(settings, taps), answer, JSON.stringify([settings, taps]));
});

test("chips start unmarked over a filtered list, unless their item keeps the marks", () => {
  const values = { state: given("2", "9") };
  assert.equal(tapped({}, [], values), "");
  assert.equal(tapped({ starts: (marked) => marked }, [], values), "2");
  const panel = open([chips({ key: "state", label: "状态", chips: STATES })], values, true);
  assert.equal(joined(panel.values()["state"]), "2");
});

test("an item that is not on show answers only for a list that knows of it", () => {
  const hidden = (key: string) => chips({ key, label: "", chips: STATES, hidden: true });
  const panel = open([hidden("a"), hidden("b")], { b: given("1"), other: given("7") });
  assert.deepEqual(panel.values(), { b: [], other: given("7") });
});

test("a page reads its rows as lists, single values and days", () => {
  const items = [
    chips({ key: "brandIds", label: "品牌", chips: STATES, starts: (marked) => marked }),
    chips({ key: "lineId", label: "产品线", chips: STATES, choose: "one" }),
    range({ key: "days", startKey: "startDate", endKey: "endDate", label: "日期", stays: true }),
    toggle({ key: "mine", label: "我的", on: "1", off: "0" }),
  ];
  const days = { startDate: given("2024-02-01"), endDate: given("2024-02-29") };
  const panel = open(items, { brandIds: given("0", "1"), ...days });
  const read = { brandIds: ["0", "1"], days: [], startDate: "2024-02-01", endDate: "2024-03-01", mine: "0" };
  assert.deepEqual(panel.params(), read);
  panel.clear();
  assert.deepEqual(panel.params(), { ...read, brandIds: [] });
});

test("a filter's chips can be replaced, for good", () => {
  const filter = new Filter(
    [
      { type: "checklist", key: "types", label: "类型", multi: true, dataSource: STATES },
      { type: "checklist", key: "enabled", label: "状态", dataSource: STATES },
      { type: "refer", key: "person", label: "人员", referType: "person" },
      { type: "daterange", startKey: "from", endKey: "to", label: "日期" },
    ],
    () => {},
  );
  filter.mark("types", "1");
  filter.mark("types", "0");
  filter.mark("enabled", "0");
  filter.mark("enabled", "2");
  assert.deepEqual(filter.getFilterData(), { types: "0,1", enabled: "2" });
  filter.setDataSource("types", [{ name: "新", value: "1" }]);
  filter.setDataSource("nobody's", []);
  assert.deepEqual(filter.getFilterData(), { types: "", enabled: "2" });
  filter.init();
  filter.mark("types", "1");
  assert.deepEqual(filter.getFilterData(), { types: "1", enabled: "" });
});

test("records become chips", () => {
  assert.deepEqual(Filter.formatChecklist([{ id: 7, name: "酒店", code: "x" }], "code"), [
    { name: "x", value: "7" },
  ]);
  const grades = ["A级（核心）（新）", "B级"].map((name, id) => ({ id, name, canalTypeName: "餐饮" }));
  assert.deepEqual(
    Filter.formatChecklistToGrades(grades).map(({ name }) => name),
    ["A级(餐饮)", "B级(餐饮)"],
  );
});
