/** Enters which customers ordered how much of one product. */

import { html, type TemplateResult } from "lit-html";
import { componentQuery, returnTo } from "#areas/activities/componentPages";
import { listOrderDetails, saveOrderLine } from "#areas/activities/orders/order";
import { type OrderLineQuery, orderHead, pickDetails } from "#areas/activities/orders/orderPages";
import { rowsOf } from "#blocks/list/source";
import { rowEditor } from "#blocks/rowEditor/rowEditor";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { bottomBar, content, navbar } from "#screen/views";

export default class ActivityOrderEdit extends Page<OrderLineQuery> {
  private readonly line = this.query.listData ?? {};
  /**
   * The editor starts with the details the opener put into the line, which may be freshly picked
   * and not yet stored. No two rows should share a customer, hence the key.
   */
  private readonly editor = rowEditor(this, {
    rows: rowsOf(this.line.sumOrderDetails),
    uniqueBy: "customerId",
    read: () => listOrderDetails(this.line),
  });

  view(): TemplateResult {
    const { editor } = this;
    // A row without a customer name gets a placeholder title, so it can still be recognised and
    // removed.
    const cards = editor.cards((detail) => ({
      title: detail.customerName || "未指定客户",
      body: editor.numberRow(detail, "orderSum", "订货数量"),
      removable: true,
    }));
    // The head's total comes from the editor's rows, not from the line's orderSum, so it reflects
    // the quantities as edited.
    return html`
      ${navbar({ title: "编辑订货" })}
      ${content([orderHead(this.line, editor.total("orderSum")), cards])}
      ${bottomBar([
        { text: "添加客户", kind: "plain", onClick: () => this.add() },
        { text: "保存", onClick: () => this.save() },
      ])}`;
  }

  override backRule(): BackRule {
    return { button: { action: () => this.showList() } };
  }

  /**
   * The back button and a finished save both end here, so the user lands on the order list either
   * way.
   */
  private showList = () => returnTo("pages/mkma/activityOrderList", componentQuery(this.query));

  private async add(): Promise<void> {
    // A picker left without a choice may give nothing; the empty array then makes this an add of
    // no rows, where spreading undefined would throw.
    this.editor.add(...((await pickDetails(this.line)) ?? []));
  }

  private async save(): Promise<void> {
    // One row without a customer stops the whole save before anything is sent: with three rows of
    // which one lacks customerId, none of the three is saved.
    if (this.editor.rows.some(({ customerId }) => !customerId)) return void toast("客户不能为空", "tips");
    // The list is shown only once the service has accepted the line; after a failure the rows
    // remain on screen.
    await this.editor.save(async (details) => {
      await saveOrderLine(this.line, details);
      await this.showList();
    });
  }
}
