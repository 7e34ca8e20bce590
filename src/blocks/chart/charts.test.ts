import assert from "node:assert/strict";
import { test } from "node:test";
import { Annular, cyclicCharts, gaugeCharts, pieCharts } from "#blocks/chart/charts";
import { Cylindrical } from "#blocks/chart/spare/charts";

/** A chart's only series, loosely typed: the tests check the option passed to the library. */
// biome-ignore lint/suspicious/noExplicitAny: option records are the library's, of many kinds.
const seriesOf = (option: any) => option.series[0];

const items = ["餐饮", "商超", "连锁"].map((name, index) => ({ name, value: index + 1 }));

test("a ring shows its figure and is filled up with the remainder", () => {
  for (const [percent, rest] of [
    [75, "25.00"],
    [100, "0.00"],
    [33.33, "66.67"],
  ] as const) {
    const option = cyclicCharts(percent);
    assert.equal((option.title as { text: string }).text, `${percent}%`);
    assert.equal(seriesOf(option).data[1].value, rest);
  }
});

test("slices take their colours by position, the legend their names unless it has its own", () => {
  const option = pieCharts(items);
  const colours = seriesOf(option).data.map(
    (slice: { itemStyle: { color: string } }) => slice.itemStyle.color,
  );
  assert.deepEqual(colours, ["#3773BA", "#C13936", "#8EB341"]);
  assert.deepEqual((option.legend as { data: string[] }).data, ["餐饮", "商超", "连锁"]);
  assert.deepEqual((Annular(items, ["甲"]).legend as { data: string[] }).data, ["甲"]);
  assert.ok(!("itemStyle" in items[0]!), "the caller's list stays as it was");
});

test("many small slices leave room for the large ones", () => {
  for (const build of [pieCharts, Annular])
    for (const count of [36, 100]) {
      const { minAngle } = seriesOf(build(Array(count).fill(items[0])));
      assert.ok(minAngle * count <= 180, `${count} slices of ${minAngle} degrees`);
    }
});

test("bar labels are vertical, one character a line", () => {
  const { xAxis } = Cylindrical(items, ["名烟名酒"]) as {
    xAxis: { axisLabel: { formatter(name: string): string } };
  };
  assert.equal(xAxis.axisLabel.formatter("名烟名酒"), "名\n烟\n名\n酒");
});

test("two charts share nothing that one of them could change", () => {
  const [first, second] = [gaugeCharts(46), gaugeCharts(15)];
  seriesOf(first).axisLine.lineStyle.color[0][1] = "red";
  assert.equal(seriesOf(second).axisLine.lineStyle.color[0][1], "#FB403D");
  assert.equal(seriesOf(first).data[0].value, 46);
});
