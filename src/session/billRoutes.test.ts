import assert from "node:assert/strict";
import { test } from "node:test";
import { fakeLocalStorage } from "#core/fakeStorage";

// The page transitions query the motion preference when they are loaded.
Object.assign(globalThis, { matchMedia: () => ({ matches: true }) });
const { approverAddress, billRoute, keepContext, ownerLink, routeOfProcess } = await import(
  "#session/billRoutes"
);

const task = { billNO: "B 1", taskId: "T2", applyId: "A3", busiBillParam: "P4" };
const MODE = "orderDealType=on&orderTaskType=CHECK&orderSystemType=plat";
const PLAIN = `billId=B%201&${MODE}&from=home`;
const WITH_TASK = `${PLAIN}&taskId=T2&applyId=A3`;

// biome-ignore format: one kind of bill a line
const BILLS: [type: string, approver: string, owner: string, beside: object][] = [
  ["1", `pages/clienteleApplyMessage?applyId=A3&taskId=T2&customerId=B%201&${MODE}`, "pages/clienteleApplyMessage?customerId=B%201", {}],
  ["2", `pages/indentPriceMessage?${PLAIN}`, "pages/indentPriceMessage?billId=B%201", {}],
  ["3", `pages/indentCreditMessage?${PLAIN}`, "pages/indentCreditMessage?billId=B%201", {}],
  ["4", `pages/indentPromotionMessage?${PLAIN}`, "pages/indentPromotionMessage?billId=B%201", {}],
  ["5", `pages/indentRefundMessage?${WITH_TASK}`, "pages/indentRefundMessage", { indentItemId: "B 1" }],
  ["6", `pages/targadjustmentdetail?${WITH_TASK}`, "pages/targadjustmentdetail", { saleApplyId: "B 1" }],
  ["7", `pages/ReturnTargadjustmentdetail?${WITH_TASK}`, "pages/ReturnTargadjustmentdetail", { saleApplyId: "B 1" }],
  ["8", `pages/mkma/activityApplyDetail?${WITH_TASK}`, "pages/mkma/activityApplyDetail", { applyId: "B 1" }],
  ["9", `pages/mkma/activityPolicyDetail?${WITH_TASK}`, "pages/mkma/activityPolicyDetail?billId=B%201", { applyId: "B 1" }],
  ["10", `pages/mkma/activitySummaryDetail?${WITH_TASK}`, "pages/mkma/activitySummaryDetail", { applyId: "B 1" }],
  ["11", `pages/clientTransferMessage?applyId=A3&taskId=T2&billId=B%201&${MODE}`, "pages/clientTransferMessage?customerId=B%201", {}],
  ["12", `pages/posadjustdetail?${WITH_TASK}`, "pages/posadjustdetail", { posId: "B 1" }],
  ["13", `pages/posterminaldetail?${WITH_TASK}&busiBillParam=P4`, "pages/posterminaldetail?busiBillParam=P4", {}],
];

test("every kind of bill opens for its approver and for its owner", () => {
  for (const [type, approver, owner, beside] of BILLS) {
    const route = billRoute(type)!;
    assert.equal(approverAddress(route, task), approver);
    assert.deepEqual(ownerLink(route, task), { url: owner, query: beside });
  }
  for (const unknown of ["0", "14", "constructor", undefined]) assert.equal(billRoute(unknown), undefined);
});

test("the inbox finds the page by the approval system's own name and opens it in its mode", () => {
  const kinds = {
    ...{ refund_apply: "5", "4313-Cxx-01": "2", "4999-Cxx-01": "none" },
    ...{ terminal_degree_apply: "12", terminal_stop_apply: "12" },
    // Activities, then processes that the app has no page for.
    ...{ mer_policy_village: "9", mer_sum_conference: "10", mer_consumer_tasting: "8" },
    ...{ leave_request: "none", consumer_complaint: "none", travel_policy: "none" },
  };
  for (const [process, type] of Object.entries(kinds))
    assert.equal(routeOfProcess(process), billRoute(type), process);
  const mode = { orderTaskType: "SEND", orderDealType: "off", orderSystemType: "ERP" } as const;
  assert.match(
    approverAddress(billRoute(2)!, task, mode),
    /orderDealType=off&orderTaskType=SEND&orderSystemType=ERP/,
  );
});

test("an agreement's context is kept for its page, a broken one counts as missing", () => {
  const context = '{"chanalType":"餐饮"}';
  assert.equal(keepContext(Buffer.from(context).toString("base64")), context);
  const kept = fakeLocalStorage.getItem("chanalSeniorTerminalType");
  for (const broken of [undefined, null, "", "§", Buffer.from("{").toString("base64")])
    assert.equal(keepContext(broken), "");
  assert.equal(fakeLocalStorage.getItem("chanalSeniorTerminalType"), kept);
});
