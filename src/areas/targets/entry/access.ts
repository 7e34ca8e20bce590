/** Who may change entered targets, and when. Submitted targets change only through adjustment bills. */
import { type HolderKind, isReleased, isSubmitted, type TargetPublishStatus } from "#areas/targets/release";

export interface Situation {
  kind: HolderKind;
  /** Only the first line tells whether the lines were ever saved. */
  lines: "none" | "unsaved" | "saved";
  /** Undefined while it is loading or has failed. */
  status?: TargetPublishStatus;
  isRegionManager: boolean;
  /** The user has asked to edit. */
  wantsEdit: boolean;
}

export interface Access {
  /** "detail" is read-only with an edit button, "locked" has none. */
  mode: "locked" | "detail" | "edit";
  /** Explains the mode. */
  tip?: string;
}

const LOCKED: Access = { mode: "locked" };

export function salesAccess({ lines, status, isRegionManager, wantsEdit }: Situation): Access {
  if (!status || isRegionManager || lines === "none") return LOCKED;
  if (isSubmitted(status) && lines === "unsaved")
    return { mode: "edit", tip: "大区已上报，请在当前页编辑协议目标，考核目标请走调整单" };
  if (isSubmitted(status) || isReleased(status)) return LOCKED;
  return { mode: wantsEdit || lines === "unsaved" ? "edit" : "detail" };
}

export function paybackAccess({ kind, lines, status, isRegionManager, wantsEdit }: Situation): Access {
  if (!status) return LOCKED;
  if (isSubmitted(status))
    return kind === "customer" && lines === "unsaved" && !isRegionManager
      ? { mode: "edit", tip: "大区已上报，直接点击保存后，至调整单修改" }
      : { mode: "locked", tip: "大区已上报，如需修改请至调整单修改" };
  if (isRegionManager || isReleased(status)) return LOCKED;
  return { mode: wantsEdit || lines === "unsaved" ? "edit" : "detail" };
}
