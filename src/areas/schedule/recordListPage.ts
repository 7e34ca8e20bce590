/** A page with several lists of visits or bills, one shown at a time. Each list keeps its own filter. */
import { html, type TemplateResult } from "lit-html";
import { type ActivityBill, dayOfBill } from "#areas/schedule/bill";
import { billRow, visitRow } from "#areas/schedule/dayRows";
import { openRecord, type ScheduledRecord } from "#areas/schedule/openRecord";
import { SCHEDULE, type Side, type VisitRecord } from "#areas/visits/visit";
import { type Filter, type FilterDefinition, listFilter } from "#blocks/filter/filter";
import type { TerminalContext } from "#blocks/form/terminalContext";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import type { DateInput } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { currentOrganization } from "#core/user";
import { samePage } from "#screen/address";
import { standdatefmt } from "#screen/helpers/dates";
import { titleMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack, previousPage, refreshPage } from "#screen/stack";
import { content, navbar, type Part, type RowOptions } from "#screen/views";

export interface RecordList {
  title: string;
  filter: FilterDefinition;
  /** The sort control's text; a list without one comes in the service's order. */
  sortedBy?: string;
  load(conditions: object, order: "asc" | "desc"): Listing<ScheduledRecord>;
  row(record: ScheduledRecord): RowOptions;
}

export interface RecordListQuery {
  /** The day that the schedule shows, under either name. */
  selectedDayId?: DateInput;
  plannedTime?: DateInput;
  /** The plan form's address, when it returns here after editing an execution order. */
  activeeidt?: string;
}

export abstract class RecordListPage extends Page<RecordListQuery> {
  protected abstract readonly lists: readonly RecordList[];
  /** For lists of other people's records. */
  protected readonly showsPerson: boolean = false;
  /** What the filters call a bill that nobody has worked on. */
  protected readonly untouched: string = "未拜访";
  private shownIndex = 0;
  private order: "asc" | "desc" = "desc";
  private readonly filters: Filter[] = [];

  protected readonly list = pagedList<ScheduledRecord>(this, {
    load: () => this.shown.load(this.filter.getFilterData(), this.order),
    row: (record) => this.shown.row(record),
    className: "day-rows",
  });

  private get shown(): RecordList {
    return this.lists[this.shownIndex]!;
  }

  private get filter(): Filter {
    this.filters[this.shownIndex] ??= listFilter(this, this.shown.filter, () => this.afterConfirmFilter());
    return this.filters[this.shownIndex]!;
  }

  private get selectedDayId(): DateInput | undefined {
    return this.query.selectedDayId ?? this.query.plannedTime;
  }

  protected afterConfirmFilter(): void {
    void this.list.reloadFromTop();
  }

  protected reverse(): void {
    this.order = this.order === "desc" ? "asc" : "desc";
    void this.list.reloadFromTop();
  }

  private chooseListType(key: string): void {
    this.shownIndex = Number(key);
    void this.list.restart();
  }

  /** The lists as the entries of a menu or a tab strip. */
  protected get choices() {
    return {
      entries: this.lists.map(({ title }, index) => [String(index), title] as const),
      chosen: String(this.shownIndex),
      choose: (key: string) => this.chooseListType(key),
    };
  }

  /* ---------- Rows ---------- */

  protected visitRow(visit: VisitRecord, onClick: () => void): RowOptions {
    return { ...this.dated(visitRow(visit), visit.visitDate, visit.personName), onClick };
  }

  protected billRow(bill: ActivityBill, onClick: () => void): RowOptions {
    return { ...this.dated(billRow(bill, this.untouched), dayOfBill(bill), bill.personName), onClick };
  }

  private dated(row: RowOptions, day: Maybe<DateInput>, personName: Maybe<string>): RowOptions {
    const facts = [this.showsPerson && personName, standdatefmt(day)].filter(Boolean);
    return { ...row, footer: html`${row.footer}<span class="record-day num">${facts.join(" · ")}</span>` };
  }

  protected openVisit(side: Side, visit: VisitRecord): void {
    const query = { fromPageEasyBack: true, plannedTime: visit.visitDate, pagefromurl: this.page.url };
    void openRecord(side, visit, { day: visit.visitDate, query });
  }

  protected openBill(kind: "order" | "patrol", bill: ActivityBill, context?: TerminalContext): void {
    const { terminalStoreId } = bill;
    void openRecord(kind, bill, {
      day: dayOfBill(bill),
      context: { organzationId: currentOrganization().organizationId, terminalStoreId, ...context },
      query: { plannedTime: this.selectedDayId, pagefromurl: this.page.url },
    });
  }

  /* ---------- The view ---------- */

  override backRule(): BackRule {
    return { button: { action: () => this.toSchedule() } };
  }

  private async toSchedule(): Promise<void> {
    const query = { selectedDayId: this.selectedDayId };
    // The schedule may be the page right below. It still shows its day then, and needn't be reloaded.
    const isBelow = samePage(previousPage()?.url, SCHEDULE);
    await (isBelow ? goBack() : goBack({ url: SCHEDULE, force: true, query }));
    if (samePage(this.query.activeeidt, "pages/scheduleVisitAdd")) refreshPage(SCHEDULE, "activities");
  }

  protected header(): Part {
    return navbar({ title: "", center: titleMenu(this.choices) });
  }

  view(): TemplateResult {
    const { sortedBy } = this.shown;
    const sort = sortedBy
      ? { text: sortedBy, isDescending: this.order === "desc", onClick: () => this.reverse() }
      : undefined;
    return html`
      ${this.header()}
      ${listBar({ filter: this.filter, sort, count: this.list.countText("条记录") })}
      ${content(this.list.view())}`;
  }
}
