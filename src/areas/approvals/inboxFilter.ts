/** The filter of the inbox. The list of submissions knows some conditions by other names. */
import type { ApproverMode } from "#blocks/approval/inbox";
import { range } from "#blocks/filter/dates";
import { text } from "#blocks/filter/entries";
import type { FilterDefinition } from "#blocks/filter/filter";
import { refer } from "#blocks/filter/refer";

/** An approver looks for who sent a bill and when, its sender for who handled it last. */
const BY_TASK_TYPE = {
  CHECK: { person: "LIKE_applyName", label: "发起人", time: "applyTime" },
  SEND: { person: "LIKE_lastProcessOperName", label: "最后操作人", time: "occurTime" },
};

const containing = (key: string, label: string) =>
  text({ key, label, placeholder: `请输入${label}`, isLikeSearch: true });

export function inboxFilter(type: ApproverMode["orderTaskType"]): FilterDefinition {
  const { person, label, time } = BY_TASK_TYPE[type];
  return {
    items: [
      refer({
        key: "EQ_processDefinitionKey",
        label: "选择单据类型",
        referType: "BillsType",
        multi: true,
        searchable: true,
      }),
      containing("LIKE_bussinessBillNo", "单据编号"),
      containing("LIKE_keyInformation", "关键信息"),
      containing(person, label),
      range({ startKey: `GTE_${time}_date`, endKey: `LTE_${time}_date`, label: "发起时间" }),
    ],
    reopens: "blank",
    empty: "omit",
  };
}
