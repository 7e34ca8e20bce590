/** The start page of the payback targets. What it shows follows from the user's role. */
import { paybackRelease } from "#areas/targets/release";
import { drillQuery } from "#areas/targets/report/drills";
import { PAYBACK_REPORT, PaybackReportPage } from "#areas/targets/report/paybackPage";
import { marketLinesWithIssued, ownLines, subMarkets } from "#areas/targets/report/paybackSums";
import { releaseControls } from "#areas/targets/report/releaseControls";
import type { Report } from "#areas/targets/report/reportPage";
import { isBranchManager, isRegionManager, isSalesman } from "#areas/targets/roles";
import { appUser } from "#core/user";
import { openPage } from "#screen/stack";

export default class ReturnTargetController extends PaybackReportPage {
  protected readonly report: Report = this.reportOfRole();

  private reportOfRole(): Report {
    if (isSalesman()) return this.salesmanReport();
    if (isBranchManager()) return this.branchReport();
    return isRegionManager() ? this.regionReport() : { ...PAYBACK_REPORT, lists: [] };
  }

  private salesmanReport(): Report {
    return {
      ...PAYBACK_REPORT,
      heading: appUser().name,
      products: this.part((period) => ownLines(this.marketId, period)),
      lists: [this.ownCustomers()],
    };
  }

  private regionReport(): Report {
    return {
      ...PAYBACK_REPORT,
      compares: true,
      products: this.part((period) => marketLinesWithIssued(this.marketId, period)),
      lists: [
        this.list(
          "市场",
          (period) => subMarkets(this.marketId, period),
          (market) => ({
            onClick: () => openPage("pages/returnRargetReportMarket", drillQuery(this, market)),
          }),
        ),
      ],
      bar: releaseControls(this, paybackRelease).bar,
    };
  }
}
