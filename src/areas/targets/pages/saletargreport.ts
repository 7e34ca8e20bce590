/** The sales targets of one market or one salesman, down to the customers. */
import { SALES_UNIT } from "#areas/targets/figures";
import { toSalesEntry } from "#areas/targets/report/drills";
import { NOT_ASYNC, type Report, ReportPage } from "#areas/targets/report/reportPage";
import {
  marketGroups,
  marketHolders,
  reportTargets,
  salesmanGroups,
  salesmanHolders,
} from "#areas/targets/report/salesSums";
import { toast } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { bottomBar } from "#screen/views";

export default class SaleTargReportController extends ReportPage<{ type?: string; personId?: string }> {
  static override pageName = "SaleTargReport";

  private readonly salesman = this.query.type === "salesman" && {
    personId: this.query.personId,
    marketId: this.query.pid,
  };

  protected readonly report: Report = {
    title: "销量目标",
    unit: SALES_UNIT,
    periodParams: NOT_ASYNC,
    products: this.part((period) =>
      this.salesman ? salesmanGroups(this.salesman, period) : marketGroups(this.marketId, period),
    ),
    lists: [
      this.list(
        "客户与空白市场",
        (period) =>
          this.salesman ? salesmanHolders(this.salesman, period) : marketHolders(this.marketId, period),
        toSalesEntry(this),
      ),
    ],
    bar: () =>
      bottomBar([{ text: "上报", hidden: this.query.type === "markets", onClick: () => this.sendReport() }]),
  };

  private sendReport(): Promise<void> {
    return this.write(async () => {
      await reportTargets(this.period.range.id);
      void toast("上报成功", "success");
    });
  }

  override backRule(): BackRule {
    return this.backWithPeriod();
  }
}
