/** One sales order with its deliveries and outbound records, and the way to its refund application. */
import { html, type TemplateResult } from "lit-html";
import { statusName } from "#areas/erp/status";
import {
  findRefundId,
  getOrder,
  getShipments,
  type Order,
  type OrderSummary,
} from "#areas/salesOrders/order";
import { deliveryView, orderView, outboundView } from "#areas/salesOrders/orderViews";
import { loadedRecord } from "#blocks/loadedRecord";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, navbar, type Part, tabStrip } from "#screen/views";

type Tab = "order" | "delivery" | "outbound";

const TABS: [Tab, string][] = [
  ["order", "订单信息"],
  ["delivery", "发货信息"],
  ["outbound", "出库信息"],
];

/** Only the list sends more than the id; `flag` says that all goods are out. */
type Query = Pick<OrderSummary, "fstatusflag" | "state"> & { indentOrderId?: string; flag?: boolean };

export default class IndentDetailMessagePage extends Page<Query> {
  private tab: Tab = "order";
  /** Outlives a failed reload of its tab. */
  private order?: Order;

  private readonly tabs = {
    order: loadedRecord(this, {
      load: () => getOrder(this.query.indentOrderId),
      onLoad: (order) => {
        this.order = order;
        this.render();
      },
    }),
    delivery: loadedRecord(this, {
      load: () => getShipments("SOOrderQueryDelivery", this.query.indentOrderId),
    }),
    outbound: loadedRecord(this, { load: () => getShipments("SOOrderQueryM4C", this.query.indentOrderId) }),
  };

  view(): TemplateResult {
    const refund = { text: "退票", hidden: !this.mayRefund, onClick: () => this.openRefund() };
    const tabs = TABS.map(([key, text]) => ({ key, text, reloads: true }));
    return html`
      ${navbar({ title: "订单详情", right: [refund] })}
      ${tabStrip(tabs, this.tab, (tab) => this.show(tab))}
      ${content(this.tabView())}`;
  }

  private tabView(): Part {
    const { tab } = this;
    if (tab === "order") return this.tabs.order.view(orderView);
    const card = tab === "delivery" ? deliveryView : outboundView;
    return this.tabs[tab].view((rows) => (rows.length > 0 ? rows.map(card) : emptytip()));
  }

  private show(tab: Tab): void {
    this.tab = tab;
    void this.tabs[tab].load();
  }

  /** A refund cancels the remainder of an order with exactly one item. */
  private get mayRefund(): boolean {
    const { flag, fstatusflag, state } = this.query;
    const isFinished = flag && (statusName("indentOrder", fstatusflag) === "关闭" || state === "已出库");
    return !isFinished && Boolean(this.order?.vbillcode) && this.order?.items.length === 1;
  }

  private openRefund(): Promise<unknown> {
    return this.write(async () => {
      const indentItemId = await findRefundId(this.order?.vbillcode ?? "");
      if (indentItemId) await openPage("pages/indentRefundMessage", { indentItemId });
      else await openPage("pages/indentRefund", { indentOrderId: this.query.indentOrderId });
    });
  }
}
