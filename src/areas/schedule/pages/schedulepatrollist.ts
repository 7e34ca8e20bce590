/** The patrol's own bills: the daily ones, and those of activities. */
import { html } from "lit-html";
import type { ActivityBill } from "#areas/schedule/bill";
import { patrolFilters } from "#areas/schedule/recordFilters";
import { type RecordList, RecordListPage } from "#areas/schedule/recordListPage";
import { ownRecords } from "#areas/schedule/records";
import { navbar, type Part, tabStrip } from "#screen/views";

const DAILY = "uk_inspect_type_daily";

export default class SchedulePatrolListPage extends RecordListPage {
  protected readonly lists: RecordList[] = [
    {
      title: "日常巡查",
      filter: patrolFilters.daily,
      load: (conditions) => ownRecords.patrol({ "search_EQ_sumPotrolType.id": DAILY, ...conditions }),
      row: (bill: ActivityBill) =>
        this.billRow(bill, () => this.openBill("patrol", bill, { inspectType: DAILY })),
    },
    {
      title: "活动巡查",
      filter: patrolFilters.activity,
      load: (conditions) => ownRecords.patrol({ "search_NOTEQ_sumPotrolType.id": DAILY, ...conditions }),
      row: (bill: ActivityBill) =>
        this.billRow(bill, () => this.openBill("patrol", bill, { inspectType: bill.sumPotrolTypeId })),
    },
  ];

  override afterFromPageBack(): void {
    void this.list.reload();
  }

  protected override header(): Part {
    const { entries, chosen, choose } = this.choices;
    const tabs = entries.map(([key, text]) => ({ key, text }));
    return html`${navbar({ title: "巡查列表" })}${tabStrip(tabs, chosen, choose)}`;
  }
}
