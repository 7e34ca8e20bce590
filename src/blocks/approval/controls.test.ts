import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";

Object.assign(globalThis, { matchMedia: () => ({ matches: true }) });
const { controls, pageMode } = await import("#blocks/approval/controls");
const { approvalSettings } = await import("#blocks/approval/settings");

type Kind = keyof typeof approvalSettings;
type Mode = Parameters<typeof controls>[0];

/** "decide submit 收回 menu", as far as they are offered. */
function offered(kind: Kind, mode: Mode, state: string | number, isStranger = false): string {
  const { decide, submit, withdraw, menu } = controls(mode, state, approvalSettings[kind], isStranger);
  return [decide && "decide", submit && "submit", withdraw, menu && "menu"].filter(Boolean).join(" ");
}

// biome-ignore format: one row a bill and mode; the columns are its states free, in approval, passed, rejected
const OFFERED: [kind: Kind, mode: Mode, states: [string, string, string, string], stranger?: [string, string, string, string]][] = [
  ["customerTransfer", "owner", ["submit menu", "收回", "", "收回"], ["submit menu", "", "", ""]],
  ["customerTransfer", "submitter", ["menu", "收回", "", "收回"], ["menu", "收回", "", "收回"]],
  ["customerTransfer", "pending", ["decide", "decide", "decide", "decide"], ["decide", "decide", "decide", "decide"]],
  ["customerTransfer", "done", ["取消审批", "取消审批", "取消审批", "取消审批"], ["取消审批", "取消审批", "取消审批", "取消审批"]],
  ["customerApplication", "owner", ["menu", "收回", "", "收回"], ["", "", "", ""]],
  ["terminalDisabling", "owner", ["menu", "收回", "menu", "menu"], ["menu", "", "menu", "menu"]],
  ["agreement", "owner", ["menu", "收回", "", "收回"], ["", "", "", ""]],
  ["activityApplication", "owner", ["submit menu", "收回", "menu", ""], ["submit menu", "收回", "menu", ""]],
  ["activityApplication", "submitter", ["menu", "收回", "menu", "收回"]],
  ["activityPolicy", "owner", ["submit menu", "收回", "", "收回"]],
  ["activitySummary", "owner", ["submit menu", "收回", "menu", ""]],
  ["activitySummary", "done", ["收回 menu", "收回 menu", "收回 menu", "收回 menu"]],
  ["refund", "owner", ["menu", "收回", "", "收回"], ["", "", "", ""]],
  ["salesTarget", "owner", ["submit menu", "收回", "", "收回"], ["", "", "", ""]],
  ["paybackTarget", "done", ["收回 menu", "收回 menu", "收回 menu", "收回 menu"]],
];

test("every bill offers the steps of its state and of the way it was opened", () => {
  for (const [kind, mode, states, stranger] of OFFERED) {
    for (const [state, expected] of states.entries()) {
      const name = `${kind} ${mode} ${state}`;
      assert.equal(offered(kind, mode, state), expected, name);
      assert.equal(offered(kind, mode, String(state)), expected, `${name} as text`);
      if (stranger) assert.equal(offered(kind, mode, state, true), stranger[state], `${name}, a stranger`);
    }
  }
});

test("the address tells the mode", () => {
  const modes = [
    pageMode({}),
    pageMode({ orderTaskType: "CHECK", orderDealType: "on" }),
    pageMode({ orderTaskType: "CHECK", orderDealType: "off" }),
    pageMode({ orderTaskType: "CHECK" }),
    pageMode({ orderTaskType: "SEND", orderDealType: "on" }),
  ];
  assert.deepEqual(modes, ["owner", "pending", "done", "done", "submitter"]);
});
