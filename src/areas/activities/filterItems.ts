/** The items that `activityCommonFilter` puts its panels together from. */

import { chips, fixedChips, formatChecklist, unmarked } from "#blocks/filter/chips";
import { choice, type Listed } from "#blocks/filter/choice";
import { range } from "#blocks/filter/dates";
import { area, division } from "#blocks/filter/places";
import { contentOf } from "#blocks/list/source";
import { DAY, toDate } from "#core/dates";
import { namedRows } from "#core/nullable";
import type { EndpointKey } from "#core/router";
import { get, type Paged, WHOLE_LIST } from "#core/service";

export async function records(endpoint: EndpointKey, params?: object): Promise<readonly Listed[]> {
  const reply = await get<Paged<Listed> | Listed[]>(endpoint, { ...WHOLE_LIST, ...params });
  return namedRows(contentOf(reply));
}

/* ---------- Chips ---------- */

const CHIPS = { order: "tapped", starts: unmarked } as const;

/** `params` narrow the chips to one kind of customer. */
export const referenceChips = (key: string, label: string, endpoint: EndpointKey) => (params?: object) =>
  chips({
    ...CHIPS,
    key,
    label,
    chips: async () => formatChecklist(await records(endpoint, { idepth: 1, ...params })),
  });

export const agentType = referenceChips("agentType", "客户类型", "HTTP_CUSTOMERS_REFER_BASETYPE");
export const agentBrand = referenceChips("agentBrand", "品牌", "HTTP_CUSTOMERS_REFER_BRAND");
export const agentLine = referenceChips("agentLine", "产品线", "HTTP_CUSTOMERS_REFER_PRODUCTLINE");

const statusChips = (key: string, label: string, values: Record<string, string>) =>
  chips({ ...CHIPS, key, label, chips: fixedChips(values) });

export const applyStatus = statusChips("applyStatus", "审批状态", {
  自由: "0",
  审批中: "1",
  已审批: "2",
  全部: "",
});
export const settlementStatus = statusChips("settlementStatus", "结案状态", {
  全部: "",
  未结案: "01",
  已结案: "02",
});
export const closeStatus = statusChips("closeStatus", "关闭状态", { 全部: "0", 未关闭: "1", 已关闭: "2" });
export const custFeeStatus = statusChips("custFeeStatus", "费用单状态", {
  自由: "01",
  审批中: "02",
  已审批: "03",
  全部: "",
});

/* ---------- Choices made in a layer ---------- */

export const agentMarket = area({ key: "agentMarket", label: "区域市场", title: "选择区域市场" });
export const district = division({ key: "district", label: "行政区域", title: "选择行政区域" });

export const referenceChoice = (key: string, label: string, endpoint: EndpointKey) =>
  choice({ key, label, title: `选择${label}`, load: () => records(endpoint, { idepth: 1 }) });

export const agentSalesman = referenceChoice("agentSalesman", "专管业务员", "HTTP_CUSTOMERS_REFER_SALES");
export const superSalesman = referenceChoice("superSalesman", "上级经销商", "HTTP_CUSTOMERS_REFER_TOPAGENT");
export const policy = choice({
  key: "policy",
  label: "活动政策",
  title: "选择政策",
  load: () => records("HTTP_ACT_GETPOLICYBASE"),
});

const ALL_CUSTOMERS = { page: 0, size: 9999, search_type: 1, search_EQ_isEnable: 1, search_EQ_isFrozen: 0 };
export const customerName = choice({
  key: "customerName",
  label: "客户",
  title: "选择客户",
  load: () => records("HTTP_CUSTOMERS_GETLIST", ALL_CUSTOMERS),
});

/* ---------- Others ---------- */

/**
 * When the day begins, or one so many days later. A record's day is stored as some time of it, so a list asks for whole
 * days, up to the midnight after the last.
 */
export const midnight = (day: unknown, daysLater = 0): number | undefined =>
  day ? toDate(String(day)).getTime() + daysLater * DAY : undefined;

export const date = range({
  startKey: "beginDate",
  endKey: "endDate",
  label: "日期",
  format: "days",
});
