/** The compact build shows terminal visits only: the user's own or, for managers, the department's. */

import { html, type TemplateResult } from "lit-html";
import { Day, type DayLists } from "#areas/schedule/day";
import ScheduleVisitIndexPage from "#areas/schedule/pages/scheduleVisitIndex";
import { WeekStrip } from "#areas/schedule/weekStrip";
import { isToday, type Side, type VisitRecord } from "#areas/visits/visit";
import { formatChecklist } from "#blocks/filter/chips";
import type { Choices } from "#blocks/filter/field";
import { format } from "#core/dates";
import type { Nullable } from "#core/nullable";
import { get, post } from "#core/service";
import { department, person } from "#core/user";
import { figure } from "#screen/helpers/amounts";
import { openPage } from "#screen/stack";
import type { BarButton } from "#screen/views";

type Numbers = Nullable<{
  totalNum: number;
  finishedNum: number;
  unFinishedNum: number;
}>;

type DayReply = Nullable<{
  visit: Numbers & { list: VisitRecord[] };
}>;

class PlainWeekStrip extends WeekStrip {
  protected override mark = (): string => "date-list-active";
}

export default class CompactScheduleVisitIndexPage extends ScheduleVisitIndexPage {
  protected override readonly day = new Day(this, [(date) => this.fetchDay(date)]);
  protected override readonly week = new PlainWeekStrip(this.query.selectedDayId, () =>
    this.searchSchedule(),
  );
  private scheduleType: "my" | "dept" = "my";
  /** The numbers that came with each list, so that no other day or mode can show them. */
  private readonly numbers = new WeakMap<readonly VisitRecord[], Numbers>();

  private async fetchDay(date: string): Promise<DayLists> {
    const mine = { personId: person().id, date };
    const reply =
      this.scheduleType === "my"
        ? await post<DayReply>("HTTP_VISIT_MYSCHEDULELIST", mine)
        : await post<DayReply>("HTTP_VISIT_DEPTSCHEDULELIST", {
            ...mine,
            departmentId: department().id,
            ...this.filter.getFilterData(),
          });
    const visit = reply?.visit;
    if (!visit) return { visits: this.day.lists.visits ?? [] };
    const visits = visit.list ?? [];
    this.numbers.set(visits, visit);
    return { visits };
  }

  protected override get showsPerson(): boolean {
    return this.scheduleType === "dept";
  }

  private show(scheduleType: "my" | "dept"): void {
    // If the next list fails to load, the former one must not stand under the other heading.
    if (scheduleType !== this.scheduleType) this.day.lists = {};
    this.scheduleType = scheduleType;
    this.searchSchedule();
  }

  protected override async people(): Promise<Choices> {
    if (this.scheduleType === "my") return [];
    const people = await get<object[]>("HTTP_VISIT_GETDEPTUSERS", {
      departmentId: department().id,
    });
    return formatChecklist(people);
  }

  /** Past and void visits open on the live page, too, as the read view lacks the cards of the compact build. */
  protected override openVisit(_side: Side, { id, customerId }: VisitRecord): void {
    void openPage("pages/scheduleVisitMessage", { scheduleId: id ?? "", customerId, ...this.opener });
  }

  protected override readonly planPage = "pages/scheduleVisitAdd";

  /** Only a department has people to choose from. */
  protected override get filterButton(): BarButton {
    return { ...super.filterButton, id: "J-manager-filter", hidden: this.scheduleType === "my" };
  }

  protected override modes(): TemplateResult {
    const end = this.scheduleType === "dept" ? "-active" : "";
    const mode = (type: "my" | "dept", className: string, text: string) =>
      html`<button type="button" class="${className} ${type === this.scheduleType ? "active" : ""}"
        aria-pressed=${type === this.scheduleType} @click=${() => this.show(type)}>${text}</button>`;
    return html`<div class="day-modes day-modes-two">
      ${mode("my", `b-1 visit-center-w${end}`, "我的日程")}
      ${this.maySeeOthers ? mode("dept", `b-2 visit-center-x${end}`, "部门日程") : ""}
    </div>`;
  }

  protected override summary(): TemplateResult {
    const { visits } = this.day.lists;
    const { totalNum, finishedNum, unFinishedNum } = (visits && this.numbers.get(visits)) ?? {};
    const day = isToday(this.selectedDayId) ? "今日" : format(this.selectedDayId, "yyyy-MM-dd");
    return html`
      <div class="day-summary num">
        <p class="day-total"><span id="J-visit-total-label">${day}拜访：</span><b id="J-visit-total">${figure(totalNum)}</b></p>
        <div class="day-counts"><p class="day-count"><b id="J-visit-unfinished">${figure(unFinishedNum)}</b><span>未完成</span></p>
        <p class="day-count"><b id="J-visit-finished">${figure(finishedNum)}</b><span>已完成</span></p></div>
      </div>`;
  }
}
