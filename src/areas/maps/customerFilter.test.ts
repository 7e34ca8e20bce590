import assert from "node:assert/strict";
import { test } from "node:test";
import { reachOf } from "#areas/maps/customerFilter";

test("a typed distance replaces the chip, and sets the zoom", () => {
  const cases: [chip: string, typed: string, reach: unknown][] = [
    ["", "", { radius: "1", zoom: 16 }],
    ["1", " ", { radius: "1", zoom: 15 }],
    ["50", "", { radius: "50", zoom: 10 }],
    ["50", "3", { radius: "3", zoom: 16 }],
    ["", "0.2", { radius: "0.2", zoom: 18 }],
    ["4", "201", "自定义范围不能超过200千米！"],
    ["4", "远", "请输入正确的距离！"],
  ];
  for (const [distancesType, custdistance, reach] of cases)
    assert.deepEqual(reachOf({ distancesType, custdistance }), reach);
});
