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
import { hostPlace, isToday, type VisitRecord } from "#areas/visits/visit";
import { loadedRecord } from "#blocks/loadedRecord";
import { confirmCaution } from "#screen/dialogs";
import { askMenu } from "#screen/menus";
import type { BackRule, PageRecord } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { listRow, type Part, rows, section } from "#screen/views";

interface ActivityVisitQuery extends LiveVisitQuery {
  /** The execution order. */
  sumInspectBaseId?: string;
}

export default class ActivityVisitMessagePage extends LiveVisitPage<ActivityVisitQuery> {
  private readonly bill = loadedRecord(this, {
    load: () => getOrder(this.query.sumInspectBaseId!),
    lines: 1,
  });
  private readonly fixedCards = new FixedCards(this, () => ({
    scheduleId: this.query.scheduleId,
    customerId: this.customerId,
  }));
  private readonly olderSignIn = new OlderSignIn(this, {
    visit: () => this.record!,
    store: async () => hostPlace(this.side, this.record!),
    customer: () => ({ id: this.customerId, address: this.fixedCards.detail?.addr }),
  });

  /** The editors of the fixed cards return with the visit's id, but without what the page was opened with. */
  constructor(page: PageRecord<ActivityVisitQuery>, kept: { opening?: ActivityVisitQuery }) {
    if (kept.opening?.scheduleId === page.query.scheduleId) page.query = { ...kept.opening, ...page.query };
    kept.opening = page.query;
    super(page, kept);
  }

  /** Nothing needs the position before the tap on "签到". */
  protected override async arrive(): Promise<void> {}

  override refresh(): Promise<void> {
    return this.fixedCards.updateVisitCard("SALES_REPORT");
  }

  override backRule(): BackRule {
    return { ask: this.isChanged };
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
    return isToday(this.query.plannedTime);
  }

  protected override get lock(): Part {
    return undefined;
  }

  protected override signInView(): Part {
    return html`${this.billView()}${isToday(this.query.plannedTime) ? this.olderSignIn.view() : nothing}`;
  }

  private billView(): Part {
    const { sumInspectBaseId, plannedTime } = this.query;
    if (!sumInspectBaseId) return nothing;
    return section(
      "活动执行单",
      this.bill.view((bill) => {
        const onClick = () => openRecord("order", bill, { query: { sumInspectBaseId, plannedTime } });
        return rows(listRow({ ...billRow(bill), onClick }), "day-rows");
      }),
    );
  }

  protected override moreView(): Part {
    const plan = () => openPage("pages/scheduleVisitDetailMessage", { scheduleId: this.query.scheduleId });
    return [
      this.fixedCards.view(),
      section("", rows([listRow({ title: "计划详情", onClick: plan }), orderEntry()])),
    ];
  }
}
