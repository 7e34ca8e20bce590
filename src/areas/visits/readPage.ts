/**
 * The read view of a past, void or just saved visit. Its cards open read-only. A planned visit can be voided here, and
 * "编辑" leads to the live page.
 */

import { html, type TemplateResult } from "lit-html";
import { showWayInMaps } from "#areas/terminals/way";
import { visitHead } from "#areas/visits/head";
import { moreEntries, openDealer } from "#areas/visits/moreEntries";
import { openCard, stepList, stepsOf } from "#areas/visits/steps";
import {
  customerOf,
  getVisit,
  hostPlace,
  isPast,
  isSigned,
  isState,
  type LoadedVisit,
  SCHEDULE,
  type Side,
  VISIT_PAGES,
  type VisitRecord,
} from "#areas/visits/visit";
import { Voiding } from "#areas/visits/voiding";
import { loadedRecord } from "#blocks/loadedRecord";
import { type DateInput, format, toDate } from "#core/dates";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { minutefmt, standdatefmt } from "#screen/helpers/dates";
import { icon } from "#screen/icons";
import type { PageUrl } from "#screen/links";
import { askMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { pickDay } from "#screen/pickers";
import { goBack, openPage } from "#screen/stack";
import { bottomBar, content, knownFacts, navbar, type Part } from "#screen/views";

export interface ReadVisitQuery {
  scheduleId: string;
  customerId?: string;
  plannedTime?: DateInput;
  pagefromurl?: PageUrl;
}

export class ReadVisitPage extends Page<ReadVisitQuery> {
  static side: Side = "terminal";
  static readVisit = getVisit;
  private readonly kind = this.constructor as typeof ReadVisitPage;
  readonly side = this.kind.side;
  protected readonly failureToast: string = "加载失败，请返回上一个页面重试";

  private readonly visit = loadedRecord(this, {
    load: () => this.kind.readVisit(this.side, this.query.scheduleId),
    onFailure: () => toast(this.failureToast, "tips"),
    lines: 6,
    // A visit may have begun since the page was loaded. The menu must not void it as a planned one.
    skeletonOnReload: true,
  });
  /** The day on which the schedule opens when the user returns there. */
  private day: DateInput = this.query.plannedTime || Date.now();
  private readonly voiding = new Voiding(this.side);

  /** "编辑" and "继续拜访" lead to the live page, where the visit goes on. */
  override async afterFromPageBack(): Promise<void> {
    if (samePage(this.page.fromPage?.url, VISIT_PAGES[this.side].live)) await this.visit.load();
  }

  override refresh(): void {
    void this.visit.load();
  }

  private async openMenu(): Promise<void> {
    const chosen = await askMenu({ edit: "编辑", void: "作废" });
    if (chosen === "edit") this.edit();
    if (chosen === "void") await this.write(() => this.makeVoid());
  }

  private edit(): void {
    const { plannedTime, scheduleId, customerId, pagefromurl } = this.query;
    void openPage(VISIT_PAGES[this.side].live, { plannedTime, scheduleId, customerId, pagefromurl });
  }

  private async makeVoid(): Promise<void> {
    const { record } = this.visit.value!;
    if (!isState(record, "0")) toast("拜访计划已开始，不允许作废！", "error");
    else if (record.type === "public") toast("路线周期生成拜访计划，不允许作废！", "error");
    else if (record.type === "private" && (await this.voiding.ask(record.id)))
      await goBack({ url: this.query.pagefromurl || SCHEDULE, force: true, query: this.scheduleQuery });
  }

  protected openCustomer(record: VisitRecord): void {
    const { terminalId, officeId } = record;
    if (!terminalId) return void openDealer(record);
    const fromPageUrl = VISIT_PAGES[this.side].read;
    const place = { terminalStoreId: terminalId, organzationId: officeId };
    void openPage("pages/posterminaldetail", { posId: terminalId, fromPageUrl, isvisit: true, ...place });
  }

  private async chooseDay(): Promise<void> {
    const day = await pickDay({ title: "日程日期", value: standdatefmt(this.day) });
    if (day) this.day = toDate(day).getTime();
    this.render();
  }

  private backToSchedule(): void {
    void goBack({ url: SCHEDULE, force: true, query: this.scheduleQuery });
  }

  /** Opens the schedule where the user was. */
  private get scheduleQuery(): object {
    const plannedTime = Number(toDate(this.day));
    return { scheduleId: this.query.scheduleId, plannedTime, selectedDayId: plannedTime };
  }

  view(): TemplateResult {
    const visit = this.visit.value;
    const isOpen = visit && mayGoOn(visit.record);
    return html`
      ${navbar({
        title: "拜访详情",
        right: [{ icon: "more", label: "更多", hidden: !visit, onClick: () => this.openMenu() }],
      })}
      ${content(this.visit.view((loaded) => this.visitView(loaded)))}
      ${bottomBar(
        [
          { text: "返回日程", kind: isOpen ? "plain" : "main", onClick: () => this.backToSchedule() },
          { text: "继续拜访", hidden: !isOpen, onClick: () => this.edit() },
        ],
        html`<button type="button" class="visit-day" aria-label="选择日期 ${format(this.day, "MM-dd")}" @click=${() => this.chooseDay()}>
          ${icon("date")}<span class="num">${format(this.day, "MM-dd")}</span>
        </button>`,
      )}`;
  }

  private visitView(visit: LoadedVisit): Part {
    const { record } = visit;
    const { scheduleId, customerId = customerOf(record) } = this.query;
    const navigate = () => showWayInMaps(hostPlace(this.side, record), record.terminalAddress ?? "");
    return html`
      ${visitHead({
        record,
        openCustomer: () => this.openCustomer(record),
        navigate: this.side === "terminal" ? navigate : undefined,
        rows: visitFacts(record),
      })}
      ${cardsToRead(this.side, visit, this.visit.partFailure(visit.cardsFailure))}
      ${moreEntries({ scheduleId, customerId, visitUrl: this.page.url })}`;
  }
}

export const cardsToRead = (side: Side, visit: LoadedVisit, failure: Part): Part =>
  stepList({ steps: stepsOf(visit), failure, open: (card) => openCard(side, "reader", visit.record, card) });

const mayGoOn = (record: VisitRecord): boolean =>
  !isState(record, "2") && !isState(record, "3") && !isPast(record.visitDate);

export const visitFacts = (record: VisitRecord, showsSignIn = true): Part => {
  const { subjectName, visitDate, personName, signTime, signAddress, finishTime, cancelReason } = record;
  const signed = signTime ? minutefmt(signTime) : isSigned(record) ? "已签到" : "未签到";
  const known = knownFacts({
    拜访主题: subjectName,
    计划日期: standdatefmt(visitDate),
    拜访人: personName,
    签到时间: showsSignIn ? signed : "",
    签到地址: showsSignIn ? signAddress : "",
    完成时间: minutefmt(finishTime),
    作废原因: cancelReason,
  });
  return html`<div class="visit-facts">${known}</div>`;
};
