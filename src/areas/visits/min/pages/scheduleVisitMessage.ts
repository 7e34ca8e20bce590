/** The compact build's terminal visit: the four fixed cards, and deleting in place of voiding. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type CustInfo, deleteVisit, type VisitCardsDetail } from "#areas/visits/fixed/cardsDetail";
import { FixedCards } from "#areas/visits/fixed/fixedCards";
import { OlderSignIn } from "#areas/visits/fixed/olderSignIn";
import { visitHead } from "#areas/visits/head";
import type { LiveVisitQuery } from "#areas/visits/livePage";
import { orderEntry } from "#areas/visits/moreEntries";
import { getVisit, hostPlace, isSigned, isState, SCHEDULE, type VisitRecord } from "#areas/visits/visit";
import { whileWaiting } from "#core/service";
import { dotted } from "#core/texts";
import { confirmCaution, toast } from "#screen/dialogs";
import { standdatefmt } from "#screen/helpers/dates";
import { askMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, formRow, navbar, type Part, rows, section } from "#screen/views";

export default class CompactScheduleVisitMessagePage extends Page<
  LiveVisitQuery & { fromPageQuery?: object; fromPageTag?: string }
> {
  private readonly cards: FixedCards = new FixedCards(
    this,
    () => ({ scheduleId: this.query.scheduleId, customerId: this.query.customerId }),
    { isVoid: () => isState(this.record, "2") },
  );
  private readonly signIn: OlderSignIn = new OlderSignIn(this, {
    visit: () => this.record,
    signed: ({ isSigned: isSign, ...sign }) => Object.assign(this.custInfo, { isSign, ...sign }),
    host: async () => {
      const { record } = await getVisit("terminal", this.query.scheduleId);
      return { id: record.terminalId || this.custInfo.customerId, ...hostPlace("terminal", record) };
    },
    address: () => this.cards.detail?.addr,
  });

  private get custInfo(): CustInfo {
    return this.cards.detail?.custInfo ?? {};
  }

  /** The visit under the names that the shared head and sign-in read. */
  private get record(): VisitRecord {
    const { planDate: visitDate, isSign: isSigned, ...custInfo } = this.custInfo;
    const { customerName, status, signTime, signAddress } = custInfo;
    return { id: this.query.scheduleId, customerName, status, visitDate, isSigned, signTime, signAddress };
  }

  override afterFromPageBack(): Promise<void> {
    return this.cards.updateAfter(this.page.fromPage?.url);
  }

  override refresh(): Promise<void> {
    return this.cards.readAgain();
  }

  private async openMenu(): Promise<void> {
    const { planDate: plannedTime, customerId } = this.custInfo;
    const query = { scheduleId: this.query.scheduleId, plannedTime, customerId };
    const chosen = await askMenu({ edit: "编辑", delete: "删除" });
    if (chosen === "edit") await openPage("pages/scheduleVisitAddDetail", query);
    if (chosen === "delete") await this.delete();
  }

  private async delete(): Promise<void> {
    // A sign-in without an answer may have arrived.
    await whileWaiting(() => this.cards.readAgain());
    if (isSigned(this.record)) return void toast("已签到的拜访记录不可删除", "tips");
    if (Object.values(this.cards.detail!.cards).some((records) => records?.length))
      return void toast("已存在拜访卡数据的拜访记录不可删除", "tips");
    if (!(await confirmCaution("确认删除该拜访记录？", "删除"))) return;
    await this.write(async () => {
      await deleteVisit(this.query.scheduleId);
      await this.toSchedule();
    });
  }

  private toSchedule(): Promise<boolean> {
    return goBack({ url: SCHEDULE, force: true, query: { selectedDayId: this.custInfo.planDate } });
  }

  override backRule(): BackRule {
    const { fromPageEasyBack, fromPageUrl, fromPageTag } = this.query;
    if (fromPageEasyBack || fromPageUrl || fromPageTag) return {};
    return this.cards.isMySchedule ? { button: { action: () => this.toSchedule() } } : {};
  }

  view(): TemplateResult {
    const more = {
      icon: "more",
      label: "更多",
      hidden: !this.cards.isMySchedule,
      onClick: () => this.openMenu(),
    };
    return html`
      ${navbar({ title: "终端拜访", right: [more] })}
      ${content(this.cards.loaded.view((detail) => this.visitView(detail)))}`;
  }

  private visitView({ custInfo: { subjectName, planDate, customerId } }: VisitCardsDetail): Part {
    const { scheduleId, fromPageUrl } = this.query;
    const { record } = this;
    const openCustomer = () => openPage("pages/clienteleMessage", { customerId, fromPageTag: "visit" });
    const plan = formRow({
      label: "计划详情",
      field: dotted(subjectName, standdatefmt(planDate)),
      placeholder: "查看",
      onClick: () => openPage("pages/scheduleVisitDetailMessage", { scheduleId }),
    });
    return [
      visitHead({
        record,
        openCustomer: fromPageUrl?.includes("clienteleProspectiveVisit") ? undefined : openCustomer,
        rows: plan,
      }),
      this.cards.mayEdit || isSigned(record) ? this.signIn.view() : nothing,
      this.cards.view(),
      section("", rows(orderEntry())),
    ];
  }
}
