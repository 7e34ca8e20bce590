import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { fakeService } from "#core/fakeService";
import { router } from "#core/router";
import { setValueToLocalStorage } from "#core/storage";

Object.assign(globalThis, { matchMedia: () => ({ matches: true }) });
const { approvalSettings } = await import("#blocks/approval/settings");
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

type Kind = keyof typeof approvalSettings;
const task = { taskId: "T1" };
const noted = { comment: "收回" };
const activity = { ...NAMED, ...task, ...noted, id: "R1" };
const instance = { ...NAMED, processInstanceId: "T1" };

// biome-ignore format: one bill and mode a line
const TAKEN_BACK: [kinds: Kind[], mode: string, endpoint: string, body: object][] = [
  [["customerApplication", "customerTransfer", "activityApplication", "refund", "salesTarget", "paybackTarget"], "done off", "HTTP_APPROVE_PROCESSCALLBACK", NAMED],
  [["terminalDisabling", "agreement"], "done off", "HTTP_APPROVE_TASKCALLBACK", { ...NAMED, ...task }],
  [["terminalDisabling"], "submitter on", "HTTP_APPROVE_PROCESSCALLBACK", NAMED],
  [["agreement"], "submitter on", "HTTP_APPROVE_PROCESSCALLBACK", { ...NAMED, ...task }],
  [["earlyTermination"], "submitter on", "HTTP_APPROVE_MANAGER_processCALLBACK", { ...NAMED, ...task }],
  [["activityPolicy", "activitySummary"], "done off", "HTTP_APPROVE_TASKCALLBACK", activity],
  [["activityPolicy", "activitySummary"], "submitter off", "HTTP_APPROVE_TASKCALLBACK", activity],
  [["activityPolicy"], "submitter on", "HTTP_APPROVE_PROCESSCALLBACK", { ...instance, ...noted }],
  [["activitySummary"], "submitter on", "HTTP_APPROVE_PROCESSCALLBACK", instance],
  [["activityPolicy", "activitySummary"], "owner", "HTTP_APPROVE_PROCESSCALLBACK", NAMED],
];

test("every bill is taken back by its own call", async () => {
  for (const [kinds, way, endpoint, body] of TAKEN_BACK) {
    const [mode, half] = way.split(" ") as ["done", "on"];
    for (const kind of kinds) {
      await approvalSettings[kind].takeBack({ bill, mode, half, taskId: "T1", recordId: "R1" });
      assert.deepEqual(sent(), [endpoint, body], `${kind} ${way}`);
    }
  }
});
