/** The compact analysis tab keeps the entries, and shows sales, payback, two trends, customers and activities. */
import { activityTypes, getActivityStat } from "#areas/analysis/activityStat";
import { THEME, type Trend, trendChart } from "#areas/analysis/charts";
import { completionBars } from "#areas/analysis/completionBars";
import { COUNT_NAMES, type CustomerAnalysisBlock, listOwnCustomerStats } from "#areas/analysis/customerStat";
import AnalysisTab from "#areas/analysis/pages/adjustsearchfx";
import { listOwnPayback, type PaybackAnalysisRow } from "#areas/analysis/payback";
import { listProductGroups } from "#areas/analysis/rankingPage";
import { type Figure, inPercent } from "#areas/analysis/replies";
import { getSalesReport, type SalesGroup } from "#areas/analysis/salesReport";
import { card, figures } from "#areas/analysis/views";
import { chart } from "#blocks/chart/chart";
import { rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import { toFixed } from "#core/numbers";
import { get } from "#core/service";
import { currentRole } from "#core/user";
import type { Part } from "#screen/views";

/** The completion of the first product group, and the bars of all: the service answers only the group it is asked for. */
async function getSales(): Promise<{ groupName: string; first: SalesGroup; all: SalesGroup }> {
  const [group] = await listProductGroups();
  const isSalesManager = currentRole().roleCode === constant.ROLECODE.SALES_MANAGER;
  const endpoint = isSalesManager
    ? "HTTP_SALESTARGETS_SALEFINISHRATE_MANAGER"
    : "HTTP_SALESTARGETS_SALEFINISHRATE";
  const ask = async (prodGroupId = "") =>
    (await getSalesReport(endpoint, { prodGroupId, productBrandId: "" })).groups[0] ?? {};
  const [first, all] = await Promise.all([ask(group?.id), ask()]);
  return { groupName: group?.name ?? "", first, all };
}

async function getRetailerTrend(): Promise<Trend> {
  const counts = (await get<Record<string, Figure>>("HTTP_ANALYSIS_RETAILER_TREND")) ?? {};
  return { title: "新增零售商趋势", unit: "个", labels: Object.keys(counts), values: Object.values(counts) };
}

async function getVisitTrend(): Promise<Trend> {
  const days = rowsOf(await get<{ date: string; count: Figure }[]>("HTTP_ANALYSIS_VISIT_TREND"));
  const points = { labels: days.map(({ date }) => date), values: days.map(({ count }) => count) };
  return { title: "拜访趋势(30天)", unit: "天", zoom: ["slider", "inside"], ...points };
}

function salesView({ groupName, first, all }: Awaited<ReturnType<typeof getSales>>): Part {
  const rows = rowsOf(all.list).map((entry) => ({
    name: entry.productGroupName,
    ratios: [entry.currentMonthRapio, entry.endMonthRapio, entry.totalMonthRapio],
    targets: [entry.currentMonthTarget, entry.endMonthTarget, entry.totalTarget],
  }));
  const value = `${toFixed(inPercent(first.currentMonthRapio) ?? 0, 2)}%`;
  return [figures([{ name: `${groupName}本月完成率`, value }]), completionBars(rows, "目标值(吨)")];
}

function paybackView([own]: PaybackAnalysisRow[]): Part {
  const rows = rowsOf(own?.listGroup).map((line) => ({
    name: line.prodLineName,
    ratios: [line.monthCompletion, line.dayCompletion, line.yearCompletion],
    targets: [line.monthRangeValue, line.dayRangeValue, line.yearRangeValue],
  }));
  return completionBars(rows, "目标值(万)");
}

function customersView([own]: CustomerAnalysisBlock[]): Part {
  const values = { ...own?.baseMap, ...own?.addCustMap };
  const counts = ["addNum", "addRate", "addPotentialNum", "saleNum", "returnNum", "lostNum"] as const;
  return figures(own && counts.map((count) => ({ name: COUNT_NAMES[count], value: values[count] })));
}

const trendView = (trend: Trend): Part => chart(trendChart(trend), { theme: THEME, height: 250 });

export default class CompactAnalysisTab extends AnalysisTab {
  private readonly sales = this.block(getSales);
  private readonly payback = this.block(listOwnPayback);
  private readonly retailers = this.block(getRetailerTrend);
  private readonly visits = this.block(getVisitTrend);
  private readonly customers = this.block(() => listOwnCustomerStats("currMonth"));
  private readonly activityStat = this.block(() => getActivityStat("month"));

  protected override blocks(): Part {
    return [
      card("销售完成", this.sales.view(salesView)),
      card("回款完成", this.payback.view(paybackView)),
      card("", this.retailers.view(trendView)),
      card("", this.visits.view(trendView)),
      card("本月客户", this.customers.view(customersView)),
      card("本月活动", this.activityStat.view(activityTypes)),
    ];
  }
}
