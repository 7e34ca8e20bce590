/** Raises a refund application for a sales order, or changes the reason of one. Saving starts its approval too. */
import { html, type TemplateResult } from "lit-html";
import { erpTime, timeOf } from "#areas/erp/values";
import { refundApproval } from "#areas/refunds/approval";
import {
  changeReason,
  createRefund,
  getRefund,
  type RefundApplication,
  refundFor,
  updateRefund,
} from "#areas/refunds/refund";
import { goodsFacts, orderFacts } from "#areas/refunds/refundViews";
import { findRefundId, getOrder } from "#areas/salesOrders/order";
import { startApproval } from "#blocks/approval/workflow";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { SaveThenSubmit } from "#blocks/saveThenSubmit";
import { department } from "#core/user";
import { ask, toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { bottomBar, content, fact, navbar, type Part, section } from "#screen/views";

export default class IndentRefundPage extends Page<{
  indentOrderId?: string;
  indentRefundDataJSON?: string;
}> {
  private readonly openedAt = erpTime();

  private readonly edited: RefundApplication | null = JSON.parse(this.query.indentRefundDataJSON || "null");

  private readonly form: PickerForm<RefundApplication> = new PickerForm<RefundApplication>(this, {
    record: this.edited,
    sections: (row, refund) => [
      [
        !this.form.isNew && row.readOnly("单据号", refund.code),
        row.readOnly("申请部门", this.form.isNew ? department().name : refund.areaName),
        row.readOnly("销售组织", refund.personOrgname),
        row.readOnly("申请日期", timeOf(refund.applyDate) || this.openedAt),
        row.textarea("reason", "申请原因", {
          placeholder: "请输入申请原因",
          required: "申请原因不能为空",
        }),
      ],
    ],
  });

  /** An edit shows and saves the record's own figures; it takes only the order's type from here. */
  private readonly order = loadedRecord(this, {
    load: () => getOrder(this.query.indentOrderId),
    onLoad: (order) => this.form.isNew && this.form.assign(refundFor(order, this.query.indentOrderId)),
  });

  private readonly step = this.form.isNew ? "退票申请单提交" : "退票申请单修改";

  private readonly saving = new SaveThenSubmit<RefundApplication>({
    create: createRefund,
    update: (refund) => (this.form.isNew ? changeReason(refund) : updateRefund(refund)),
    // An order has only one refund application, so that a create without an answer can be looked up.
    find: async ({ saleorderCode }) => ({ id: await findRefundId(saleorderCode ?? "") }),
    // The new reason is stored, and the page below would still show the old one.
    onSubmitFailure: () => refreshPage("pages/indentRefundMessage"),
    noIdText: `${this.step}失败`,
    submit: ({ id, code }) =>
      startApproval({ process: refundApproval.process, comment: refundApproval.startComment, id, code }),
    read: getRefund,
    stateOf: ({ stateCode }) => stateCode,
  });

  override pageInit(): void {
    void this.order.load();
  }

  view(): TemplateResult {
    const { isNew } = this.form;
    return html`
      ${navbar({ title: isNew ? "退票申请" : "编辑退票申请" })}
      ${content(isNew ? this.order.view(() => this.body()) : this.body())}
      ${bottomBar([{ text: "提交", hidden: isNew && !this.order.value, onClick: () => this.submit() }])}`;
  }

  private body(): Part {
    const { record } = this.form;
    const type = this.order.value?.ctrantype_name;
    return [
      this.form.view(),
      section("订单信息", [orderFacts(record), type && fact("订单类型", type)]),
      section("商品信息", goodsFacts(record)),
    ];
  }

  private async submit(): Promise<void> {
    if (!this.form.check() || !(await ask("您确定提交此退票申请单？", "温馨提示"))) return;
    await this.form.save(async (refund) => {
      if (!refund.id) refund.applyDate = erpTime();
      const { id } = await this.saving.submit(refund);
      await toast(`${this.step}成功`, "success");
      if (this.form.isNew) await goBack({ url: "pages/indentRefundList", force: true });
      else await goBack({ url: "pages/indentRefundMessage", query: { indentItemId: id }, force: true });
    });
  }
}
