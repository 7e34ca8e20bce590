/** The filter panels of the record lists. Their keys are the services' own parameters. */
import { chips, fixedChips, formatChecklist } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import type { FilterOption } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { type ReferSettings, refer } from "#blocks/filter/refer";
import { contentOf, getRows } from "#blocks/list/source";
import { terminalTypes } from "#core/baseData";

export const panel = (...items: FilterOption[]): FilterDefinition => ({ items, reopens: "blank" });

export const several = (
  key: string,
  label: string,
  referType: ReferSettings["referType"],
  settings: Partial<ReferSettings> = {},
) => refer({ key, label, referType, multi: true, searchable: true, ...settings });

export const oneOf = (key: string, label: string, values: Record<string, string>) =>
  chips({ key, label, choose: "one", chips: fixedChips(values) });

export const channelType = (key: string) =>
  chips({
    key,
    label: "客户类型",
    chips: async () => {
      const enabled = { page: 0, size: 999, search_EQ_isEnable: 1 };
      return formatChecklist(await getRows("HTTP_CUSTOMERS_REFER_BASETYPE", enabled));
    },
  });

const terminalType = (key: string) =>
  chips({ key, label: "终端类型", chips: async () => formatChecklist(contentOf(await terminalTypes())) });

const days = (field: string, label: string, end: "LT" | "LTE") =>
  range({
    label,
    startKey: `search_GTE_${field}_date`,
    endKey: `search_${end}_${field}_date`,
    format: end === "LTE" ? "timesAtMost" : "times",
  });

const visitStatus = (started: string) =>
  oneOf("search_EQ_status", "拜访状态", { 全部: "", 未拜访: "0", [started]: "1", 已作废: "2", 已完成: "3" });

const BILL_STATES = { 全部: "", 未拜访: "01", 已完成: "02", 已作废: "03", 暂存: "04" };
const billStatus = (label: string, states: Record<string, string> = BILL_STATES) =>
  oneOf("search_EQ_billStatus", label, states);

const scheme = (label: string) =>
  several("search_IN_applyBase.id", label, "activityScheme", { searchable: false });
const visitTerminal = several("search_IN_terminal", "终端", "terminal");
const visitTerminalType = terminalType("search_IN_seniorTerminalType");
const billTerminal = several("search_IN_terminalStore", "终端", "terminal");
const billTerminalType = terminalType("search_IN_terminalType");
const post = several("search_EQ_postInfo", "岗位", "postInfo");
const staffKind = oneOf("search_EQ_isdistributor", "人员属性", { 正编: "0", 经销商: "1" });

export const dealerVisitFilter = panel(
  several("search_EQ_distributor", "客户", "customer"),
  channelType("search_IN_channelType"),
  days("visitDate", "拜访日期", "LTE"),
  visitStatus("未完成"),
);

export const ownFilters = {
  terminal: panel(
    visitTerminal,
    visitTerminalType,
    days("visitDate", "拜访日期", "LTE"),
    visitStatus("进行中"),
  ),
  activity: panel(
    billTerminal,
    scheme("活动方案"),
    billTerminalType,
    days("marrkDate", "执行单生成日期", "LTE"),
    billStatus("执行状态"),
  ),
};

export const patrolFilters = {
  daily: panel(billTerminal, billTerminalType, days("marrkDate", "巡查日期", "LT"), billStatus("巡查状态")),
  activity: panel(days("marrkDate", "巡查单生成日期", "LT"), billStatus("巡查状态")),
};

export const subordinateFilters = {
  terminal: panel(
    several("search_IN_person", "人员（拜访列表）", "TERperson"),
    visitTerminal,
    post,
    visitTerminalType,
    days("visitDate", "拜访日期", "LT"),
    visitStatus("进行中"),
    staffKind,
  ),
  activity: panel(
    several("search_IN_inspectMarrk", "人员（执行列表）", "person"),
    billTerminal,
    scheme("选择活动方案"),
    post,
    days("marrkDate", "执行日期", "LT"),
    billTerminalType,
    billStatus("执行状态", { 全部: "", 暂存: "04", 未执行: "01", 已作废: "03", 已完成: "02" }),
    staffKind,
  ),
};
