/**
 * A visit in progress: sign-in, steps, changing the subject or day, voiding. This class is the terminal's page; those of
 * dealers and activities override its protected members.
 */

import { html, nothing, type TemplateResult } from "lit-html";
import { showWay } from "#areas/terminals/way";
import { visitHead } from "#areas/visits/head";
import { HeldVisit } from "#areas/visits/heldVisit";
import { moreEntries, openDealer } from "#areas/visits/moreEntries";
import { SignIn, type SignInHost } from "#areas/visits/signIn";
import { hasSignIn, isCardEditor, openCard, stepList } from "#areas/visits/steps";
import {
  customerOf,
  getVisit,
  hostName,
  hostPlace,
  isSigned,
  isState,
  isToday,
  type LoadedVisit,
  SCHEDULE,
  type Side,
  VISIT_PAGES,
  type VisitCard,
  type VisitRecord,
} from "#areas/visits/visit";
import { Voiding } from "#areas/visits/voiding";
import { loadedRecord } from "#blocks/loadedRecord";
import { pick } from "#blocks/optionPicker/pick";
import { type DateInput, format, toDate } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { asText, choiceText } from "#core/texts";
import { person } from "#core/user";
import type { PositionFailure } from "#phone/position";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import type { PageUrl } from "#screen/links";
import { askMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { pickDay } from "#screen/pickers";
import { goBack, openPage, reloadPage } from "#screen/stack";
import { bottomBar, content, formRow, navbar, type Part } from "#screen/views";

const NO_SIGN_IN = "该主题未启用签到，请更换拜访主题";

export interface LiveVisitQuery {
  scheduleId: string;
  /** The day that the visit was opened from; a card that has been saved leaves it out. */
  plannedTime?: DateInput;
  status?: unknown;
  customerId?: string;
  /** Set by the record lists. */
  fromPageEasyBack?: boolean;
  /** Where a voided visit leads back to. */
  pagefromurl?: PageUrl;
  fromPageUrl?: string;
  homePageUrl?: string;
}

export class LiveVisitPage<Q extends LiveVisitQuery = LiveVisitQuery> extends Page<Q> implements SignInHost {
  static side: Side = "terminal";
  readonly side = (this.constructor as typeof LiveVisitPage).side;
  protected readonly title: string = "终端拜访";
  protected readonly canChangeDay: boolean = true;

  protected readonly visit = new HeldVisit(this.side, this.query.scheduleId, this.kept, () =>
    this.readVisit(),
  );
  protected readonly openedFor = this.rememberCustomer();
  private readonly signIn = new SignIn(this);
  private readonly voiding = new Voiding(this.side);
  private readonly loaded = loadedRecord(this, {
    load: () => this.visit.read().then(() => this.visit.record),
    onLoad: (record) => this.arrive(record),
    lines: 6,
  });

  get record(): VisitRecord | undefined {
    return this.visit.record;
  }

  protected get isChanged(): boolean {
    return this.visit.changes !== undefined;
  }

  /** The opener's customer, for the sales reports. It is kept, as the page reopens without it after a saved step. */
  private rememberCustomer(): Maybe<string> {
    const { scheduleId, customerId } = this.query;
    const key = `customerId ${scheduleId}`;
    this.kept[key] = customerId ?? this.kept[key];
    return this.kept[key] as Maybe<string>;
  }

  protected get customerId(): Maybe<string> {
    return this.openedFor ?? customerOf(this.record ?? {});
  }

  protected readVisit(): Promise<LoadedVisit> {
    return getVisit(this.side, this.query.scheduleId);
  }

  override pageInit(): void {
    // A phone keeps the app open overnight, and the visit can be signed in from the morning of its day on.
    this.listen(document, "visibilitychange", () => this.render());
  }

  protected async arrive(record: VisitRecord): Promise<void> {
    if (!this.showsSignIn || isSigned(record)) return;
    await this.signIn.locate().catch(({ message }: PositionFailure) => {
      if (this.side === "terminal") toast(message || "定位失败，请开启手机定位功能后重试", "error");
    });
  }

  /** A page with unsaved changes isn't reopened after a saved card, but it has to show that the step is done. */
  override async afterFromPageBack(): Promise<void> {
    if (this.record && isCardEditor(this.side, this.page.fromPage?.url)) await this.reread();
  }

  async reread(): Promise<void> {
    await this.visit.read();
    this.render();
  }

  override async refresh(): Promise<void> {
    if (this.record) await this.reread();
  }

  readSteps(): Promise<void> {
    return this.visit.readSteps();
  }

  /* ---------- What the user can change ---------- */

  protected subjectSearch({ terminalId }: VisitRecord): {
    type: "getSubject" | "getDealerSubject";
    searchParams: Record<string, unknown>;
  } {
    return { type: "getSubject", searchParams: { terminalId: terminalId ?? "" } };
  }

  private async chooseSubject(): Promise<void> {
    const subject = await pick("corpPages/newAgentGoodOptions", {
      ...this.subjectSearch(this.record!),
      selectValue: {},
      mulit: false,
    });
    if (!subject?.id) return;
    const { id: subjectId, code: subjectCode, text: subjectName } = subject;
    await this.write(async () => {
      await this.visit.chooseSubject({ subjectId, subjectCode, subjectName });
      this.render();
    });
  }

  private async chooseDay(): Promise<void> {
    const day = await pickDay({ title: "计划日期", value: format(this.day, "yyyy-MM-dd") });
    if (!day) return;
    this.visit.change({ visitDate: toDate(day).getTime() });
    this.render();
  }

  private get day(): DateInput {
    return this.visit.changes?.visitDate ?? this.record?.visitDate ?? Date.now();
  }

  protected save(): Promise<void> {
    return this.write(async () => {
      const { visitDate } = await this.visit.save();
      const query = { scheduleId: this.query.scheduleId, plannedTime: visitDate };
      await goBack({ url: VISIT_PAGES[this.side].read, force: true, query });
    });
  }

  protected async openMenu(): Promise<void> {
    const record = this.record;
    if (!record || (await askMenu({ void: "作废" })) !== "void") return;
    await this.write(() => this.makeVoid(record));
  }

  protected async makeVoid(record: VisitRecord): Promise<void> {
    if (isState(record, "3")) toast("拜访计划已完成，不允许作废！", "error");
    else if (this.side === "terminal" && record.type !== "private") {
      if (record.type === "public") toast("路线周期生成拜访计划，不允许作废！", "error");
    } else if (await this.voiding.ask(record.id, { warnsOfLength: true })) {
      toast("作废成功！", "success");
      await this.backTo(this.query.pagefromurl || SCHEDULE);
    }
  }

  /* ---------- Ways out ---------- */

  override backRule(): BackRule {
    // If a customer's page has opened the visit, go back there.
    const action = this.query.fromPageUrl ? undefined : () => this.toSchedule();
    return { ask: this.isChanged, button: { caution: true, action } };
  }

  private async toSchedule(): Promise<void> {
    if (samePage(this.query.homePageUrl, "pages/scheduleVisitAdd")) await openPage(SCHEDULE);
    else await this.backTo(SCHEDULE);
  }

  /** The schedule opens on the day that the user came from. */
  private backTo(url: PageUrl): Promise<boolean> {
    return goBack({ url, force: true, query: { selectedDayId: this.query.plannedTime } });
  }

  protected openCustomer(): void {
    const { terminalId: posId } = this.record!;
    const fromPageUrl = VISIT_PAGES[this.side].live;
    if (posId) void openPage("pages/posterminaldetail", { posId, fromPageUrl, isvisit: true });
    else void openDealer(this.record!);
  }

  protected navigate(record: VisitRecord): Promise<void> {
    return showWay({ ...hostPlace(this.side, record), name: hostName(record) });
  }

  protected openStep(card: VisitCard): void {
    if (this.lock) toast(hasSignIn(this.visit.cards) ? "请先签到" : NO_SIGN_IN, "error");
    else openCard(this.side, isState(this.record!, "2") ? "reader" : "editor", this.record!, card);
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const { record } = this;
    return html`
      ${navbar({
        title: this.title,
        right: [
          { icon: "more", label: "更多", hidden: !record || !this.hasMenu, onClick: () => this.openMenu() },
        ],
      })}
      ${content(this.loaded.view(() => this.visitView(record!)))}
      ${this.bar()}`;
  }

  protected bar(): Part {
    if (this.visit.changes) return bottomBar([{ text: "保存更改", onClick: () => this.save() }]);
    const isDone = this.record && isState(this.record, "3");
    return isDone ? bottomBar([{ text: "返回日程", onClick: () => this.toSchedule() }]) : nothing;
  }

  private visitView(record: VisitRecord): Part {
    const isVoid = isState(record, "2");
    const { subjectId, subjectName } = { ...record, ...this.visit.changes };
    const hasLink = !this.query.fromPageUrl?.includes("clienteleProspectiveVisit");
    return html`
      ${visitHead({
        record,
        openCustomer: hasLink ? () => this.openCustomer() : undefined,
        navigate: this.side === "terminal" ? () => this.navigate(record) : undefined,
        rows: [
          formRow({
            label: "拜访主题",
            field: choiceText(subjectId, subjectName),
            onClick: isVoid ? undefined : () => this.chooseSubject(),
          }),
          formRow({
            label: "计划日期",
            field: format(this.day, "yyyy-MM-dd"),
            onClick: isVoid || !this.canChangeDay ? undefined : () => this.chooseDay(),
          }),
        ],
      })}
      ${this.signInView()}
      ${stepList({
        steps: this.visit.steps,
        locked: this.lock,
        failure: this.loaded.partFailure(this.visit.cardsFailure),
        open: (card) => this.openStep(card),
      })}
      ${this.moreView()}`;
  }

  protected signInView(): Part {
    return this.showsSignIn ? this.signIn.view() : nothing;
  }

  protected moreView(): Part {
    const { customerId, record } = this;
    const isMySchedule = asText(record?.personId) === asText(person().id);
    const { scheduleId } = this.query;
    return moreEntries({ scheduleId, customerId, visitUrl: this.page.url, isMySchedule });
  }

  protected get hasMenu(): boolean {
    const record = this.record!;
    return (
      !isState(record, "2") &&
      String(this.query.status) !== "3" &&
      (record.type !== "public" || isSigned(record))
    );
  }

  protected get showsSignIn(): boolean {
    const record = this.record!;
    // After a step was saved, the page opens without the planned day, but still has to show the sign-in.
    const day = this.query.plannedTime ?? (isSigned(record) ? record.visitDate : undefined);
    return !isState(record, "2") && isToday(day) && hasSignIn(this.visit.cards);
  }

  /** Why the steps are not open yet. */
  protected get lock(): Part {
    const record = this.record!;
    if (isSigned(record) || isState(record, "2")) return undefined;
    if (!hasSignIn(this.visit.cards)) return this.visit.changes?.subjectId ? "保存更改后再签到" : NO_SIGN_IN;
    if (this.showsSignIn) return "签到后即可填写";
    if (!isToday(record.visitDate)) return "计划日期当天签到后才能填写";
    const onItsDay = { ...this.query, plannedTime: record.visitDate };
    return html`今天的拜访还没有签到
      <button type="button" @click=${() => reloadPage(undefined, onItsDay)}>去签到</button>`;
  }
}
