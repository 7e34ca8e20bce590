/** A salesman's own sales targets, by product and by customer. */
import { SALES_UNIT } from "#areas/targets/figures";
import { toSalesEntry } from "#areas/targets/report/drills";
import { type Report, ReportPage } from "#areas/targets/report/reportPage";
import { ownGroups, ownHolders } from "#areas/targets/report/salesSums";
import { appUser } from "#core/user";

export default class TargReportController extends ReportPage {
  protected readonly report: Report = {
    title: "销量目标",
    unit: SALES_UNIT,
    heading: appUser().name,
    products: this.part(ownGroups),
    lists: [this.list("客户与空白市场", ownHolders, toSalesEntry(this))],
  };
}
