import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { fakeService } from "#core/fakeService";
import { router } from "#core/router";
import { setValueToLocalStorage } from "#core/storage";

Object.assign(globalThis, { matchMedia: () => ({ matches: true }) });
const workflow = await import("#blocks/approval/workflow");

const bill = { process: "key", id: "B1" };
const NAMED = { processDefinitionkey: "key", bussinessNo: "B1" };

/** The endpoint and the body of the newest call. */
function sent(): [endpoint: string | undefined, body: object] {
  const { path, body } = fakeService.last();
  return [Object.keys(router).find((key) => `/${router[key as never]}` === path), JSON.parse(body)];
}

test("the workflow gets each call in its own spelling", async () => {
  setValueToLocalStorage("userId", "U1");
  await workflow.startApproval({ ...bill, code: "C1", comment: "发起" });
  assert.deepEqual(sent(), ["HTTP_APPROVE_TASKSTART", { ...NAMED, bussinessBillNo: "C1", comment: "发起" }]);
  fakeService.answer = { body: { status: 1, data: { isApply: 1 } } };
  assert.equal(await workflow.isMySubmission(bill), true);
  assert.deepEqual(sent(), ["HTTP_PERSONAL_ISAPPLY", { ...NAMED, userId: "U1" }]);
  await workflow.getTrace(bill);
  assert.deepEqual(sent(), ["HTTP_APPROVE_TASKTRACE", { processDefinitionKey: "key", bussinessNo: "B1" }]);
  for (const [decision, endpoint] of [
    ["Y", "HTTP_APPROVE_TASKCOMPLETE"],
    ["R", "HTTP_APPROVE_TASKREJECT"],
  ] as const) {
    await workflow.decide(decision, "T1", " ");
    assert.deepEqual(sent(), [endpoint, { taskId: "T1", agree: "true", comment: " " }]);
  }
});

test("a terminal's approval has started only if the workflow says so", async () => {
  const start = () => workflow.startConfirmed({ ...bill, comment: "发起" });
  for (const success of [1, "1", true]) {
    fakeService.answer = { body: { status: 1, data: { success } } };
    await start();
  }
  for (const [data, kind] of [
    [{ success: "0", msg: "没有审批人" }, "business"],
    [{}, "server"],
    [null, "server"],
  ]) {
    fakeService.answer = { body: { status: 1, data } };
    await assert.rejects(start(), { kind });
  }
});
