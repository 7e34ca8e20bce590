/** Raises or edits a customer transfer. Saving it starts its approval too. */
import { html, type TemplateResult } from "lit-html";
import { transferApproval } from "#areas/customers/approval";
import { cancelRule, refreshList } from "#areas/customers/lists";
import {
  type CustomerTransferBill,
  createTransfer,
  customerKey,
  getTransfer,
  handedOver,
  transferAttachment,
  updateTransfer,
} from "#areas/customers/transfer";
import { transferredCustomers } from "#areas/customers/transferViews";
import { startApproval } from "#blocks/approval/workflow";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { SaveThenSubmit } from "#blocks/saveThenSubmit";
import { format } from "#core/dates";
import { isSessionEnd } from "#core/service";
import { person } from "#core/user";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

const LIST = "pages/clientTransferApply";

export default class ClientTransferAddPage extends Page<{
  isNew?: string;
  clientTransferData?: CustomerTransferBill;
  fromPageUrl?: string;
}> {
  private readonly edited = this.query.isNew === "true" ? undefined : this.query.clientTransferData;

  private readonly form = new PickerForm<CustomerTransferBill>(this, {
    record: this.edited,
    defaults: {
      ...(!this.edited?.personTrsId && { personTrsId: person().id, personTrs: person().name }),
      outDate: format(Date.now(), "yyyy-MM-dd"),
      attachments: [],
      state: 0,
    },
    sections: (row, bill) => [
      [
        row.readOnly("移交人", bill.personTrs, { error: !bill.personTrsId && "移交人不能为空!" }),
        row.picker("personAccId", "接收人", {
          required: true,
          name: "personAcc",
          pick: () =>
            pick("corpPages/newAgentOptions", {
              type: "personAcc",
              selectValue: { id: bill.personAccId ?? "" },
            }),
        }),
        row.date("outDate", "出库单移交日期", { required: true }),
      ],
      [
        row.picker("custtransferCusts", "移交客户", {
          required: true,
          placeholder: "请选择移交客户",
          pick: () => pick("pages/selectCustomer", { attachCustomers: bill.custtransferCusts }),
          value: (answer) => answer.selectCustomers,
          text: handedOver(bill).length ? `${handedOver(bill).length} 家` : "",
          below: transferredCustomers(bill),
        }),
      ],
      [
        row.textarea("remark", "备注"),
        row.photos("attachments", "附件", {
          item: (path) => transferAttachment(path, bill),
          pathOf: (attachment) => attachment.attachmentUrl,
        }),
      ],
    ],
  });

  private readonly saving = new SaveThenSubmit<CustomerTransferBill>({
    create: createTransfer,
    update: updateTransfer,
    read: getTransfer,
    rowKey: customerKey,
    onSaved: () => toast("保存成功", "success"),
    submit: ({ id, code }) =>
      startApproval({ process: transferApproval.process, comment: transferApproval.startComment, id, code }),
    // The stored bill can be submitted from its detail.
    onSubmitFailure: (failure) => !isSessionEnd(failure) && goBack({ url: LIST, force: true }),
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.form.isNew ? "新增客户移交单" : "编辑客户移交单" })}
      ${content(this.form.view())}
      ${bottomBar([{ text: "保存并提交", onClick: () => this.save() }])}`;
  }

  private save(): Promise<void> {
    return this.form.save(async (bill) => {
      const { id } = await this.saving.submit(bill);
      void toast("提交成功", "success");
      if (this.form.isNew) return goBack({ url: `${LIST}?listType=clientTransferApplyType`, force: true });
      refreshList(LIST);
      return goBack({ url: `pages/clientTransferMessage?customerId=${encodeURIComponent(id)}`, force: true });
    });
  }

  override backRule(): BackRule {
    return cancelRule(LIST, this.query.fromPageUrl);
  }
}
