/** Which actions a bill's page offers, by how it was opened and by the bill's state. */

import type { ApproverMode } from "#blocks/approval/inbox";
import { constant } from "#core/constant";

/**
 * "owner" came from the user's own lists. From the inbox come "pending", a task to decide, "done", one that the
 * user has decided, and "submitter", a bill that the user has submitted.
 */
export type PageMode = "owner" | "submitter" | "pending" | "done";

/** An address without a task type was not opened from the inbox, nor from a message about a task. */
export function pageMode({ orderTaskType, orderDealType }: Partial<ApproverMode>): PageMode {
  if (!orderTaskType) return "owner";
  if (orderTaskType !== "CHECK") return "submitter";
  return orderDealType === "on" ? "pending" : "done";
}

export interface ControlSettings {
  /** A free bill can be submitted from its page; others only by their form. */
  submits?: true;
  /** Its submitter can also submit a free bill that he has opened from the inbox. */
  submitsFromInbox?: true;
  /** What a user who didn't submit the bill may do in owner mode. */
  strangerMay: "everything" | "notWithdraw" | "nothing";
  /** Every state but "in approval" counts as free. */
  freeOnceDecided?: true;
  /** An approved bill keeps its menu. */
  menuOnceApproved?: true;
}

export interface Controls {
  /** Agree and reject. */
  decide: boolean;
  submit: boolean;
  /** The withdraw button's text; empty if there is no such button. */
  withdraw: "" | "收回" | "取消审批";
  /** Edit, delete and the like. */
  menu: boolean;
}

const { FREE, APPROVING, PASS } = constant.APPROVESTATUS;

/** Bills carry their state as a number or as its text. */
export type BillState = string | number | null | undefined;

export function isFree(state: BillState, { freeOnceDecided }: ControlSettings): boolean {
  return freeOnceDecided ? Number(state) !== APPROVING : String(state) === String(FREE);
}

export function controls(
  mode: PageMode,
  state: BillState,
  settings: ControlSettings,
  isStranger = false,
): Controls {
  const { strangerMay, menuOnceApproved = false } = settings;
  const none: Controls = { decide: false, submit: false, withdraw: "", menu: false };
  if (mode === "pending") return { ...none, decide: true };
  if (mode === "done") return { ...none, withdraw: "取消审批" };

  const isOwner = mode === "owner";
  const mayAct = !isOwner || !isStranger || strangerMay !== "nothing";
  if (!mayAct) return none;
  if (isFree(state, settings))
    return { ...none, submit: Boolean(isOwner ? settings.submits : settings.submitsFromInbox), menu: true };
  if (Number(state) === PASS) return { ...none, menu: menuOnceApproved };
  const mayWithdraw = !(isOwner && isStranger && strangerMay === "notWithdraw");
  return { ...none, withdraw: mayWithdraw ? "收回" : "" };
}
