/** The filters of the patrol's lists. */
import { EXECUTION_STATES } from "#areas/patrols/signUp";
import { chips, fixedChips, formatChecklist } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import type { FilterDefinition } from "#blocks/filter/filter";
import type { Panel } from "#blocks/filter/panel";
import { refer, several } from "#blocks/filter/refer";
import { contentOf, getRows } from "#blocks/list/source";
import { terminalGrades, terminalTypes } from "#core/baseData";
import type { Endpoint } from "#core/service";
import { currentOrganization } from "#core/user";

const chipsOf = async (endpoint: Endpoint, query: object) =>
  formatChecklist(await getRows(endpoint, { page: 0, ...query }));

const activityTypes = (more = {}) =>
  chipsOf("HTTP_VH_ACTIVITY_GETTYPE", {
    size: 999,
    search_EQ_organization: currentOrganization().organizationId,
    ...more,
  });

const TYPE = "search_IN_terminalBases.seniorTerminalType.id";
const GRADE = "search_IN_newLevelid";

function showChoicesOf(channelId: string, panel: Panel): void {
  const channel = { search_EQ_canalType$id: channelId };
  panel.chips(TYPE).replace(async () => formatChecklist(contentOf(await terminalTypes(channel))));
  panel.chips(GRADE).replace(async () => formatChecklist(contentOf(await terminalGrades(channel))));
}

export const dailyFilter: FilterDefinition = {
  items: [
    chips({
      key: "search_IN_canalType.id",
      label: "渠道类型",
      choose: "one",
      chips: () => chipsOf("HTTP_POS_CHANNEL_TYPE", { size: 60 }),
      onChoose: ({ value }, panel) => showChoicesOf(value, panel),
    }),
    chips({ key: TYPE, label: "终端类型", chips: [], hidden: true }),
    chips({ key: GRADE, label: "终端等级", chips: [], hidden: true }),
    refer({
      ...several,
      key: "search_IN_terminalMarkets.cityMarket.id",
      label: "区域",
      referType: "TERareas",
    }),
  ],
  reopens: "blank",
  onOpen(panel) {
    panel.chips(TYPE).hide();
    panel.chips(GRADE).hide();
  },
};

export const activityFilter = (): FilterDefinition => ({
  items: [
    chips({ key: "search_IN_applyType.id", label: "活动类型", chips: () => activityTypes() }),
    chips({
      key: "search_EQ_applyBillStatusCode",
      label: "状态",
      choose: "one",
      chips: fixedChips({ 已审核: "02", 已关闭: "03" }),
    }),
    range({ startKey: "search_EQ_startDate", endKey: "endDate", label: "拜访日期" }),
    refer({
      ...several,
      key: "search_EQ_saleMarketId",
      label: "区域",
      referType: "area",
      referParam: {
        "search_EQ_organization.id": currentOrganization().organizationId,
        search_EQ_organizationType: "4",
      },
    }),
    refer({
      ...several,
      key: "search_EQ_masterCustomerId",
      label: "客户",
      referType: "refActivityCustomer",
      pageable: false,
    }),
  ],
  reopens: "blank",
});

export const signUpFilter: FilterDefinition = {
  items: [
    chips({
      key: "search_IN_actTypeId",
      label: "活动类型",
      chips: () => activityTypes({ search_EQ_applySeniorType: "" }),
    }),
    chips({
      key: "search_EQ_applyBillStatus",
      label: "方案状态",
      choose: "one",
      chips: fixedChips({ 未结案: "01", 已结案: "02", 已关闭: "03" }),
    }),
    chips({ key: "search_EQ_billStatus", label: "执行状态", choose: "one", chips: EXECUTION_STATES }),
    range({
      startKey: "search_GTE_marrkDate_date",
      endKey: "search_LTE_marrkDate_date",
      label: "报名的执行时间",
      format: "timesAtMost",
    }),
    refer({ ...several, key: "search_EQ_terminalId", label: "终端", referType: "terminal" }),
    refer({ ...several, key: "search_EQ_marketId", label: "区域", referType: "TERareas" }),
    refer({
      ...several,
      key: "search_IN_customerId",
      label: "客户",
      referType: "customer_search",
      pageable: false,
    }),
    refer({ multi: true, key: "search_IN_applyBaseId", label: "活动方案", referType: "activityScheme" }),
  ],
  reopens: "blank",
};

export const enrolmentFilter: FilterDefinition = {
  items: [
    // These three are shown until the company's types have loaded.
    chips({
      key: "seniorTerminalTypeId",
      label: "终端类型",
      chips: fixedChips({ 烟酒: "01", 餐饮: "02", 商超: "03" }),
    }),
    chips({ key: "isEnable", label: "启用状态", choose: "one", chips: fixedChips({ 停用: "0", 启用: "1" }) }),
  ],
  reopens: "blank",
};
