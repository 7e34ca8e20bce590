/** One order of the dealer. A saved one can be submitted, and an unpaid one leads to its payment. */
import { html, type TemplateResult } from "lit-html";
import { PromotionHints } from "#areas/ordering/catalogue/promotionViews";
import { totalsOf } from "#areas/ordering/order/figures";
import type { LoadedOrder } from "#areas/ordering/order/order";
import { attachmentRow, productList, SECTION_ROWS, statistics } from "#areas/ordering/order/orderViews";
import { maySubmit, Placing } from "#areas/ordering/order/placing";
import { type SectionKey, sectionsOf } from "#areas/ordering/order/sections";
import {
  dueOf,
  getStoredOrder,
  mayPay,
  maySeeOrders,
  type StoredOrder,
  stateTag,
} from "#areas/ordering/order/storedOrders";
import { createParamsforSubmit } from "#areas/ordering/order/submission";
import { orderAmount, shopYuan } from "#areas/ordering/prices";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { Downloads } from "#phone/download";
import { Page } from "#screen/page";
import { openPage, refreshPage } from "#screen/stack";
import { bottomBar, content, fact, listRow, navbar, type Part, rows, section } from "#screen/views";
import { allowOnly } from "#session/shop";

export default class OrderInfoPage extends Page<{ oid: string }> {
  private readonly loaded = loadedRecord(this, {
    load: async () => {
      await allowOnly(maySeeOrders);
      return getStoredOrder(this.query.oid);
    },
  });
  private readonly hints = new PromotionHints(this);
  private readonly downloads = new Downloads(this);
  private readonly placing = new Placing(this.page);

  /** The order may have changed. If it can't be loaded, the page keeps what it shows. */
  override refresh(): void {
    void getStoredOrder(this.query.oid).then(
      (fresh) => this.loaded.set(fresh),
      () => undefined,
    );
  }

  /** Shows the success screen again, which a page opened by a push message has closed. */
  override afterFromPageBack(): void {
    this.placing.outcome?.();
  }

  private async submit(loaded: LoadedOrder<StoredOrder>): Promise<void> {
    const { cloneOrder } = loaded;
    const complete = () =>
      createParamsforSubmit(cloneOrder, {
        sections: sectionsOf(cloneOrder),
        message: cloneOrder.cRemark ?? "",
        papers: rowsOf(cloneOrder.oAttachments),
        remarkList: [],
      });
    await this.placing.place("SUBMIT", loaded, complete);
    // Reload after a refusal, too: a colleague may have submitted the order.
    this.refresh();
    refreshPage("pages/ordersList");
  }

  view(): TemplateResult {
    const loaded = this.loaded.value;
    return html`
      ${navbar({ title: "订单详情" })}
      ${content(this.loaded.view(({ order }) => this.details(order)))}
      ${loaded && !this.placing.outcome ? this.bar(loaded) : undefined}`;
  }

  private details(order: StoredOrder): Part {
    const { cOrderNo, cStatus, cRemark, fPaidMoney } = order;
    const sections = sectionsOf(order);
    const papers = rowsOf(order.oAttachments);
    return [
      section(html`<span class="num">${cOrderNo}</span>`, this.sections(sections), stateTag(cStatus)),
      productList(order, this.hints),
      statistics(totalsOf(order, rowsOf(order.oRebates))),
      section(
        "",
        [
          fact("应付金额", orderAmount(order.fPayMoney)),
          cStatus === "saved" ? undefined : fact("已报付款", shopYuan(fPaidMoney)),
        ],
        undefined,
        "order-figures num",
      ),
      cRemark ? section("", fact("留言", cRemark)) : undefined,
      papers.length
        ? section("附件", rows(papers.map((paper) => attachmentRow(paper, { downloads: this.downloads }))))
        : undefined,
    ];
  }

  private sections(sections: ReturnType<typeof sectionsOf>): Part {
    const keys = Object.keys(SECTION_ROWS) as SectionKey[];
    return rows(keys.map((key) => listRow(SECTION_ROWS[key](sections[key]))));
  }

  private bar(loaded: LoadedOrder<StoredOrder>): Part {
    const { cOrderNo, cStatus, oAgent } = loaded.order;
    const due = dueOf(loaded.cloneOrder);
    const pay = () => cOrderNo && openPage("pages/newpaybill", { orderNo: cOrderNo, agent: oAgent });
    return bottomBar([
      {
        text: "提交订单",
        hidden: cStatus !== "saved" || !maySubmit(),
        onClick: () => this.write(() => this.submit(loaded)),
      },
      { text: "去付款", hidden: !mayPay() || Number(due) <= 0, onClick: pay },
    ]);
  }
}
