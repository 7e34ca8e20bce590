/** The approval settings of every area, side by side. */
import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { fakeService } from "#core/fakeService";
import { type EndpointKey, router } from "#core/router";

Object.assign(globalThis, { matchMedia: () => ({ matches: true }) });
const { controls, pageMode } = await import("#blocks/approval/controls");
const settings = {
  ...(await import("#areas/activities/approval")),
  ...(await import("#areas/agreements/approval")),
  ...(await import("#areas/customers/approval")),
  ...(await import("#areas/refunds/approval")),
  ...(await import("#areas/targets/approval")),
  disablingApproval: (await import("#areas/terminals/approval")).disablingApproval,
};

type Kind = keyof typeof settings;
type Mode = Parameters<typeof controls>[0];

/** "decide submit 收回 menu", as far as they are offered. */
function offered(kind: Kind, mode: Mode, state: string | number, isStranger = false): string {
  const { decide, submit, withdraw, menu } = controls(mode, state, settings[kind], isStranger);
  return [decide && "decide", submit && "submit", withdraw, menu && "menu"].filter(Boolean).join(" ");
}

// biome-ignore format: one row a bill and mode; the columns are its states free, in approval, passed, rejected
const OFFERED: [kind: Kind, mode: Mode, states: [string, string, string, string], stranger?: [string, string, string, string]][] = [
  ["transferApproval", "owner", ["submit menu", "收回", "", "收回"], ["submit menu", "", "", ""]],
  ["transferApproval", "submitter", ["menu", "收回", "", "收回"], ["menu", "收回", "", "收回"]],
  ["transferApproval", "pending", ["decide", "decide", "decide", "decide"], ["decide", "decide", "decide", "decide"]],
  ["transferApproval", "done", ["取消审批", "取消审批", "取消审批", "取消审批"], ["取消审批", "取消审批", "取消审批", "取消审批"]],
  ["customerApplicationApproval", "owner", ["menu", "收回", "", "收回"], ["", "", "", ""]],
  ["disablingApproval", "owner", ["menu", "收回", "menu", "menu"], ["menu", "", "menu", "menu"]],
  ["agreementApproval", "owner", ["menu", "收回", "", "收回"], ["", "", "", ""]],
  ["applicationApproval", "owner", ["submit menu", "收回", "menu", "收回"], ["submit menu", "收回", "menu", "收回"]],
  ["applicationApproval", "submitter", ["submit menu", "收回", "menu", "收回"]],
  ["policyApproval", "owner", ["submit menu", "收回", "", "收回"]],
  ["policyApproval", "submitter", ["submit menu", "收回", "", "收回"]],
  ["summaryApproval", "owner", ["submit menu", "收回", "menu", "收回"]],
  ["summaryApproval", "submitter", ["submit menu", "收回", "menu", "收回"]],
  ["summaryApproval", "done", ["取消审批", "取消审批", "取消审批", "取消审批"]],
  ["refundApproval", "owner", ["menu", "收回", "", "收回"], ["", "", "", ""]],
  ["salesTargetApproval", "owner", ["submit menu", "收回", "", "收回"], ["", "", "", ""]],
  ["paybackTargetApproval", "submitter", ["submit menu", "收回", "", "收回"]],
  ["paybackTargetApproval", "done", ["取消审批", "取消审批", "取消审批", "取消审批"]],
];

test("every bill offers the actions for its state and mode", () => {
  for (const [kind, mode, states, stranger] of OFFERED) {
    for (const [state, expected] of states.entries()) {
      const name = `${kind} ${mode} ${state}`;
      assert.equal(offered(kind, mode, state), expected, name);
      assert.equal(offered(kind, mode, String(state)), expected, `${name} as text`);
      if (stranger) assert.equal(offered(kind, mode, state, true), stranger[state], `${name}, a stranger`);
    }
  }
});

test("the mode is read from the address", () => {
  const modes = [
    pageMode({}),
    pageMode({ orderTaskType: "CHECK", orderDealType: "on" }),
    pageMode({ orderTaskType: "CHECK", orderDealType: "off" }),
    pageMode({ orderTaskType: "CHECK" }),
    pageMode({ orderTaskType: "SEND", orderDealType: "on" }),
  ];
  assert.deepEqual(modes, ["owner", "pending", "done", "done", "submitter"]);
});

const bill = { process: "key", id: "B1" };
const NAMED = { processDefinitionkey: "key", bussinessNo: "B1" };
const task = { taskId: "T1" };
const noted = { comment: "收回" };
const activity = { ...NAMED, ...task, ...noted, id: "R1" };
const instance = { ...NAMED, processInstanceId: "T1" };

// biome-ignore format: one bill and mode a line
const TAKEN_BACK: [kinds: Kind[], mode: string, endpoint: EndpointKey, body: object][] = [
  [["customerApplicationApproval", "transferApproval", "applicationApproval", "refundApproval", "salesTargetApproval", "paybackTargetApproval"], "done off", "HTTP_APPROVE_PROCESSCALLBACK", NAMED],
  [["disablingApproval", "agreementApproval"], "done off", "HTTP_APPROVE_TASKCALLBACK", { ...NAMED, ...task }],
  [["disablingApproval"], "submitter on", "HTTP_APPROVE_PROCESSCALLBACK", NAMED],
  [["agreementApproval"], "submitter on", "HTTP_APPROVE_PROCESSCALLBACK", { ...NAMED, ...task }],
  [["earlyTerminationApproval"], "submitter on", "HTTP_APPROVE_MANAGER_processCALLBACK", { ...NAMED, ...task }],
  [["policyApproval", "summaryApproval"], "done off", "HTTP_APPROVE_TASKCALLBACK", activity],
  [["policyApproval", "summaryApproval"], "submitter off", "HTTP_APPROVE_TASKCALLBACK", activity],
  [["policyApproval"], "submitter on", "HTTP_APPROVE_PROCESSCALLBACK", { ...instance, ...noted }],
  [["summaryApproval"], "submitter on", "HTTP_APPROVE_PROCESSCALLBACK", instance],
  [["policyApproval", "summaryApproval"], "owner", "HTTP_APPROVE_PROCESSCALLBACK", NAMED],
];

test("every kind of bill is withdrawn by its own call", async () => {
  for (const [kinds, way, endpoint, body] of TAKEN_BACK) {
    const [mode, dealType] = way.split(" ") as ["done", "on"];
    for (const kind of kinds) {
      await settings[kind].takeBack({ bill, mode, dealType, taskId: "T1", recordId: "R1" });
      const { path, body: sent } = fakeService.last();
      assert.deepEqual([path, JSON.parse(sent)], [`/${router[endpoint]}`, body], `${kind} ${way}`);
    }
  }
});
