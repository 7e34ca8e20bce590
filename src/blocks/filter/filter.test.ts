import assert from "node:assert/strict";
import { test } from "node:test";
import {
  type ChipsSettings,
  chips,
  formatChecklist,
  formatChecklistToGrades,
  unmarked,
} from "#blocks/filter/chips";
import { date, monthsAgo, type RangeSettings, range } from "#blocks/filter/dates";
import { text, toggle } from "#blocks/filter/entries";
import { requestOf } from "#blocks/filter/fakeFilter";
import { type Choices, type FilterValues, joined } from "#blocks/filter/field";
import { listFilter } from "#blocks/filter/filter";
import { Panel } from "#blocks/filter/panel";
import { refer } from "#blocks/filter/refer";
import { detachedHost } from "#screen/detachedHost";

const STATES: Choices = [
  { name: "自由", value: "0" },
  { name: "审批中", value: "1" },
  { name: "已审批", value: "2" },
  { name: "全部", value: "" },
];
const given = (...values: string[]): Choices => values.map((value) => ({ name: "", value }));

/** The chips' value after taps on these values. */
function tapped(settings: Partial<ChipsSettings>, taps: string[], values: FilterValues = {}): string {
  const panel = new Panel([chips({ key: "state", label: "状态", chips: STATES, ...settings })], {
    confirm() {},
  });
  panel.init(values);
  const field = panel.chips("state");
  for (const value of taps) field.tap(STATES.find((chip) => chip.value === value)!);
  return joined(panel.values()["state"]);
}

test("chips return the selected values, by their item's rule", () => {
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

test("chips open with the applied values that they know, unless they start unmarked", () => {
  const values = { state: given("2", "9") };
  assert.equal(tapped({}, [], values), "2");
  assert.equal(tapped({ keepsUnknown: true }, [], values), "2,9");
  assert.equal(tapped({ starts: unmarked }, [], values), "");
});

const items = [
  chips({ key: "types", label: "", chips: STATES }),
  chips({ key: "state", label: "", chips: STATES, choose: "one" }),
  refer({ key: "persons", label: "", referType: "person", multi: true }),
  text({ key: "code", label: "", isLikeSearch: true }),
  date({ key: "until", label: "" }),
  toggle({ key: "mine", label: "", on: "1", off: "0" }),
];

test("values become request parameters, and the definition decides about empty ones", () => {
  const chosen = { types: "0,1", state: "2", persons: "p1,p2", code: "7", until: "2024-02-01", mine: "1" };
  assert.deepEqual(requestOf({ items }, chosen), { ...chosen, code: "%7%" });
  assert.deepEqual(requestOf({ items, arrays: true }, chosen), {
    ...chosen,
    code: "%7%",
    types: ["0", "1"],
    persons: ["p1", "p2"],
  });
  assert.deepEqual(requestOf({ items }), { types: "", state: "", mine: "0" });
  assert.deepEqual(requestOf({ items, arrays: true }), { types: [], persons: [], mine: "0" });
  assert.deepEqual(requestOf({ items, empty: "omit" }), { mine: "0" });
  assert.deepEqual(requestOf({ items, empty: "send" }), {
    types: "",
    state: "",
    persons: "",
    code: "",
    until: "",
    mine: "0",
  });
});

test("a range sends its days in the format of its service", () => {
  const cases: [RangeSettings["format"], unknown, unknown][] = [
    [undefined, new Date(2024, 1, 1).getTime(), new Date(2024, 2, 1).getTime()],
    ["timesAtMost", new Date(2024, 1, 1).getTime(), new Date(2024, 2, 1).getTime() - 1],
    ["days", "2024-02-01", "2024-02-29"],
    ["daysEndExclusive", "2024-02-01", "2024-03-01"],
  ];
  for (const [format, from, to] of cases) {
    const items = [range({ startKey: "from", endKey: "to", label: "", format })];
    assert.deepEqual(requestOf({ items }, { from: "2024-02-01", to: "2024-02-29" }), { from, to });
    assert.deepEqual(requestOf({ items }, { to: "2024-02-29" }), { to });
  }
});

test("only a filter that reopens as left is read before a confirm", () => {
  const items = [chips({ key: "state", label: "", chips: STATES, starts: () => given("1") })];
  const confirmed = listFilter(detachedHost, { items }, () => {});
  const live = listFilter(detachedHost, { items, reopens: "as left" }, () => {});
  assert.deepEqual([confirmed.getFilterData(), confirmed.isSet], [{}, false]);
  assert.deepEqual([live.getFilterData(), live.isSet], [{ state: "1" }, true]);
  live.set({});
  assert.deepEqual([live.getFilterData(), live.isSet], [{ state: "" }, false]);
});

test("replaced chips lose their marks and outlive a reset", () => {
  const panel = new Panel(items, { confirm() {} });
  panel.chips("types").mark("1");
  panel.setDataSource("types", [...given("1", "new")]);
  panel.setDataSource("unknown", []);
  assert.equal(joined(panel.values()["types"]), "");
  panel.init();
  panel.chips("types").mark("new");
  assert.equal(joined(panel.values()["types"]), "new");
});

test("records become chips", () => {
  assert.deepEqual(formatChecklist([{ id: 7, name: "酒店", code: "x" }], "code"), [
    { name: "x", value: "7" },
  ]);
  const grades = [
    { name: "A级（核心）（新）", canalTypeName: "餐饮" },
    { name: "B级", canalTypeName: null },
  ];
  assert.deepEqual(
    formatChecklistToGrades(grades).map(({ name }) => name),
    ["A级(餐饮)", "B级"],
  );
});

test("a step back by months ends on the last day of a shorter month", () => {
  assert.equal(monthsAgo(1, new Date(2024, 2, 31)), "2024-02-29");
  assert.equal(monthsAgo(3, new Date(2024, 1, 15)), "2023-11-15");
});
