/** The filters of the lists of activities and sign-ups. */
import { STATES } from "#areas/execution/views";
import { chips, fixedChips, formatChecklist } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import type { Filter, FilterDefinition } from "#blocks/filter/filter";
import { refer, several } from "#blocks/filter/refer";
import { contentOf } from "#blocks/list/source";
import { terminalTypes } from "#core/baseData";
import type { Maybe } from "#core/nullable";

export const ACTIVITY_TYPE = "search_IN_applyType.id";
export const TERMINAL_TYPE = "search_IN_terminalType";

const days = (field: string, label: string) =>
  range({ startKey: `search_GTE_${field}_date`, endKey: `search_LT_${field}_date`, label });

const status = chips({ key: "search_EQ_applyBillStatus", label: "状态", choose: "one", chips: STATES });
const area = refer({ ...several, key: "search_EQ_saleMarket", label: "区域", referType: "TERareas" });
const customer = refer({
  ...several,
  key: "search_IN_masterCustomer",
  label: "客户",
  referType: "customer_search",
});

export const activityFilter: FilterDefinition = {
  items: [
    chips({ key: ACTIVITY_TYPE, label: "活动类型", chips: [] }),
    status,
    days("beginDate", "开始日期"),
    days("endDate", "结束日期"),
    area,
    customer,
  ],
  reopens: "blank",
  empty: "omit",
};

type Chips = Record<string, string>;

/** By the code of the activity type. The business types are shown until the terminal types have loaded. */
const CHOICES: Partial<Record<string, [business: Chips, channels: Chips]>> = {
  "10": [{ 宴席: "0", 小型宴会: "1" }, { 团购: "0" }],
  "20": [
    { 餐饮: "01", 烟酒: "02", 商超: "03" },
    { 陈列: "0", 铺市: "1", 形象: "2", 免品: "3" },
  ],
  "30": [{ Moravin盛宴: "0", 鉴赏会: "1", 订货会: "1" }, { 全部: "0" }],
};

export function inspectionFilter(typeCode: Maybe<string>): FilterDefinition {
  const [business, channels] = CHOICES[typeCode ?? ""] ?? [{}, {}];
  return {
    items: [
      chips({ key: TERMINAL_TYPE, label: "活动类型", chips: fixedChips(business) }),
      chips({ key: "search_EQ_channelType", label: "渠道类型", choose: "one", chips: fixedChips(channels) }),
      status,
      days("beginDate", "拜访日期"),
      area,
      customer,
      refer({ ...several, key: "search_IN_applyStaff", label: "制单人", referType: "person" }),
    ],
    reopens: "blank",
    empty: "omit",
  };
}

export const signUpFilter: FilterDefinition = {
  // These three are shown until the activity's types have loaded.
  items: [
    chips({
      key: TERMINAL_TYPE,
      label: "终端类型",
      chips: fixedChips({ 烟酒: "01", 餐饮: "02", 商超: "03" }),
    }),
  ],
  reopens: "blank",
};

/** Offers the terminal types, all or an activity's, under `key`. After a failure the fixed choices stay. */
export async function offerTerminalTypes(
  filter: Filter,
  key: string,
  activityId?: Maybe<string>,
): Promise<void> {
  const types = await terminalTypes({ applyBaseId: activityId ?? undefined }).catch(() => undefined);
  if (types) filter.setDataSource(key, formatChecklist(contentOf(types)));
}
