import assert from "node:assert/strict";
import { test } from "node:test";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import type { PanelValues } from "#blocks/filter/field";
import { Panel } from "#blocks/filter/panel";
import { fakeLocalStorage } from "#core/fakeStorage";
import { setValueToLocalStorage } from "#core/storage";

const open = (mode: keyof typeof activityCommonFilter, values: PanelValues = {}) =>
  new Panel(activityCommonFilter[mode], { values, confirm() {} });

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

test("a confirmation answers the shown items, and clears chips that another kind of list has set", () => {
  const agentType = [{ name: "零售商", value: "2" }];
  const answer = open("activityApplyType", { agentType }).values();
  assert.deepEqual(answer["agentType"], []);
  assert.deepEqual(Object.keys(open("chooseCustomerType").values()), ["agentType", "goodTp"]);
});
