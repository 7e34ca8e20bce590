/** Enters which customers ordered how much of one product. */

import { html, type TemplateResult } from "lit-html";
import { componentQuery, returnTo } from "#areas/activities/componentPages";
import { refuseLocked } from "#areas/activities/lockedBill";
import {
  listOrderDetails,
  listOrderLines,
  type SumOrderDetail,
  type SumOrderProduct,
  saveOrderLine,
} from "#areas/activities/orders/order";
import { type OrderLineQuery, orderHead, pickDetails } from "#areas/activities/orders/orderPages";
import { refuseIfRecordChanged, sendChange } from "#blocks/changedRecord";
import { rowsOf } from "#blocks/list/source";
import { rowEditor } from "#blocks/rowEditor/rowEditor";
import { LostSaves } from "#core/lostSaves";
import { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { bottomBar, content, navbar } from "#screen/views";

export default class ActivityOrderEdit extends Page<OrderLineQuery> {
  private readonly line = this.query.listData ?? {};
  private readonly lost = new LostSaves<SumOrderProduct>();
  private readonly editor = rowEditor(this, {
    rows: rowsOf(this.line.sumOrderDetails),
    isStored: ({ id }) => Boolean(id),
    uniqueBy: "customerId",
  });

  view(): TemplateResult {
    const { editor } = this;
    const cards = editor.cards((detail) => ({
      title: detail.customerName || "未指定客户",
      body: editor.numberRow(detail, "orderSum", "订货数量"),
      removable: true,
    }));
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

  private showList = () => returnTo("pages/mkma/activityOrderList", componentQuery(this.query));

  private async add(): Promise<void> {
    this.editor.add(...((await pickDetails(this.line)) ?? []));
  }

  private save = () =>
    this.write(async () => {
      if (this.editor.rows.some(({ customerId }) => !customerId)) return void toast("客户不能为空", "tips");
      try {
        await refuseLocked(this.query);
        await this.refuseIfChanged();
        const sumOrderDetails = this.lost.any ? await this.repeatedDetails() : this.editor.toSave();
        await sendChange(this.lost, { sumOrderDetails }, () => saveOrderLine(this.line, sumOrderDetails));
      } catch (failure) {
        if (failure instanceof ServiceError && failure.text) return void toast(failure.text, "tips");
        throw failure;
      }
      await this.showList();
    });

  private async refuseIfChanged(): Promise<void> {
    const lines = await listOrderLines(this.query.sumApplyId);
    const latest = lines.find(({ id }) => id === this.line.id) ?? {};
    // A line without details opens with the customers that the user has picked.
    const sumOrderDetails = rowsOf(this.line.sumOrderDetails).filter(({ id }) => id);
    const lists = { sumOrderDetails: ["customerId", "orderSum"] };
    refuseIfRecordChanged(this.lost, { sumOrderDetails }, latest, { fields: [], lists });
  }

  private async repeatedDetails(): Promise<SumOrderDetail[]> {
    return this.lost.repeatedRows(this.editor.toSave(), await listOrderDetails(this.line), {
      fields: ["customerId", "orderSum"],
      before: rowsOf(this.line.sumOrderDetails),
      rows: ({ sumOrderDetails }) => rowsOf(sumOrderDetails),
    });
  }
}
