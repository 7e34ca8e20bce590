/** The compact build lists terminal visits only, and opens each on its live page. */
import { channelType, oneOf, panel, several } from "#areas/schedule/recordFilters";
import { type RecordList, RecordListPage } from "#areas/schedule/recordListPage";
import { filterVisits } from "#areas/schedule/records";
import type { VisitRecord } from "#areas/visits/visit";
import { range } from "#blocks/filter/dates";
import type { BackRule } from "#screen/page";
import { openPage } from "#screen/stack";

const filter = panel(
  several("personIds", "人员", "person"),
  several("customerIds", "客户", "customer", { pageable: false }),
  channelType("channelTypeIds"),
  several("subjectIds", "拜访主题", "visitSubject", { searchable: false, pageable: false }),
  range({ label: "拜访日期", startKey: "startDate", endKey: "endDate" }),
  oneOf("isFinished", "拜访状态", { 全部: "all", 已完成: "1", 未完成: "0" }),
);

const open = ({ id, customerId }: VisitRecord) =>
  openPage("pages/scheduleVisitMessage", { scheduleId: id ?? "", customerId, fromPageEasyBack: true });

export default class CompactScheduleVisitListPage extends RecordListPage {
  static override pageName = "ScheduleVisitList";
  protected override readonly showsPerson = true;

  protected readonly lists: RecordList[] = [
    {
      title: "拜访记录",
      filter,
      sortedBy: "拜访日期",
      load: (conditions, order) => filterVisits({ order, ...conditions }),
      row: (visit: VisitRecord) => this.visitRow(visit, () => open(visit)),
    },
  ];

  override backRule(): BackRule {
    return {};
  }
}
