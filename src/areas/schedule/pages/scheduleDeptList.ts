/** What a manager's subordinates have planned and done. */
import type { ActivityBill } from "#areas/schedule/bill";
import { openRecord } from "#areas/schedule/openRecord";
import { dealerVisitFilter, subordinateFilters } from "#areas/schedule/recordFilters";
import { type RecordList, RecordListPage } from "#areas/schedule/recordListPage";
import { subordinateRecords } from "#areas/schedule/records";
import type { VisitRecord } from "#areas/visits/visit";
import { openPage } from "#screen/stack";

export default class ScheduleDeptListPage extends RecordListPage {
  static override pageName = "scheduleDeptDetails";
  protected override readonly showsPerson = true;
  protected override readonly untouched = "未执行";

  protected readonly lists: RecordList[] = [
    {
      title: "终端拜访(下属)",
      filter: subordinateFilters.terminal,
      sortedBy: "拜访日期",
      load: (conditions, order) => subordinateRecords.terminal({ sort: `visitDate,${order}`, ...conditions }),
      row: (visit: VisitRecord) =>
        this.visitRow(visit, () =>
          openPage("pages/scheduleDeptMessageDetail", {
            scheduleId: visit.id ?? "",
            detailsType: "visitList",
          }),
        ),
    },
    {
      title: "客户拜访(下属)",
      filter: dealerVisitFilter,
      load: subordinateRecords.dealer,
      row: (visit: VisitRecord) => this.visitRow(visit, () => this.openVisit("dealer", visit)),
    },
    {
      title: "执行列表(下属)",
      filter: subordinateFilters.activity,
      load: subordinateRecords.order,
      row: (bill: ActivityBill) => this.billRow(bill, () => this.openExecutionBillDetail(bill)),
    },
  ];

  private openExecutionBillDetail(bill: ActivityBill): void {
    void openRecord("order", bill, {
      readOnly: true,
      context: { terminalStoreId: bill.terminalStoreId },
      query: { pagefromurl: this.page.url },
    });
  }
}
