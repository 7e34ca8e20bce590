/** The payback targets of one branch, as the region manager drills into it. */
import { PAYBACK_REPORT, PaybackReportPage } from "#areas/targets/report/paybackPage";
import type { Report } from "#areas/targets/report/reportPage";
import { isSalesman } from "#areas/targets/roles";

export default class ReturnTargetReportMarketController extends PaybackReportPage {
  protected readonly report: Report = isSalesman()
    ? { ...PAYBACK_REPORT, lists: [this.ownCustomers()] }
    : this.branchReport();
}
