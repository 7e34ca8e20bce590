/** Adjusts the quantities that one customer ordered at an activity. */
import { html, nothing, type TemplateResult } from "lit-html";
import { componentQuery, returnTo } from "#areas/activities/componentPages";
import {
  type CustomerOrderDetail,
  listCustomerOrders,
  saveCustomerOrders,
} from "#areas/activities/orders/order";
import { productKind, productTitle } from "#areas/activities/orders/product";
import type { CustomerOrderQuery } from "#areas/activities/pages/mkma/activityClientOrderDetails";
import { loadedRecord } from "#blocks/loadedRecord";
import { rowEditor, totalLine } from "#blocks/rowEditor/rowEditor";
import { grouped } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { bottomBar, content, fact, navbar, type Part, section } from "#screen/views";

export default class ActivityClientOrderDetailsEditController extends Page<CustomerOrderQuery> {
  // These rows are all stored, though they have no `id`.
  private readonly editor = rowEditor<CustomerOrderDetail>(this, { isStored: () => true });

  private readonly orders = loadedRecord(this, {
    load: () => listCustomerOrders(this.query.customerId, this.query.sumApplyId),
    onLoad: (orders) => this.editor.reset(orders),
  });

  view(): TemplateResult {
    const total = totalLine({ 数量合计: this.editor.total("adjustedQuantity") });
    return html`
      ${navbar({ title: "编辑客户订货" })}
      ${content([section("", fact("客户", this.query.customerName)), this.orders.view(() => this.cards())])}
      ${this.orders.value ? bottomBar([{ text: "保存", onClick: () => this.save() }], total) : nothing}`;
  }

  private cards(): Part {
    const { editor } = this;
    return editor.cards((order) => ({
      title: productTitle(order),
      body: [
        editor.valueRow("产品", productKind(order)),
        editor.valueRow("原订货量", grouped(order.orginalQuantity)),
        editor.numberRow(order, "adjustedQuantity", "调整后数量", { hasMinus: true }),
      ],
    }));
  }

  private save = () =>
    this.editor.save(async (orders) => {
      await saveCustomerOrders(orders);
      await returnTo("pages/mkma/activityParticipant", componentQuery(this.query));
    });
}
