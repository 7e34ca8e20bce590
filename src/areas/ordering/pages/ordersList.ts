/** The dealer's orders by state, newest first. */
import { html, type TemplateResult } from "lit-html";
import { linesOf } from "#areas/ordering/order/order";
import {
  listOrders,
  maySeeOrders,
  ORDER_STATES,
  type StoredOrder,
  stateTag,
} from "#areas/ordering/order/storedOrders";
import { orderAmount } from "#areas/ordering/prices";
import { pagedList } from "#blocks/list/pagedList";
import { dotted } from "#core/texts";
import { standdatefmt } from "#screen/helpers";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar, type RowOptions, tabStrip } from "#screen/views";
import { allowOnly } from "#session/shop";

/** An order of sixty products must not fill the screen. */
const SHOWN_NAMES = 3;

const TABS = Object.entries({ "": "全部", ...ORDER_STATES }).map(([key, text]) => ({ key, text }));

export default class OrdersListPage extends Page<{ selectedOrderType?: string }> {
  private state = this.query.selectedOrderType ?? "";
  private readonly list = pagedList(this, {
    load: async () => {
      await allowOnly(maySeeOrders);
      return listOrders(this.state || undefined);
    },
    key: (order) => order.cOrderNo,
    row: orderRow,
    empty: { text: "暂无订单" },
  });

  view(): TemplateResult {
    const choose = (state: string) => {
      this.state = state;
      void this.list.restart();
    };
    return html`${navbar({ title: "订货订单" })}${tabStrip(TABS, this.state, choose, "order-states")}${content(this.list.view())}`;
  }
}

function orderRow(order: StoredOrder): RowOptions {
  const { cOrderNo, cStatus, dConfirmDate, fPayMoney } = order;
  const lines = linesOf(order);
  const names = [...new Set(lines.map((line) => line.cProductName))];
  return {
    title: html`<span class="num">${cOrderNo}</span>`,
    after: stateTag(cStatus),
    lines: [
      names.slice(0, SHOWN_NAMES).join("、") + (names.length > SHOWN_NAMES ? "等" : ""),
      dotted(standdatefmt(dConfirmDate), `${lines.length}种商品`),
      html`<b class="shop-price">${orderAmount(fPayMoney)}</b>`,
    ],
    onClick: () => cOrderNo && openPage("pages/orderInfo", { oid: cOrderNo }),
  };
}
