/** The sales targets of one branch, with its markets and its salesmen. */
import { SALES_UNIT } from "#areas/targets/figures";
import { salesRelease } from "#areas/targets/release";
import { drillQuery } from "#areas/targets/report/drills";
import { releaseControls } from "#areas/targets/report/releaseControls";
import { type Report, ReportPage } from "#areas/targets/report/reportPage";
import { marketGroupsWithIssued, salesmen, subMarkets } from "#areas/targets/report/salesSums";
import type { RowSum } from "#areas/targets/report/sums";
import { openPage } from "#screen/stack";

export default class SaleTargReportMarketController extends ReportPage<{ clickType?: string }> {
  static override pageName = "SaleTargReportMarket";

  protected override tab = this.query.clickType === "clickSalesman" ? 1 : 0;
  private readonly releasing = releaseControls(this, salesRelease);

  private readonly drill = (row: RowSum) => ({
    onClick: () =>
      openPage("pages/saletargreport", { ...drillQuery(this, row), type: row.kind, personId: row.personId }),
  });

  protected readonly report: Report = {
    title: "销量目标",
    unit: SALES_UNIT,
    products: this.part((period) => marketGroupsWithIssued(this.marketId, period)),
    lists: [
      this.list("市场", (period) => subMarkets(this.marketId, period), this.drill),
      this.list("业务员", (period) => salesmen(this.marketId, period), this.drill),
    ],
    status: this.releasing.label,
    bar: this.releasing.failureLine,
  };
}
