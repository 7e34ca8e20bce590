/** The region's sales targets beside those issued to it. Here the region manager submits and withdraws them. */
import { SALES_UNIT } from "#areas/targets/figures";
import { salesRelease } from "#areas/targets/release";
import { drillQuery } from "#areas/targets/report/drills";
import { releaseControls } from "#areas/targets/report/releaseControls";
import { type Report, ReportPage } from "#areas/targets/report/reportPage";
import { marketGroupsWithIssued, subMarkets } from "#areas/targets/report/salesSums";
import { userMarketArea } from "#core/user";
import { openPage } from "#screen/stack";

export default class SaleTargReportlargeController extends ReportPage {
  static override pageName = "SaleTargReportlarge";

  /** Publishing always concerns the user's own region, so no other is shown. */
  protected override readonly marketId = userMarketArea().id ?? "";

  protected readonly report: Report = {
    title: "销量目标",
    unit: SALES_UNIT,
    compares: true,
    products: this.part((period) => marketGroupsWithIssued(this.marketId, period)),
    lists: [
      this.list(
        "市场",
        (period) => subMarkets(this.marketId, period),
        (market) => ({
          onClick: () => openPage("pages/saletargreportMarket", drillQuery(this, market)),
        }),
      ),
    ],
    bar: releaseControls(this, salesRelease).bar,
  };
}
