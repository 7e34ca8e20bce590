import assert from "node:assert/strict";
import { test } from "node:test";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import { requestOf } from "#blocks/filter/fakeFilter";
import type { FilterValues } from "#blocks/filter/field";
import { Panel } from "#blocks/filter/panel";
import { fakeLocalStorage } from "#core/fakeStorage";
import { setValueToLocalStorage } from "#core/storage";

function open(mode: keyof typeof activityCommonFilter, values: FilterValues = {}): Panel {
  const panel = new Panel(activityCommonFilter[mode].items, { confirm() {} });
  panel.init(values);
  return panel;
}

test("an activity list starts with the main customer of the activity last looked at", () => {
  fakeLocalStorage.clear();
  const customerName = [{ name: "老客户", value: "1" }];
  const customerOf = (mode: keyof typeof activityCommonFilter) =>
    open(mode, { customerName }).values()["customerName"]?.[0]?.value;
  assert.equal(customerOf("activityApplyType"), "1");
  setValueToLocalStorage("masterCustomerName", "null");
  setValueToLocalStorage("masterCustomerId", "null");
  assert.equal(customerOf("activityApplyType"), "1");
  setValueToLocalStorage("masterCustomerId", "2");
  assert.equal(customerOf("activityApplyType"), "2");
  assert.equal(customerOf("activityCustomerReimType"), "1");
});

test("chips open unmarked, and every item of the list is sent", () => {
  const applyStatus = [{ name: "已审批", value: "2" }];
  assert.deepEqual(open("activityApplyType", { applyStatus }).values()["applyStatus"], []);
  assert.deepEqual(requestOf(activityCommonFilter.chooseCustomerType), { agentType: "" });
});
