/** What the three payback reports share. */
import { PAYBACK_UNIT } from "#areas/targets/figures";
import { toPaybackEntry, toPaybackReport } from "#areas/targets/report/drills";
import { marketLines, ownHolders, salesmen, subMarkets } from "#areas/targets/report/paybackSums";
import { NOT_ASYNC, type Report, type ReportList, ReportPage } from "#areas/targets/report/reportPage";

export const PAYBACK_REPORT = { title: "回款目标", unit: PAYBACK_UNIT, periodParams: NOT_ASYNC };

export abstract class PaybackReportPage<Q extends object = object> extends ReportPage<
  Q & { BranchClickType?: string }
> {
  protected override tab = this.query.BranchClickType === "salesman" ? 1 : 0;

  protected ownCustomers(): ReportList {
    return this.list("客户与空白市场", ownHolders, toPaybackEntry(this));
  }

  /** A branch with its markets and its salesmen. */
  protected branchReport(): Report {
    return {
      ...PAYBACK_REPORT,
      products: this.part((period) => marketLines(this.marketId, period)),
      lists: [
        this.list("市场", (period) => subMarkets(this.marketId, period), toPaybackReport(this)),
        this.list("业务员", (period) => salesmen(this.marketId, period), toPaybackReport(this)),
      ],
    };
  }
}
