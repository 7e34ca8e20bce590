/** A terminal visit in the course of an activity: the live page with the execution order and the fixed cards. */
import { html, nothing } from "lit-html";
import { getOrder } from "#areas/schedule/bill";
import { billRow } from "#areas/schedule/dayRows";
import { openRecord } from "#areas/schedule/openRecord";
import { showWayInMaps } from "#areas/terminals/way";
import { cancelWithoutReason } from "#areas/visits/fixed/cardsDetail";
import { FixedCards } from "#areas/visits/fixed/fixedCards";
import { OlderSignIn } from "#areas/visits/fixed/olderSignIn";
import { LiveVisitPage, type LiveVisitQuery } from "#areas/visits/livePage";
import { orderEntry } from "#areas/visits/moreEntries";
import { openCard } from "#areas/visits/steps";
import {
  hostPlace,
  isState,
  isToday,
  type LoadedVisit,
  type VisitCard,
  type VisitRecord,
} from "#areas/visits/visit";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { toDate } from "#core/dates";
import { samePage } from "#screen/address";
import { confirmCaution, toast } from "#screen/dialogs";
import { askMenu } from "#screen/menus";
import type { BackRule, PageRecord } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { bottomBar, listRow, type Part, rows, section } from "#screen/views";

interface ActivityVisitQuery extends LiveVisitQuery {
  /** The execution order. */
  sumInspectBaseId?: string;
  /** The opener. The terminal picker names a terminal in place of a stored visit. */
  url?: string;
  terminalId?: string;
  terminalCode?: string;
  terminalName?: string;
  officeId?: string;
  organizationId?: string;
}

const TERMINAL_PICKER = "pages/referVisitCustomer";

export default class ActivityVisitMessagePage extends LiveVisitPage<ActivityVisitQuery> {
  private readonly bill = loadedRecord(this, {
    load: () => getOrder(this.query.sumInspectBaseId!),
    lines: 1,
  });
  private readonly fixedCards = new FixedCards(
    this,
    () => ({
      scheduleId: this.query.scheduleId,
      customerId: this.customerId,
    }),
    { editsPhotos: true, isVoid: () => this.isVoid },
  );
  private readonly olderSignIn = new OlderSignIn(this, {
    visit: () => this.record!,
    signed: (sign) => Object.assign(this.record!, sign),
    host: async () => ({
      id: this.openedFor ?? this.record!.terminalId,
      ...hostPlace(this.side, this.record!),
    }),
    address: () => this.fixedCards.detail?.addr,
  });

  private readonly remarkForm = new PickerForm(this, {
    sections: (row) => [
      [row.textarea(this.remark, "备注", { asksPermission: false, readOnly: this.isVoid })],
    ],
  });

  /** The editors of the fixed cards return with the visit's id and their own customer, not the opening query. */
  constructor(page: PageRecord<ActivityVisitQuery>, kept: { opening?: ActivityVisitQuery }) {
    const { opening } = kept;
    if (opening && opening.scheduleId === page.query.scheduleId)
      page.query = { ...opening, ...page.query, customerId: opening.customerId };
    kept.opening = page.query;
    super(page, kept);
  }

  /** Without a stored visit the page shows what the query says, and nothing can be signed in or saved. */
  protected override async readVisit(): Promise<LoadedVisit> {
    if (this.query.scheduleId) return super.readVisit();
    const { terminalId, terminalCode, terminalName, plannedTime } = this.query;
    return { record: { terminalId, terminalCode, terminalName, visitDate: plannedTime } };
  }

  private get isVoid(): boolean {
    return isState(this.record ?? {}, "2");
  }

  private get remark() {
    return {
      get: () => this.visit.changes?.remark ?? this.record?.remark,
      set: (remark: string) => {
        this.visit.change({ remark });
        this.render();
      },
    };
  }

  private get noIdParams(): object {
    const { terminalId = "", officeId, organizationId, plannedTime } = this.query;
    const { subjectId } = this.visit.changes ?? {};
    const organzationId = officeId || organizationId || "";
    return { terminalStoreId: terminalId, organzationId, plannedTime, isreferUrl: 1, subjectId };
  }

  protected override openStep(card: VisitCard): void {
    if (!samePage(this.query.url, TERMINAL_PICKER)) super.openStep(card);
    else openCard(this.side, "editor", this.record!, card, this.noIdParams);
  }

  override async afterFromPageBack(): Promise<void> {
    await super.afterFromPageBack();
    const from = this.page.fromPage?.url ?? "";
    // The plan's form may have changed this visit.
    if (this.record && samePage(from, "pages/scheduleVisitAddDetail")) await this.reread();
    await this.fixedCards.updateAfter(from);
  }

  /** The page always has a form, for the remark. While nothing is typed, it isn't in use. */
  override get isInUse(): boolean {
    return this.hasWrites || this.isUnsaved;
  }

  private get isUnsaved(): boolean {
    return this.isChanged || this.fixedCards.hasUnsavedPhotos;
  }

  /** The page is left after the save, and a photo that isn't saved would be lost. */
  protected override async save(): Promise<void> {
    if (this.fixedCards.hasUnsavedPhotos) toast("你还有照片未上传成功!", "error");
    else await super.save();
  }

  /** Nothing needs the position before the tap on "签到". */
  protected override async arrive(): Promise<void> {}

  override async refresh(): Promise<void> {
    await Promise.all([super.refresh(), this.fixedCards.readAgain()]);
  }

  override backRule(): BackRule {
    return { ask: this.isUnsaved, caution: false };
  }

  protected override async openMenu(): Promise<void> {
    const { scheduleId, plannedTime, pagefromurl } = this.query;
    const chosen = await askMenu({ edit: "编辑", void: "作废" });
    if (chosen === "edit") {
      const query = { scheduleId, plannedTime, customerId: this.customerId, pagefromurl };
      await openPage("pages/scheduleVisitAddDetail", query);
    }
    if (chosen !== "void" || !(await confirmCaution("确认作废该拜访记录？", "作废"))) return;
    await this.write(async () => {
      await cancelWithoutReason(scheduleId);
      await goBack({ url: "pages/scheduleVisitMessageDetail", force: true, query: { scheduleId } });
    });
  }

  protected override navigate(record: VisitRecord): Promise<void> {
    return showWayInMaps(hostPlace(this.side, record), record.terminalAddress ?? "");
  }

  /* ---------- The view ---------- */

  protected override readonly title = "活动拜访";

  protected override get hasMenu(): boolean {
    return Boolean(this.query.scheduleId) && isToday(this.query.plannedTime);
  }

  protected override bar(): Part {
    if (this.query.scheduleId) return super.bar();
    const plannedTime = toDate(this.query.plannedTime ?? Date.now()).getTime();
    return bottomBar([
      { text: "选择终端并安排拜访", onClick: () => openPage(TERMINAL_PICKER, { plannedTime }) },
    ]);
  }

  protected override get lock(): Part {
    return undefined;
  }

  protected override signInView(): Part {
    return html`${this.billView()}${this.hasMenu && !this.isVoid ? this.olderSignIn.view() : nothing}`;
  }

  private billView(): Part {
    const { sumInspectBaseId, plannedTime } = this.query;
    if (!sumInspectBaseId) return nothing;
    return section(
      "活动执行单",
      this.bill.view((bill) => {
        // The bill's form depends on the terminal's type, which the bill may lack.
        const { chanalType, seniorTerminalType, terminalGradeId } = this.record!;
        const context = bill.chanalType ? {} : { chanalType, seniorTerminalType, terminalGradeId };
        const onClick = () =>
          openRecord("order", bill, { context, query: { sumInspectBaseId, plannedTime } });
        return rows(listRow({ ...billRow(bill), onClick }), "day-rows");
      }),
    );
  }

  protected override moreView(): Part {
    if (!this.query.scheduleId) return nothing;
    const plan = () => openPage("pages/scheduleVisitDetailMessage", { scheduleId: this.query.scheduleId });
    return [
      this.fixedCards.view(),
      this.remarkForm.view(),
      section("", rows([listRow({ title: "计划详情", onClick: plan }), orderEntry()])),
    ];
  }
}
