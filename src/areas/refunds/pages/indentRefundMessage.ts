/** A refund application with its approval: its owner withdraws, edits or deletes it, approvers decide on it. */
import { html, type TemplateResult } from "lit-html";
import { startsUnfolded } from "#areas/erp/detail";
import { statusTag } from "#areas/erp/status";
import { textOf, timeOf } from "#areas/erp/values";
import { refundApproval } from "#areas/refunds/approval";
import { deleteRefund, getRefund, type RefundApplication } from "#areas/refunds/refund";
import { goodsFacts, orderFacts } from "#areas/refunds/refundViews";
import { billDetail } from "#blocks/approval/billDetail";
import { appUser } from "#core/user";
import { ask } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { fact, foldingSection, type Part, section } from "#screen/views";

export default class IndentRefundMessagePage extends Page<{ indentItemId?: string; from?: string }> {
  private readonly isFromSearch = this.query.from === "indentRefundSearch";

  private readonly bill = billDetail(this, {
    title: "退票申请单",
    approval: refundApproval,
    approvalBill: ({ id, code, stateCode, creatorId }) => ({
      id,
      code,
      state: stateCode,
      isCreator: Boolean(creatorId) && String(creatorId) === String(appUser().id),
    }),
    ownerId: this.query.indentItemId,
    load: getRefund,
    list: "pages/indentRefundList",
    edit: (refund) =>
      openPage("pages/indentRefund", {
        indentOrderId: refund.saleorderId ?? "",
        indentRefundDataJSON: JSON.stringify(refund),
      }),
    delete: {
      send: deleteRefund,
      confirm: () => ask("确认删除此单据？", "", "删除"),
      doneText: "退票申请单删除成功!",
    },
    ownerBack: this.isFromSearch ? "previous" : "list",
    approverBack: "inbox",
  });

  /** The key returns to the page that opened the refund, such as its order or a message. */
  override backRule(): BackRule {
    return { action: () => goBack(), button: { action: () => this.bill.back() } };
  }

  view(): TemplateResult {
    return this.bill.view((refund) => this.refundView(refund));
  }

  private refundView(refund: RefundApplication): Part {
    const startsOpen = startsUnfolded();
    return [
      section(
        html`<span class="num">${refund.code}</span>`,
        [
          fact("申请部门", textOf(refund.areaName)),
          fact("销售组织", textOf(refund.personOrgname)),
          fact("申请日期", timeOf(refund.applyDate)),
          fact("申请原因", refund.reason),
        ],
        statusTag("RefundList", refund.stateCode),
      ),
      foldingSection("订单信息", orderFacts(refund), startsOpen),
      foldingSection("商品信息", goodsFacts(refund), startsOpen),
    ];
  }
}
