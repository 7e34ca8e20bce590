/** Where a salesperson's working day starts: the week, how far the chosen day has come, and whom to visit. */

import { html, nothing, type TemplateResult } from "lit-html";
import { keyed } from "lit-html/directives/keyed.js";
import { Day, type DayState, PATROL, SALES, STATES } from "#areas/schedule/day";
import { dayRows } from "#areas/schedule/dayRows";
import { openRecord, openScheduledBill } from "#areas/schedule/openRecord";
import { addRetailer, askQuickAction, type QuickAction } from "#areas/schedule/quickActions";
import { WeekStrip } from "#areas/schedule/weekStrip";
import { isManageSign } from "#areas/signIn/sign";
import { openTargetPanel } from "#areas/targets/targetPanel";
import { isToday, type Side, type VisitRecord } from "#areas/visits/visit";
import { chips } from "#blocks/filter/chips";
import type { Choices } from "#blocks/filter/field";
import { listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { Retry } from "#blocks/list/retry";
import { type DateInput, format, weekdayOf } from "#core/dates";
import { isPatrol } from "#core/user";
import { globalPosition } from "#phone/position";
import { shell } from "#phone/shell";
import { figure } from "#screen/helpers/amounts";
import { standdatefmt } from "#screen/helpers/dates";
import { icon } from "#screen/icons";
import type { PageUrl } from "#screen/links";
import { Page } from "#screen/page";
import { mainView, openPage } from "#screen/stack";
import {
  type ActionButton,
  type BarButton,
  bottomBar,
  button,
  content,
  emptytip,
  navbar,
  skeletonRows,
} from "#screen/views";
import { showTab } from "#session/tabs";

interface Opening {
  /** The day to begin with, as a moment within it; today unless given. */
  selectedDayId?: DateInput;
}

const TAB = "view-1";

export default class ScheduleVisitIndexPage extends Page<Opening> {
  private readonly isPatrol = isPatrol();
  protected readonly day = new Day(this, this.isPatrol ? PATROL : SALES);
  private readonly retry = new Retry(this, () => this.searchSchedule());
  protected readonly week = new WeekStrip(this.query.selectedDayId, () => this.searchSchedule());
  protected maySeeOthers = false;
  protected readonly filter = listFilter(
    this,
    { items: [chips({ key: "searchPersonId", label: "我的部门", chips: () => this.people() })] },
    () => this.searchSchedule(),
  );
  private isStarted = false;
  private today = standdatefmt(Date.now());

  protected get selectedDayId(): number {
    return this.week.selected;
  }

  override pageInit(): void {
    // A page of another tab may return here, but the schedule belongs in its own tab.
    if (mainView()?.el.id !== TAB) return void showTab(TAB, this.query);
    void this.isManageSign().catch(console.info);
    this.searchSchedule();
    this.listen(document, "visibilitychange", () => void this.followToday());
  }

  /** A phone keeps the app open overnight: the next morning, today's schedule gives way to the new day's, any other reloads. */
  private followToday(): boolean {
    const before = this.today;
    this.today = standdatefmt(Date.now());
    if (before === this.today) return false;
    if (standdatefmt(this.selectedDayId) === before) this.week.select(Date.now());
    else this.searchSchedule();
    return true;
  }

  /** Reloads on every return, to show what was changed meanwhile. */
  override afterFromPageBack(): void {
    if (this.isStarted && !this.followToday()) void this.day.load(format(this.selectedDayId, "yyyy-MM-dd"));
    this.isStarted = true;
  }

  /** "activities": an execution order was edited, so its group is scrolled into view. */
  override async refresh(detail?: unknown): Promise<void> {
    if (detail !== "activities") return;
    await this.day.load(format(this.selectedDayId, "yyyy-MM-dd"));
    this.renderNow();
    this.page.container.querySelector("#visitActiveItemsWrap")?.scrollIntoView({ block: "nearest" });
  }

  private async isManageSign(): Promise<void> {
    this.maySeeOthers = await isManageSign();
    this.render();
  }

  protected searchSchedule(): void {
    void this.day.load(format(this.selectedDayId, "yyyy-MM-dd")).then(() => this.measure());
  }

  /** The rows show distances, so the phone's position is needed. Most of the time it is known already. */
  private measure(): void {
    if (shell() && !globalPosition.get().success) globalPosition.refresh(() => this.render());
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    return html`
      ${navbar({
        title: "",
        back: false,
        center: this.modes(),
        left: this.filterButton,
        right: [{ icon: "icon-newly", label: "快捷操作", onClick: () => this.startSomething() }],
      })}
      ${this.date()}
      ${this.week.view()}
      ${keyed(
        // Another day starts scrolled to the top.
        format(this.selectedDayId, "yyyy-MM-dd"),
        content([this.summary(), this.plan()], "indent-page-content"),
      )}
      ${bottomBar([
        {
          text: this.isPatrol ? "新增巡查" : "新增拜访",
          className: "know-report-btn",
          onClick: () => this.startWork(),
        },
      ])}`;
  }

  protected get showsPerson(): boolean {
    return false;
  }

  protected get filterButton(): BarButton {
    return filterButton(this.filter);
  }

  protected modes(): TemplateResult {
    const mine = html`<button type="button" class="b-1 active" aria-pressed="true" @click=${() => this.searchSchedule()}>我的日程</button>`;
    if (!this.maySeeOthers) return html`<h1 class="topbar-title day-modes">${mine}</h1>`;
    return html`<div class="day-modes day-modes-two">
      ${mine}
      <button type="button" class="b-2" aria-pressed="false" @click=${() => openPage("pages/scheduleDeptList")}>下属日程</button>
    </div>`;
  }

  private date(): TemplateResult {
    return html`
      <div class="day-head">
        <button type="button" class="day-date" @click=${() => this.week.select(Date.now())}>
          <b id="J-today-date" class="num">${format(this.selectedDayId, "yyyy-MM-dd")}</b>
          <span id="J-today-day">${weekdayOf(this.selectedDayId)}</span>
          ${isToday(this.selectedDayId) ? nothing : html`<i>回今天</i>`}
        </button>
        <button type="button" class="visitlisthref_my" @click=${() => this.openRecords()}>
          ${this.isPatrol ? "巡查列表" : "拜访记录"}${icon("forward")}
        </button>
      </div>`;
  }

  protected summary(): TemplateResult {
    const counts = this.day.counts;
    const day = format(this.selectedDayId, "yyyy-MM-dd");
    const states = Object.entries(STATES) as [DayState, readonly [string, string]][];
    return html`
      <div class="day-summary num">
        <p class="day-total"><span id="J-visit-total-label">${isToday(this.selectedDayId) ? "今日：" : `${day}拜访：`}</span><b id="J-visit-total">${figure(counts?.total)}</b></p>
        <div class="day-counts">${states.map(([state, [text]]) => html`<p class="day-count" data-state=${state}><b id="J-visit-${state}">${figure(counts?.[state])}</b><span>${text}</span></p>`)}</div>
      </div>`;
  }

  private plan(): TemplateResult {
    const { lists, isLoading, hasFailed, isEmpty } = this.day;
    if (isEmpty) return this.nothingPlanned();
    const isBare = Object.values(lists).every((list) => list.length === 0);
    return html`
      ${dayRows(lists, {
        openVisit: (side, visit) => this.openVisit(side, visit),
        openOrder: (bill) => openScheduledBill("order", bill, this.opener),
        openPatrol: (bill) => openScheduledBill("patrol", bill, this.opener),
        showsPerson: this.showsPerson,
      })}
      ${isLoading && isBare ? skeletonRows() : nothing}
      ${hasFailed ? (isBare ? this.retry.block() : this.retry.line()) : nothing}
      ${isLoading || hasFailed ? nothing : html`<p class="day-arrange">${button(this.arranging)}</p>`}`;
  }

  private nothingPlanned(): TemplateResult {
    const text = isToday(this.selectedDayId) ? "抱歉，今天没有日程" : "这一天没有日程";
    return emptytip({ text, action: this.arranging });
  }

  /** Hidden for the patrol, who start from a terminal. */
  private get arranging(): ActionButton {
    return {
      text: "立即安排",
      kind: "plain",
      className: "schedule-addbtn conduct",
      hidden: this.isPatrol,
      onClick: () => this.open("pages/scheduleVisitAdd"),
    };
  }

  /* ---------- Where the taps lead ---------- */

  protected open(page: PageUrl): void {
    void openPage(page, { plannedTime: this.selectedDayId });
  }

  protected openVisit(side: Side, visit: VisitRecord): void {
    void openRecord(side, visit, { day: this.selectedDayId, query: this.opener });
  }

  protected get opener() {
    return { plannedTime: this.selectedDayId, pagefromurl: this.page.url };
  }

  private openRecords(): void {
    this.open(this.isPatrol ? "pages/schedulepatrollist" : "pages/scheduleVisitList");
  }

  /** Where the plan of a visit begins. */
  protected readonly planPage: PageUrl = "pages/referVisitCustomer";

  private startWork(): void {
    this.open(this.isPatrol ? "pages/patrolRefer" : this.planPage);
  }

  /** Whose schedule can be chosen from; the user's own has nobody else on it. */
  protected async people(): Promise<Choices> {
    return [];
  }

  private async startSomething(): Promise<void> {
    const action = await askQuickAction();
    if (action) await this.actions[action]();
  }

  private readonly actions: Record<QuickAction, () => unknown> = {
    schedulevisit: () => this.open(this.planPage),
    clienteleadd: addRetailer,
    dailyreport: () =>
      openPage("pages/dailyReportAdd", {
        isNew: "true",
        isFastAdd: "true",
        fromPageUrl: this.page.url,
        fromPageQuery: { selectedDayId: this.selectedDayId },
      }),
    threeLevelMeeting: () => openPage("pages/mkma/activityApplyBasicInfoEdit"),
    target: openTargetPanel,
  };
}
