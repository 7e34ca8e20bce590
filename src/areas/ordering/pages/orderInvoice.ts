/** The order's invoice. */
import type { TemplateResult } from "lit-html";
import { getInvoiceKinds } from "#areas/ordering/order/sectionCalls";
import { SectionPage } from "#areas/ordering/order/sectionPage";
import type { Invoice } from "#areas/ordering/order/sections";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { isOn } from "#core/nullable";
import { pickOne } from "#screen/pickers";

export default class OrderInvoicePage extends SectionPage<Invoice, { invoiceData: Invoice }> {
  static override pageName = "invoice";

  private readonly kinds = loadedRecord(this, { load: getInvoiceKinds });

  protected readonly form: PickerForm<Invoice> = new PickerForm<Invoice>(this, {
    record: this.query,
    sections: (row, { cInvoiceType, cTaxNum }) => {
      const kind = this.kinds.value?.find(({ cCode }) => cCode === cInvoiceType);
      const isSpecial = isOn(kind?.bSpecial);
      return [
        [
          row.picker("cInvoiceType", "发票类型", {
            name: "cInvoiceName",
            blocked: !this.kinds.value?.length && "暂无可选的发票类型",
            pick: () => this.pickKind(),
          }),
          row.text("cInvoiceTitle", "发票抬头", { required: true, maxLength: 100 }),
          row.text("cInvoiceContent", "发票内容", { maxLength: 100 }),
          row.text("cTaxNum", "税号", {
            required: isSpecial,
            error: cTaxNum && !/^[\dA-Z]{15,20}$/i.test(cTaxNum) && "税号应为15至20位数字或字母",
          }),
        ],
        {
          title: "开户银行",
          rows: [
            row.text("cBankName", "开户行", { required: isSpecial, maxLength: 100 }),
            row.text("cSubBankName", "支行", { maxLength: 100 }),
            row.text("cBankCode", "联行号", { keyboard: "numeric", maxLength: 20 }),
            row.text("cBankAccount", "银行账号", {
              required: isSpecial,
              keyboard: "numeric",
              maxLength: 40,
            }),
          ],
        },
      ];
    },
  });

  private async pickKind() {
    const options = (this.kinds.value ?? []).map(({ cCode, cName }) => ({ value: cCode, text: cName }));
    const id = await pickOne(options, { title: "发票类型", value: this.form.record.cInvoiceType });
    return id && { id, name: options.find(({ value }) => value === id)?.text };
  }

  protected answerOf(invoiceData: Invoice) {
    return { invoiceData };
  }

  view(): TemplateResult {
    const body = this.kinds.view(() => this.form.view());
    return this.formView("发票信息", body, Boolean(this.kinds.value));
  }
}
