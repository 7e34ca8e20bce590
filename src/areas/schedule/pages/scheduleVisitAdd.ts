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
  type PlannedTerminal,
  type Subject,
  savePlan,
  type TerminalKind,
  terminalKind,
  withSubject,
} from "#areas/schedule/plan";
import { openDay, PlanPage, saying } from "#areas/schedule/planPage";
import { type PlanQuery, purposeOf, terminalOf } from "#areas/schedule/planQuery";
import { isToday, updateVisit } from "#areas/visits/visit";
import { storeTerminalContext, type TerminalContext } from "#blocks/form/terminalContext";
import { pagedList } from "#blocks/list/pagedList";
import { toDate } from "#core/dates";
import { toast } from "#screen/dialogs";
import { goBack, reloadPage, removePage } from "#screen/stack";
import { content, formRow, navbar, section } from "#screen/views";

const TITLES = { any: "新增拜访", visit: "编辑拜访", order: "编辑活动执行单" };

export default class ScheduleVisitAddPage extends PlanPage<PlanQuery> {
  protected readonly side = "terminal";
  private readonly terminal = terminalOf(this.query);
  private readonly purpose = purposeOf(this.query);
  /** An order may be for a named object in place of a terminal. */
  private readonly host: Pick<PlannedTerminal, "name" | "address"> | undefined =
    this.terminal ?? (this.purpose === "order" ? { name: this.query.record?.applyObject } : undefined);
  /** The terminal's type, which a new plan needs. */
  private kind?: Promise<TerminalKind>;

  private readonly subjects = pagedList<Subject>(this, {
    ...this.listSettings("暂无拜访主题"),
    load: () => listSubjects({ terminalId: this.terminal!.id }),
    row: (subject) => this.row(subject, () => this.planVisit(subject)),
  });
  private readonly schemes = pagedList<Scheme>(this, {
    ...this.listSettings("暂无活动方案"),
    load: () => listSchemes({ terminalStoreId: this.terminal?.id, date: this.date }),
    row: (scheme) => ({
      ...this.row(scheme, () => this.planOrder(scheme)),
      lines: [scheme.billCode, scheme.merTarget],
    }),
  });

  override async pageInit(): Promise<void> {
    if (this.terminal) this.kind = terminalKind(this.terminal.id);
    await this.kind;
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const { host, purpose } = this;
    return html`
      ${navbar({ title: TITLES[purpose] })}
      ${content(
        html`
          <section class="block">${host ? this.place(host) : this.placeToChoose()}${this.dayRow(purpose === "visit" ? this.query.record?.visitDate : undefined)}</section>
          ${
            host
              ? html`
                ${purpose === "order" ? nothing : section("拜访主题", this.subjects.view(), "点选即可安排")}
                ${purpose === "visit" ? nothing : section("活动方案", this.schemes.view())}`
              : nothing
          }`,
        "plan-form",
      )}`;
  }

  private place({ name, address }: Pick<PlannedTerminal, "name" | "address">): TemplateResult {
    return html`<div class="plan-terminal"><h2>${name}</h2>${address ? html`<p>${address}</p>` : nothing}</div>`;
  }

  private placeToChoose(): TemplateResult {
    const plannedTime = toDate(this.date).getTime();
    // The picker opens a form of its own, so this empty one must not stay in the history.
    const onClick = () => void reloadPage("pages/referVisitCustomer", { plannedTime });
    return formRow({ label: "拜访终端", field: "", hint: "选好终端后，点选主题即可安排", onClick });
  }

  protected override onDayChange(): void {
    if (this.host && this.purpose !== "visit") void this.schemes.restart();
  }

  /* ---------- Storing ---------- */

  private async planVisit(subject: Subject): Promise<void> {
    const { record } = this.query;
    const visitDate = record?.visitDate ?? this.plannedAt();
    const plan = {
      ...withSubject(record ?? newPlan(this.terminal!, await this.knownKind()), subject),
      visitDate,
    };
    const same = await findSamePlan(plan).catch(saying("请求异常,请重试"));
    if (same) return this.openVisit(same, visitDate);
    if (record) await updateVisit("terminal", { ...plan, id: record.id });
    const { id } = record ?? (await savePlan(plan).catch(saying("新增拜访失败,请重试！")));
    await this.showSaved(id, visitDate);
  }

  private async planOrder(scheme: Scheme): Promise<void> {
    const { date, query } = this;
    const order = {
      ...(query.record ? { ...query.record, persistStatus: "upd" } : await this.newOrder()),
      applyBaseId: scheme.id,
      terminalStoreId: this.terminal?.id ?? null,
      applySeniorTypeId: scheme.applySeniorTypeId,
      applySeniorTypeCode: scheme.applySeniorTypeCode,
      applySeniorTypeName: scheme.applySeniorTypeName,
      marrkDate: date,
    };
    const saved = await saveOrder(order);
    await toast("保存成功", "success");
    if (query.record) await this.openOrders(saved);
    // Opened without an id, the page would create a second order.
    else if (saved.id && isToday(date)) await this.openOrder(saved, scheme);
    else await openDay(this.plannedAt());
  }

  /** The forms of a visit depend on the terminal's type. A failed lookup is repeated, and the plan isn't saved without it. */
  private async knownKind(): Promise<TerminalKind> {
    return (await this.kind?.catch(() => terminalKind(this.terminal!.id))) ?? {};
  }

  private async newOrder(): Promise<Partial<ActivityBill>> {
    const { canalTypeId } = await this.knownKind();
    const { terminalGradeId, terminalCode, terminalName } = this.query;
    return { canalTypeId, terminalGradeId, terminalStoreCode: terminalCode, terminalStoreName: terminalName };
  }

  /* ---------- Ways out ---------- */

  private async openOrder(order: SavedOrder, { id: applyBaseId }: Scheme): Promise<void> {
    storeTerminalContext(contextOf(order));
    const query = {
      plannedTime: this.date,
      sumInspectBaseId: order.id,
      applyBaseId,
      organzationId: this.unitId,
      terminalStoreId: this.terminal!.id,
    };
    await goBack({ url: "pages/activityVisitInspectionAdd", force: true, query });
  }

  private async openOrders(order: SavedOrder): Promise<void> {
    const { actScheme, ...context } = contextOf(order);
    storeTerminalContext({ ...context, organzationId: this.unitId, terminalStoreId: this.terminal?.id });
    // The order's page below still shows the former activity, and the user has agreed to discard its input.
    removePage("pages/activityVisitInspectionAdd");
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
