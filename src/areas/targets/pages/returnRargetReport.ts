/** The payback targets of one market or one salesman, down to the customers. */
import { toPaybackEntry } from "#areas/targets/report/drills";
import { PAYBACK_REPORT, PaybackReportPage } from "#areas/targets/report/paybackPage";
import {
  marketHolders,
  marketLines,
  salesmanHolders,
  salesmanLines,
} from "#areas/targets/report/paybackSums";
import type { Report } from "#areas/targets/report/reportPage";
import { isSalesman } from "#areas/targets/roles";
import type { BackRule } from "#screen/page";

export default class ReturnTargetReportController extends PaybackReportPage<{
  targetType?: string;
  personId?: string;
}> {
  protected readonly report: Report = isSalesman()
    ? { ...PAYBACK_REPORT, lists: [this.ownCustomers()] }
    : this.managerReport();

  private managerReport(): Report {
    const { targetType, personId, pid } = this.query;
    const salesman = targetType === "salesman" && { personId, marketId: pid };
    return {
      ...PAYBACK_REPORT,
      products: this.part((period) =>
        salesman ? salesmanLines(salesman, period) : marketLines(this.marketId, period),
      ),
      lists: [
        this.list(
          "客户与空白市场",
          (period) => (salesman ? salesmanHolders(salesman, period) : marketHolders(this.marketId, period)),
          toPaybackEntry(this),
        ),
      ],
    };
  }

  override backRule(): BackRule {
    return this.backWithPeriod();
  }
}
