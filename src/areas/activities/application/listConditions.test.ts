import assert from "node:assert/strict";
import { test } from "node:test";
import { listConditions } from "#areas/activities/application/listConditions";

const chosen = (...pairs: [value: string, name: string][]) => pairs.map(([value, name]) => ({ value, name }));
const sent = (...args: Parameters<typeof listConditions>) =>
  JSON.parse(JSON.stringify(listConditions(...args)));

test("customer and policy filter by name, days from midnight to midnight, and 'all' not at all", () => {
  const values = {
    policy: chosen(["p1", "品鉴"]),
    customerName: chosen(["c1", "泉城"]),
    beginDate: chosen(["2024-05-01", "2024-05-01"]),
    endDate: chosen(["2024-05-31", "2024-05-31"]),
    applyStatus: chosen(["0", "自由"], ["2", "已审批"]),
    settlementStatus: chosen(["", "全部"]),
  };
  assert.deepEqual(sent(values, ""), {
    search_LIKE_merTopic: "%25品鉴%25",
    search_LIKE_masterCustomerName: "%25泉城%25",
    search_GTE_creationTime_date: new Date(2024, 4, 1).getTime(),
    search_LT_creationTime_date: new Date(2024, 5, 1).getTime(),
    search_EQ_approveStatus: "0,2",
  });
  assert.equal(sent(values, "中秋").search_LIKE_merTopic, "%25中秋%25", "a keyword wins over the policy");
  assert.deepEqual(sent({ policy: chosen(["", "全部"]) }, ""), {});
});
