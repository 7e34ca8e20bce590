/** What one customer ordered at an activity, to read. */
import { html, type TemplateResult } from "lit-html";
import type { ComponentQuery } from "#areas/activities/componentPages";
import { type CustomerOrderDetail, listCustomerOrders } from "#areas/activities/orders/order";
import { productKind, productTitle } from "#areas/activities/orders/product";
import { loadedRecord } from "#blocks/loadedRecord";
import { grouped } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { content, emptytip, fact, navbar, type Part, section } from "#screen/views";

export type CustomerOrderQuery = ComponentQuery & { customerId?: string; customerName?: string };

const card = (order: CustomerOrderDetail): Part =>
  section(
    productTitle(order),
    [fact("原订货量", grouped(order.orginalQuantity)), fact("调整后数量", grouped(order.adjustedQuantity))],
    productKind(order),
  );

export default class ActivityClientOrderDetailsController extends Page<CustomerOrderQuery> {
  private readonly orders = loadedRecord(this, {
    load: () => listCustomerOrders(this.query.customerId, this.query.sumApplyId),
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "客户订货明细" })}
      ${content([
        section("", fact("客户", this.query.customerName)),
        this.orders.view((orders) => (orders.length ? orders.map(card) : emptytip())),
      ])}`;
  }
}
