import assert from "node:assert/strict";
import { test } from "node:test";
import { paybackAccess, type Situation, salesAccess } from "#areas/targets/entry/access";
import { cellText, textColor, total } from "#areas/targets/figures";
import { openingPeriod, periodText } from "#areas/targets/period";
import { releaseLabel } from "#areas/targets/release";
import { groupSums } from "#areas/targets/report/salesSums";

test("sums keep their decimals and skip what is no number", () => {
  assert.equal(total([12.7, "8", "--", "", null, "3x"]), 20.7);
  assert.equal(total([0.1, "0.2"]), 0.3);
  assert.deepEqual([1234567.1234, "-1000", 0, null, ""].map(cellText), [
    "1,234,567.1234",
    "-1,000",
    "0",
    "--",
    "--",
  ]);
});

test("a reported value is coloured against the issued one", () => {
  const pairs = [
    [10.2, 10.5],
    [12, 10],
    ["10.0", 10],
    [null, 10],
    [1, undefined],
  ];
  assert.deepEqual(
    pairs.map(([a, b]) => textColor(a, b).slice(11)),
    ["red", "green", "blue", "green", "green"],
  );
});

test("issued values are matched by group and brand, the last match counting", () => {
  const brand = (brandName: string, saleRangeValue: number) => ({ brandName, saleRangeValue });
  const [group] = groupSums(
    [{ productName: "高端", sum: [brand("甲", 12.7), brand("乙", 8)] }],
    [
      { productGroupName: "高端", content: [brand("甲", 1), brand("甲", 15)] },
      { productGroupName: "中端", content: [brand("乙", 99)] },
    ],
  );
  assert.deepEqual(
    [group!.value, group!.issued, group!.brands.map(({ issued }) => issued)],
    [20.7, 15, [15, undefined]],
  );
});

test("a page opens on the query's period, else on this year, else on the newest", () => {
  const ranges = ["2019", "2021", "2020"].map((year) => ({ id: `r${year}`, year }));
  const opens = (query: object, year: number) => periodText(openingPeriod(ranges, query, new Date(year, 5)));
  assert.equal(opens({ year: "r2019", month: "12" }, 2020), "2019年12月");
  assert.equal(opens({ month: "全年" }, 2020), "2020年");
  assert.equal(opens({}, 2030), "2021年");
  assert.equal(opens({ year: "gone" }, 2020), "2021年");
});

test("the release status names the region manager's next step", () => {
  const states = [
    { isPublish: 1, billMarketStatus: 6 },
    { isPublish: "1" },
    { isPublish: 0 },
    { isPublish: null },
  ];
  assert.deepEqual(states.map(releaseLabel), ["已发布", "收回", "提交", undefined]);
});

const SUBMITTED = { isPublish: 1 };
// biome-ignore format: one row a situation; "!" marks a mode that comes with a tip
const ACCESS: [Partial<Situation>, sales: string, payback: string][] = [
  [{}, "detail", "detail"],
  [{ wantsEdit: true }, "edit", "edit"],
  [{ lines: "unsaved" }, "edit", "edit"],
  [{ lines: "unsaved", status: undefined, wantsEdit: true }, "locked", "locked"],
  [{ lines: "unsaved", isRegionManager: true }, "locked", "locked"],
  [{ lines: "unsaved", status: { billMarketStatus: "06" } }, "locked", "locked"],
  [{ status: SUBMITTED, wantsEdit: true }, "locked", "locked!"],
  [{ status: SUBMITTED, lines: "unsaved" }, "edit!", "edit!"],
  [{ status: { ...SUBMITTED, billMarketStatus: "06" }, lines: "unsaved" }, "edit!", "edit!"],
  [{ status: SUBMITTED, lines: "unsaved", kind: "blankMarket" }, "edit!", "locked!"],
  [{ status: SUBMITTED, lines: "unsaved", isRegionManager: true }, "locked", "locked!"],
];

test("who may edit targets, and when", () => {
  const usual: Situation = {
    kind: "customer",
    lines: "saved",
    status: {},
    isRegionManager: false,
    wantsEdit: false,
  };
  for (const [differences, ...expected] of ACCESS) {
    const found = [salesAccess, paybackAccess].map((rule) => rule({ ...usual, ...differences }));
    assert.deepEqual(
      found.map(({ mode, tip }) => mode + (tip ? "!" : "")),
      expected,
      JSON.stringify(differences),
    );
  }
});
