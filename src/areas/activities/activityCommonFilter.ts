/**
 * The filter of the activity, customer and reimbursement lists, by the kind of the list:
 *
 *     const filter = await openPanel(activityCommonFilter.activityApplyType, this.filter);
 */

import { chips } from "#blocks/filter/chips";
import { type ChoiceSettings, choice, type Listed } from "#blocks/filter/choice";
import { range } from "#blocks/filter/dates";
import type { Choices, PanelItem } from "#blocks/filter/field";
import type { PanelMode } from "#blocks/filter/openPanel";
import { picked } from "#blocks/filter/picked";
import { area, division } from "#blocks/filter/places";
import { namedRows } from "#core/nullable";
import type { EndpointKey } from "#core/router";
import { get, type Paged } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { unchecked } from "#screen/links";
import { openPage } from "#screen/stack";

type Key = keyof typeof ITEMS;
/** What makes a kind of list differ in the items it shows. */
interface ModeSettings {
  shown: Key[];
  /** Narrows the reference chips. */
  params?: object;
  /** The list begins with the main customer of the activity last looked at. */
  ofActivity?: boolean;
}
type Make = (mode: ModeSettings) => PanelItem;

/* ---------- What there is to choose ---------- */

async function listed(endpoint: EndpointKey, params?: object): Promise<readonly Listed[]> {
  const reply = await get<Paged<Listed> | Listed[]>(endpoint, params);
  return namedRows(Array.isArray(reply) ? reply : reply?.content);
}

const asChips = (records: readonly Listed[]): Choices =>
  records.map(({ id, name }) => ({ name, value: String(id) }));

const named = (texts: Record<string, string>): Choices =>
  Object.entries(texts).map(([name, value]) => ({ name, value }));

const reference =
  (key: string, label: string, endpoint: EndpointKey): Make =>
  ({ params }) =>
    chips({
      key,
      label,
      order: "tapped",
      chips: async () => asChips(await listed(endpoint, { idepth: 1, ...params })),
    });

const status =
  (key: string, label: string, texts: Record<string, string>): Make =>
  () =>
    chips({ key, label, order: "tapped", chips: named(texts) });

const oneOf =
  (settings: Omit<ChoiceSettings<Listed>, "load">, endpoint: EndpointKey, params?: object): Make =>
  () =>
    choice({ ...settings, load: () => listed(endpoint, params) });

function mainCustomer(): Choices | undefined {
  const value = getValueFromLocalStorage("masterCustomerId");
  if (!value || value === "null") return undefined;
  return [{ value, name: getValueFromLocalStorage("masterCustomerName") ?? "" }];
}

const CUSTOMERS = {
  page: 0,
  size: 9999,
  search_type: 1,
  search_EQ_isEnable: 1,
  search_EQ_isFrozen: 0,
};

const ITEMS = {
  agentType: reference("agentType", "客户类型", "HTTP_CUSTOMERS_REFER_BASETYPE"),
  agentBrand: reference("agentBrand", "品牌", "HTTP_CUSTOMERS_REFER_BRAND"),
  agentLine: reference("agentLine", "产品线", "HTTP_CUSTOMERS_REFER_PRODUCTLINE"),
  goodsType: reference("goodsType", "产品分类", "HTTP_SALESTARGETS_EXTSLPRODUCT"),
  applyStatus: status("applyStatus", "审批状态", { 自由: "0", 审批中: "1", 已审批: "2", 全部: "" }),
  settlementStatus: status("settlementStatus", "结案状态", { 全部: "", 未结案: "01", 已结案: "02" }),
  closeStatus: status("closeStatus", "关闭状态", { 全部: "0", 未关闭: "1", 已关闭: "2" }),
  custFeeStatus: status("custFeeStatus", "费用单状态", {
    自由: "01",
    审批中: "02",
    已审批: "03",
    全部: "",
  }),
  agentMarket: () => area({ key: "agentMarket", label: "区域市场", title: "选择区域市场" }),
  district: () => division({ key: "district", label: "行政区域", title: "选择行政区域" }),
  agentSalesman: oneOf(
    { key: "agentSalesman", label: "专管业务员", title: "选择专管业务员" },
    "HTTP_CUSTOMERS_REFER_SALES",
    { idepth: 1 },
  ),
  salesman: oneOf({ key: "salesman", label: "业务员", title: "选择业务员" }, "HTTP_CUSTOMERS_REFER_SALES", {
    idepth: 1,
  }),
  superSalesman: oneOf(
    { key: "superSalesman", label: "上级经销商", title: "选择上级经销商" },
    "HTTP_CUSTOMERS_REFER_TOPAGENT",
    { idepth: 1 },
  ),
  policy: oneOf({ key: "policy", label: "活动政策", title: "选择政策" }, "HTTP_ACT_GETPOLICYBASE"),
  customerName: ({ ofActivity }) =>
    choice({
      key: "customerName",
      label: "客户",
      title: "选择客户",
      load: () => listed("HTTP_CUSTOMERS_GETLIST", CUSTOMERS),
      starts: (given) => (ofActivity ? mainCustomer() : undefined) ?? given,
    }),
  date: () => range({ startKey: "beginDate", endKey: "endDate", label: "日期", starts: [0, 1] }),
  goodTp: () =>
    picked({
      key: "goodTp",
      label: "商品分类",
      pick: (selectedDatas, afterConfirmSelection) =>
        openPage(unchecked("pages/plangoodsinquiry"), { selectedDatas, afterConfirmSelection }),
    }),
} satisfies Record<string, Make>;

/* ---------- What each list shows ---------- */

const MODES = {
  commonClientType: {
    shown: [
      "agentType",
      "agentBrand",
      "agentLine",
      "goodsType",
      "settlementStatus",
      "agentMarket",
      "agentSalesman",
      "superSalesman",
      "policy",
      "customerName",
      "date",
    ],
    params: { search_EQ_ispotential: 0 },
  },
  potentialClientType: {
    shown: [
      "agentType",
      "goodsType",
      "settlementStatus",
      "agentMarket",
      "agentSalesman",
      "salesman",
      "superSalesman",
      "policy",
      "customerName",
      "date",
    ],
    params: { search_EQ_ispotential: 1 },
  },
  applyClientType: {
    shown: [
      "agentType",
      "goodsType",
      "applyStatus",
      "settlementStatus",
      "superSalesman",
      "policy",
      "customerName",
      "date",
    ],
    params: { search_EQ_isapply: 1 },
  },
  activityApplyType: {
    shown: ["applyStatus", "settlementStatus", "policy", "customerName", "date"],
    ofActivity: true,
  },
  activitySumType: {
    shown: ["agentType", "applyStatus", "settlementStatus", "policy", "customerName", "date"],
    ofActivity: true,
  },
  analysisMtlientType: {
    shown: [
      "agentType",
      "agentBrand",
      "agentLine",
      "agentMarket",
      "district",
      "agentSalesman",
      "salesman",
      "superSalesman",
    ],
  },
  activityOrderType: { shown: ["agentBrand", "agentLine", "goodsType"] },
  activitySponsorshType: { shown: ["agentBrand", "agentLine", "goodsType"] },
  activityCustomerReimType: { shown: ["closeStatus", "custFeeStatus", "customerName", "date"] },
  chooseCustomerType: { shown: ["agentType"] },
} satisfies Record<string, ModeSettings>;

/** An item that is not on show still answers for a list that knows of it. */
const tableOf = (mode: ModeSettings): PanelMode =>
  (Object.keys(ITEMS) as Key[]).map((key) => (panel) => {
    const make: Make = ITEMS[key];
    const field = make(mode)(panel);
    field.hidden = key !== "goodTp" && !mode.shown.includes(key);
    return field;
  });

export const activityCommonFilter = Object.fromEntries(
  Object.entries(MODES).map(([name, mode]) => [name, tableOf(mode)]),
) as Record<keyof typeof MODES, PanelMode>;
