import assert from "node:assert/strict";
import { test } from "node:test";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import { requestOf } from "#blocks/filter/fakeFilter";
import type { FilterValues } from "#blocks/filter/field";
import { Panel } from "#blocks/filter/panel";

function open(mode: keyof typeof activityCommonFilter, values: FilterValues = {}): Panel {
  const panel = new Panel(activityCommonFilter[mode].items, { confirm() {} });
  panel.init(values);
  return panel;
}

test("chips open unmarked, no day is chosen, and every item of the list is sent", () => {
  const applyStatus = [{ name: "已审批", value: "2" }];
  const { applyStatus: chips, beginDate, endDate } = open("activityApplyType", { applyStatus }).values();
  assert.deepEqual([chips, beginDate, endDate], [[], [], []]);
  assert.deepEqual(requestOf(activityCommonFilter.chooseCustomerType), { agentType: "" });
});
