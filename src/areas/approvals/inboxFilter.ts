/** What narrows the inbox, and the names under which each of its lists knows the conditions. */

import type { ApproverMode } from "#blocks/approval/inbox";
import type { FilterData, FilterOption } from "#blocks/filter/filter";

type TaskType = ApproverMode["orderTaskType"];

/** An approver looks for who sent a bill, its sender for who handled it last. */
const PERSON: Record<TaskType, { label: string; placeholder: string }> = {
  CHECK: { label: "发起人", placeholder: "请输入发起人" },
  SEND: { label: "最后操作人", placeholder: "请输入最后操作人" },
};

const containing = (key: string, label: string, placeholder = `请输入${label}`): FilterOption => ({
  type: "manualInput",
  isLikeSearch: true,
  ...{ key, label, placeholder },
});

export const inboxFilter = (type: TaskType): FilterOption[] => [
  {
    ...{ type: "refer", referType: "BillsType", label: "选择单据类型", key: "EQ_processDefinitionKey" },
    ...{ multi: true, searchable: true, pageable: true },
  },
  containing("LIKE_bussinessBillNo", "单据编号"),
  containing("LIKE_keyInformation", "关键信息"),
  containing("LIKE_applyName", PERSON[type].label, PERSON[type].placeholder),
  { type: "daterange", label: "发起时间", startKey: "GTE_applyTime_date", endKey: "LTE_applyTime_date" },
];

const SUBMISSION_KEYS: Readonly<Record<string, string>> = {
  LIKE_applyName: "LIKE_lastProcessOperName",
  GTE_applyTime_date: "GTE_occurTime_date",
  LTE_applyTime_date: "LTE_occurTime_date",
};

/** The panel's values as conditions of the list that is shown. An emptied item is none. */
export const inboxConditions = (type: TaskType, values: FilterData): FilterData =>
  Object.fromEntries(
    Object.entries(values)
      .filter(([, value]) => value !== "")
      .map(([key, value]) => [(type === "SEND" && SUBMISSION_KEYS[key]) || key, value]),
  );
