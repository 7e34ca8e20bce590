/** The compact build shows terminal visits alone, the user's own or, to who leads others, those of the department. */
import { html, type TemplateResult } from "lit-html";
import type { Choices } from "#blocks/filter/field";
import { Filter } from "#blocks/filter/filter";
import { format } from "#core/dates";
import { get, post } from "#core/service";
import { department, person } from "#core/user";
import { Day, type DayLists } from "#schedule/day";
import ScheduleVisitIndexPage from "#schedule/pages/scheduleVisitIndex";
import { WeekStrip } from "#schedule/weekStrip";
import { isToday, type VisitRecord } from "#visits/visit";

interface DayReply {
  visit?: { totalNum: number; finishedNum: number; unFinishedNum: number; list: VisitRecord[] };
}

class PlainWeekStrip extends WeekStrip {
  protected override mark = (): string => "date-list-active";
}

export default class CompactScheduleVisitIndexPage extends ScheduleVisitIndexPage {
  protected override readonly day = new Day(this, [(date) => this.fetchDay(date)]);
  protected override readonly week = new PlainWeekStrip(this.query.selectedDayId, () =>
    this.searchSchedule(),
  );
  private scheduleType: "my" | "dept" = "my";
  private numbers?: DayReply["visit"];

  private async fetchDay(date: string): Promise<DayLists> {
    const mine = { personId: person().id, date };
    const { visit } =
      this.scheduleType === "my"
        ? await post<DayReply>("HTTP_VISIT_MYSCHEDULELIST", mine)
        : await post<DayReply>("HTTP_VISIT_DEPTSCHEDULELIST", {
            ...mine,
            departmentId: department().id,
            ...this.filterData,
          });
    this.numbers = visit ?? this.numbers;
    return { visits: visit?.list ?? this.day.lists.visits ?? [] };
  }

  private show(scheduleType: "my" | "dept"): void {
    this.scheduleType = scheduleType;
    this.searchSchedule();
  }

  protected override async people(): Promise<Choices> {
    if (this.scheduleType === "my") return [];
    const people = await get<object[] | undefined>("HTTP_VISIT_GETDEPTUSERS", {
      departmentId: department().id,
    });
    return Filter.formatChecklist(people ?? []);
  }

  protected override readonly planPage = "pages/scheduleVisitAdd";

  protected override modes(): TemplateResult {
    const mode = (type: "my" | "dept", className: string, text: string) =>
      html`<button type="button" class="${className} ${type === this.scheduleType ? "active" : ""}"
        aria-pressed=${type === this.scheduleType} @click=${() => this.show(type)}>${text}</button>`;
    return html`<div class="day-modes day-modes-two">
      ${mode("my", "b-1", "我的日程")}${this.maySeeOthers ? mode("dept", "b-2", "部门日程") : ""}
    </div>`;
  }

  protected override summary(): TemplateResult {
    const { totalNum = "–", finishedNum = "–", unFinishedNum = "–" } = this.numbers ?? {};
    const day = isToday(this.selectedDayId) ? "今日" : format(this.selectedDayId, "yyyy-MM-dd");
    return html`
      <div class="day-summary num">
        <p class="day-total"><span id="J-visit-total-label">${day}拜访：</span><b id="J-visit-total">${totalNum}</b></p>
        <p class="day-count"><b id="J-visit-unfinished">${unFinishedNum}</b><span>未完成</span></p>
        <p class="day-count"><b id="J-visit-finished">${finishedNum}</b><span>已完成</span></p>
      </div>`;
  }
}
