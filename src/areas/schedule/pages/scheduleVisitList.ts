/** The user's own visits to terminals and dealers, and their execution orders. */
import type { ActivityBill } from "#areas/schedule/bill";
import { dealerVisitFilter, ownFilters } from "#areas/schedule/recordFilters";
import { type RecordList, RecordListPage } from "#areas/schedule/recordListPage";
import { ownRecords } from "#areas/schedule/records";
import type { Side, VisitRecord } from "#areas/visits/visit";
import type { FilterDefinition } from "#blocks/filter/filter";

export default class ScheduleVisitListPage extends RecordListPage {
  static override pageName = "ScheduleVisitList";

  protected readonly lists: RecordList[] = [
    this.visits("terminal", "终端拜访", ownFilters.terminal),
    this.visits("dealer", "客户拜访", dealerVisitFilter),
    {
      title: "执行列表",
      filter: ownFilters.activity,
      sortedBy: "创建时间",
      load: (conditions, order) => ownRecords.order({ sort: `creationTime,${order}`, ...conditions }),
      row: (bill: ActivityBill) => this.billRow(bill, () => this.openBill("order", bill)),
    },
  ];

  private visits(side: Side, title: string, filter: FilterDefinition): RecordList {
    return {
      title,
      filter,
      sortedBy: "拜访日期",
      load: (conditions, order) => ownRecords[side]({ sort: `visitDate,${order}`, ...conditions }),
      row: (visit: VisitRecord) => this.visitRow(visit, () => this.openVisit(side, visit)),
    };
  }

  /** On this page a confirmed filter also reverses the order. */
  protected override afterConfirmFilter(): void {
    this.reverse();
  }
}
