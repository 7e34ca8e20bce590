/*
 * Drives approval flows with two approvers through agreement, revocation, withdrawal and
 * rejection. Each flow starts fresh, and the helpers act on whichever step is open, so the order
 * of calls decides who is deciding.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { decideStep, openStep, STATE, startFlow, takeBackStep, withdrawFlow } from "#standin/approvalFlow";

const [seller, head, region] = ["seller", "head", "region"].map((userId) => ({ userId, name: userId }));
const begin = () =>
  startFlow({
    process: { id: "cust_transfer", name: "客户移交申请" },
    bill: { id: "bill" },
    applicant: seller!,
    approvers: [head!, region!],
    comment: "发起",
    time: 1,
  });
const agree = (flow: ReturnType<typeof begin>) => decideStep(flow, openStep(flow)!, true, "同意", 2);
const waitsFor = (flow: ReturnType<typeof begin>) => openStep(flow)?.["assigneeId"];

test("a bill goes from one approver to the next, and can be withdrawn only while that is allowed", () => {
  const flow = begin();
  assert.equal(waitsFor(flow), "head");
  agree(flow);
  assert.equal(waitsFor(flow), "region");
  assert.equal(withdrawFlow(flow, 3), false, "somebody has agreed");
  assert.equal(takeBackStep(flow, "region", 3), false, "nothing decided yet");
  // Closes the open step of `region` and opens a new one for `head`, whose agreement no longer
  // counts; that is what lets the withdrawal below succeed.
  assert.equal(takeBackStep(flow, "head", 3), true);
  assert.equal(waitsFor(flow), "head");
  assert.equal(withdrawFlow(flow, 4), true);
  assert.deepEqual([flow["state"], waitsFor(flow)], [STATE.free, undefined]);

  const passed = begin();
  agree(passed);
  // Two decisions now stand and there is no third approver, so the flow passes.
  agree(passed);
  assert.equal(passed["state"], STATE.passed);
  assert.equal(takeBackStep(passed, "region", 3), false);

  const rejected = begin();
  decideStep(rejected, openStep(rejected)!, false, "资料不全", 2);
  assert.equal(rejected["state"], STATE.rejected);
  assert.equal(withdrawFlow(rejected, 3), true);
});
