/**
 * Plans work at a terminal by one tap: on the subject of a visit, or on an activity to execute there. What is planned
 * for today opens at once, the rest waits on the schedule of its day.
 */

import { html, nothing, type TemplateResult } from "lit-html";
import {
  type ActivityBill,
  listSchemes,
  type SavedOrder,
  type Scheme,
  saveOrder,
} from "#areas/schedule/bill";
import {
  findSamePlan,
  listSubjects,
  newPlan,
  type Subject,
  savePlan,
  type TerminalKind,
  terminalKind,
  withSubject,
} from "#areas/schedule/plan";
import { firstDay, type PlanQuery, purposeOf, terminalOf } from "#areas/schedule/planQuery";
import { isToday, updateVisit } from "#areas/visits/visit";
import { storeTerminalContext, type TerminalContext } from "#blocks/form/terminalContext";
import { type PagedListSettings, pagedList } from "#blocks/list/pagedList";
import { tick } from "#blocks/list/row";
import { type DateInput, format, toDate } from "#core/dates";
import { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { pickDate } from "#screen/pickers";
import { goBack, openPage } from "#screen/stack";
import { content, formRow, navbar, type RowOptions, section } from "#screen/views";

const TITLES = { any: "新增拜访", visit: "编辑拜访", order: "编辑活动执行单" };

type Choice = Subject | Scheme;

export default class ScheduleVisitAddPage extends Page<PlanQuery> {
  static override pageName = "scheduleVisitAdd";

  private readonly terminal = terminalOf(this.query);
  private readonly purpose = purposeOf(this.query);
  private date = firstDay(this.query.plannedTime);
  /** What the forms of the visit depend on; a plan waits for it. */
  private kind?: Promise<TerminalKind>;
  private chosen?: Choice;

  private readonly subjects = pagedList<Subject>(this, {
    ...this.look("暂无拜访主题"),
    load: () => listSubjects({ terminalId: this.terminal!.id }),
    row: (subject) => this.row(subject, () => this.planVisit(subject)),
  });
  private readonly schemes = pagedList<Scheme>(this, {
    ...this.look("暂无活动方案"),
    load: () => listSchemes({ terminalStoreId: this.terminal!.id, date: this.date }),
    row: (scheme) => ({ ...this.row(scheme, () => this.planOrder(scheme)), lines: [scheme.merTarget] }),
  });

  override async pageInit(): Promise<void> {
    if (this.terminal) this.kind = terminalKind(this.terminal.id);
    await this.kind;
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const { terminal, purpose } = this;
    return html`
      ${navbar({ title: TITLES[purpose] })}
      ${content(
        html`
          <section class="block">${terminal ? this.place() : this.placeToChoose()}${this.day()}</section>
          ${
            terminal
              ? html`
                ${purpose === "order" ? nothing : section("拜访主题", this.subjects.view(), "点选即可安排")}
                ${purpose === "visit" ? nothing : section("活动方案", this.schemes.view())}`
              : nothing
          }`,
        "plan-form",
      )}`;
  }

  private place(): TemplateResult {
    const { name, address } = this.terminal!;
    return html`<div class="plan-terminal"><h2>${name}</h2>${address ? html`<p>${address}</p>` : nothing}</div>`;
  }

  private placeToChoose(): TemplateResult {
    const plannedTime = toDate(this.date).getTime();
    const onClick = () => void openPage("pages/referVisitCustomer", { plannedTime });
    return formRow({ label: "拜访终端", field: "", hint: "选好终端后，点选主题即可安排", onClick });
  }

  private day(): TemplateResult {
    const { record } = this.query;
    // A visit that is only changed keeps its day.
    const kept = this.purpose === "visit" && record?.visitDate;
    return formRow({
      label: "计划日期",
      field: html`<span class="num">${kept ? format(kept, "yyyy-MM-dd") : this.date}</span>`,
      onClick: kept ? undefined : () => void this.chooseDay(),
    });
  }

  private async chooseDay(): Promise<void> {
    const date = await pickDate({ title: "计划日期", value: this.date, min: firstDay() });
    if (!date || date === this.date) return;
    this.date = date;
    if (this.terminal && this.purpose !== "visit") void this.schemes.reload();
    this.render();
  }

  private look(text: string): Pick<PagedListSettings<Choice>, "rowsDependOn" | "pull" | "empty"> {
    return { rowsDependOn: () => [this.chosen], pull: false, empty: { text } };
  }

  private row(choice: Choice, plan: () => Promise<void>): RowOptions {
    const onClick = () => void this.store(choice, plan);
    return { title: choice.name, select: tick(choice === this.chosen), arrow: false, onClick };
  }

  /* ---------- Storing ---------- */

  private store(choice: Choice, plan: () => Promise<unknown>): Promise<void> {
    return this.write(() => {
      this.chosen = choice;
      return plan();
    });
  }

  private async planVisit(subject: Subject): Promise<void> {
    const { record } = this.query;
    const visitDate = record?.visitDate ?? Date.parse(this.date);
    const plan = {
      ...withSubject(record ?? newPlan(this.terminal!, await this.knownKind()), subject),
      visitDate,
    };
    const same = await findSamePlan(plan).catch(saying("请求异常,请重试"));
    if (same) return this.openVisit(same, visitDate);
    if (record) await updateVisit("terminal", { ...plan, id: record.id });
    const { id } = record ?? (await savePlan(plan).catch(saying("新增拜访失败,请重试！")));
    await toast("保存成功", "success");
    await (id && isToday(visitDate) ? this.openVisit(id, visitDate) : openDay(visitDate));
  }

  private async planOrder(scheme: Scheme): Promise<void> {
    const { date, query } = this;
    const saved = await saveOrder({
      ...(query.record ? { ...query.record, persistStatus: "upd" } : await this.newOrder()),
      applyBaseId: scheme.id,
      terminalStoreId: this.terminal!.id,
      applySeniorTypeId: scheme.applySeniorTypeId,
      applySeniorTypeCode: scheme.applySeniorTypeCode,
      applySeniorTypeName: scheme.applySeniorTypeName,
      marrkDate: date,
    });
    await toast("保存成功", "success");
    if (query.record) await this.openOrders(saved);
    else if (isToday(date)) await this.openOrder(saved, scheme);
    else await openDay(Date.parse(date));
  }

  private async knownKind(): Promise<TerminalKind> {
    return (await this.kind?.catch(() => undefined)) ?? {};
  }

  private async newOrder(): Promise<Partial<ActivityBill>> {
    const { canalTypeId } = await this.knownKind();
    const { terminalGradeId, terminalCode, terminalName } = this.query;
    return { canalTypeId, terminalGradeId, terminalStoreCode: terminalCode, terminalStoreName: terminalName };
  }

  /* ---------- Ways out ---------- */

  private async openVisit(scheduleId: string, plannedTime: DateInput): Promise<void> {
    const { homePageUrl } = this.query;
    const query = { plannedTime, scheduleId, homePageUrl, visitAddpageUrl: this.page.url };
    await goBack({ url: "pages/scheduleVisitMessage", force: true, query });
  }

  private async openOrder(order: SavedOrder, { id: applyBaseId }: Scheme): Promise<void> {
    storeTerminalContext(contextOf(order));
    const query = {
      plannedTime: this.date,
      sumInspectBaseId: order.id,
      applyBaseId,
      organzationId: this.unitId,
      terminalStoreId: this.terminal!.id,
    };
    await goBack({ url: `pages/activityVisitInspectionAdd?t=${Math.random()}`, force: true, query });
  }

  private async openOrders(order: SavedOrder): Promise<void> {
    const { actScheme, ...context } = contextOf(order);
    storeTerminalContext({ ...context, organzationId: this.unitId, terminalStoreId: this.terminal!.id });
    await goBack({ url: "pages/scheduleVisitList", force: true, query: { activeeidt: this.page.url } });
  }

  private get unitId(): string {
    return this.query.officeId || this.query.organizationId || "";
  }
}

const contextOf = (order: SavedOrder): TerminalContext => ({
  chanalType: order.canalTypeId,
  seniorTerminalType: order.terminalTypeId,
  terminalGradeId: order.terminalGradeId,
  actScheme: order.applyTypeId,
});

const openDay = (selectedDayId: DateInput): Promise<boolean> =>
  goBack({ url: "pages/scheduleVisitIndex", force: true, query: { selectedDayId } });

/** Puts the form's own words in the place of the service's. */
const saying =
  (msg: string) =>
  (failure: unknown): never => {
    const isRefusal = failure instanceof ServiceError && failure.kind !== "session";
    throw isRefusal ? new ServiceError("business", { msg }) : failure;
  };
