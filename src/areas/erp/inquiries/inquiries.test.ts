import assert from "node:assert/strict";
import { test } from "node:test";
import { keeping, planDate, sellableOf } from "#areas/erp/inquiries/stock";
import { roleScope } from "#areas/erp/inquiries/zonePrice";

test("the plan date is a real day a year ahead", () => {
  assert.equal(planDate(new Date(2024, 2, 5, 9, 7, 3)), "2025-03-05 09:07:03");
  assert.equal(planDate(new Date(2024, 1, 29, 23, 0, 0)), "2025-02-28 23:00:00");
});

test("an organisation without sellable stock doesn't hide another's", () => {
  const group = (...names: string[]) => ({ datas: names.map((stordoc_name) => ({ stordoc_name })) });
  const onhands = [group("暂存库", "一车间在产品库"), { datas: null }, group("中心仓")];
  assert.deepEqual(sellableOf({ items: { onhands } }), [{ stordoc_name: "中心仓" }]);
});

test("pages whose records are all dropped are skipped, and nothing at all is told why", async () => {
  const told: boolean[] = [];
  const listing = (...pages: number[][]) =>
    keeping({ size: 2, fetchPage: async (index) => ({ rows: pages[index] }) }, Boolean, (had) =>
      told.push(had),
    );
  const mixed = listing([0, 0], [1, 0], [0, 0], [2]);
  for (const [index, rows] of [[1], [2], []].entries())
    assert.deepEqual(await mixed.fetchPage(index), { rows });
  await listing([0, 0]).fetchPage(0);
  await listing().fetchPage(0);
  assert.deepEqual(told, [true, false]);
});

test("the role decides which areas are asked about", () => {
  const cases = [
    ["0001", "01", "true", ["2", "", "A,B"]],
    ["0002", "01", "false", ["1", "", "A,B"]],
    ["0003", "01", "true", ["0", "A,B", ""]],
    ["0003", "01", "false", ["0", "OWN", "A,B"]],
    ["0003", "03", "true", ["-1", "A,B", "A,B"]],
    ["0005", "04", "true", ["-1", "", "A,B"]],
    ["0005", "01", "true", ["1", "", ""]],
  ] as const;
  for (const [roleCode, roleType, areaSelectedFlag, [roletype, area_code, office_code]] of cases)
    assert.deepEqual(roleScope({ roleCode, roleType }, { market_areas: "A,B", areaSelectedFlag }, "OWN"), {
      roletype,
      area_code,
      office_code,
    });
});
