import assert from "node:assert/strict";
import { test } from "node:test";
import { ratioOf, toneOf } from "#areas/analysis/activityStat";
import { breakdownPie } from "#areas/analysis/charts";
import { limitOf } from "#areas/analysis/credit";
import { canToChild, viewBelow } from "#areas/analysis/payback";
import { SALES_PERIODS, salesChartWidth, sharedZero, tipLines } from "#areas/analysis/salesChart";
import { firstLevel, levelBelow } from "#areas/analysis/salesReport";
import { lampFigures, lampOf } from "#areas/analysis/warnings";
import { toFixed } from "#core/numbers";

test("each role walks its own chain of sales levels", () => {
  const chain = (roleCode: string, roleType: string, areaId?: string) => {
    const levels = [];
    let level = firstLevel({ roleCode, roleType }, { id: "me" }, { id: areaId });
    for (; level; level = levelBelow(level, { marketId: "row" }))
      levels.push(`${level.lists}:${level.marketId ?? level.staffUserId ?? ""}`);
    return levels.join(" ");
  };
  const top = "regions: branches:row markets:row marketCustomers:row";
  assert.equal(chain("0005", "03"), top);
  assert.equal(chain("0003", "04", "own"), top);
  assert.equal(chain("0003", "02", "own"), "branches:own markets:row marketCustomers:row");
  assert.equal(chain("0002", "02", "own"), "markets:own marketCustomers:row");
  assert.equal(chain("0001", "01", "own"), "staffCustomers:me");
  assert.equal(chain("0002", "02"), "");
  assert.equal(chain("G09", "09", "own"), "");
});

test("sales ratios keep their decimals, and only month and year are compared with the year before", () => {
  const row = {
    currentMonthQuantity: 12.5,
    currentMonthRapio: 0.8567,
    currentSumUp: 0.07,
    endMonthRapio: "",
  };
  const lines = (period: keyof typeof SALES_PERIODS) =>
    tipLines(row, SALES_PERIODS[period]).map(([, name, value]) => name + value);
  assert.deepEqual(lines("month"), ["本月销量12.5", "本月完成85.67%", "同比增减7%"]);
  assert.deepEqual(lines("current"), ["当前销量—", "当前完成0%"]);
  const [quantity] = tipLines({ [SALES_PERIODS.month.quantity]: "1200.50" }, SALES_PERIODS.month);
  assert.equal(quantity?.[2], "1200.50");
});

test("volumes and ratios are measured from one line, also when goods were returned", () => {
  const axes: [volumes: (number | "-")[], ratios: (number | "-")[]][] = [
    [
      [12.5, -3.25, 40],
      [85.67, -21.3, 120],
    ],
    [
      [-3, -4],
      [60, "-"],
    ],
    [[0.02, "-"], [-0.5]],
    [[-7], []],
  ];
  for (const figures of axes) {
    const ranges = sharedZero(figures) as { min: number; max: number }[];
    const [left, right] = ranges.map(({ min, max }) => toFixed(min / (max - min), 6));
    assert.equal(left, right);
    for (const [index, { min, max }] of ranges.entries())
      for (const figure of figures[index]!) assert.ok(figure === "-" || (figure >= min && figure <= max));
  }
  assert.deepEqual(sharedZero([[1, 2], [50]]), [{}, {}]);
});

test("a chart grows with the decimals of its ratios", () => {
  const width = (currentMonthRapio: number) => salesChartWidth([{ currentMonthRapio }], SALES_PERIODS.month);
  assert.ok(width(0.856712345678) > width(0.8567));
  assert.equal(width(0.8567), width(1));
});

test("a payback row opens the view of the first rule that it matches", () => {
  const market = { marketId: "m", childIsLeaf: true };
  assert.equal(viewBelow(market), "marketAndStaff");
  for (const more of [{ orgId: "o" }, { staffId: "s" }, { marketIsLeaf: 1 }, { childIsLeaf: "0" }])
    assert.equal(viewBelow({ ...market, ...more }), "single");
  assert.equal(viewBelow({ custId: "c" }), undefined);

  assert.equal(canToChild([{ ...market, marketIsLeaf: "0" }, { custId: "c" }], "0002"), true);
  assert.equal(canToChild([{ custId: "c" }, market], "0002"), false);
  assert.equal(canToChild([{ marketId: "m", marketIsLeaf: true }], "0002"), false);
  assert.equal(canToChild([{ staffId: "s" }], "0002"), false);
  assert.equal(canToChild([{ staffId: "s" }], "0001"), true);
});

test("a credit limit is the exact sum of its parts, or empty", () => {
  assert.equal(limitOf({ num1: "12.5", num2: 3 }), 15.5);
  assert.equal(limitOf({ num1: 0.1, num2: 0.2 }), 0.3);
  for (const num2 of [null, "", "无"]) assert.equal(limitOf({ num1: 1, num2 }), "");
});

test("the board's figures and lamps", () => {
  const cases: [percentage: string | null, unit: string, status: string, shown: string][] = [
    [null, "%", "RED", "0% red"],
    ["3,5", "%", "yellow", "3,5% yellow"],
    ["1,2,3", "家", "GREEN", "1 red 2 yellow"],
    [",5", "家", "YELLOW", ",5 yellow"],
    ["7", "家", "Red", "7 green"],
  ];
  for (const [percentage, unit, status, shown] of cases)
    assert.equal(lampFigures({ percentage, unit }, lampOf(status)).flat().join(" "), shown);
});

test("an activity's completion is red up to 60% and yellow up to 80%", () => {
  const tones = ["60%", "60.01%", "80%", "80.5%", "95", "无%", null].map((rate) => toneOf(ratioOf(rate)));
  assert.deepEqual(tones, ["red", "yellow", "yellow", "green", "red", "red", "red"]);
});

test("only the first value decides whether a breakdown gets a pie", () => {
  const hasPie = (...values: (number | string)[]) =>
    Boolean(
      breakdownPie(
        values.map((value) => ({ name: "甲", value })),
        "scroll",
      ),
    );
  assert.deepEqual([hasPie(), hasPie("5%", 3), hasPie(3, "5%")], [false, false, true]);
});
