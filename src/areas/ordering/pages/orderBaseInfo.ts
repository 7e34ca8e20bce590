/** The order's contact and the day on which the dealer expects it. */
import type { TemplateResult } from "lit-html";
import { getContacts } from "#areas/ordering/order/sectionCalls";
import { SectionPage } from "#areas/ordering/order/sectionPage";
import type { BaseInfo } from "#areas/ordering/order/sections";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { format } from "#core/dates";
import { pickOne } from "#screen/pickers";

export default class OrderBaseInfoPage extends SectionPage<BaseInfo, { baseInfoData: BaseInfo }> {
  static override pageName = "BaseInfo";

  private readonly contacts = loadedRecord(this, { load: getContacts });

  protected readonly form = new PickerForm<BaseInfo>(this, {
    record: this.query,
    sections: (
      row,
      { agentName, dConfirmDate, cReceiveContacterPhone: phone, dSendDate, isHideSendData },
    ) => [
      [row.readOnly("客户", agentName), row.readOnly("订单日期", dConfirmDate)],
      [
        row.text("cReceiveContacter", "联系人", {
          maxLength: 50,
          button: this.contacts.value?.length
            ? { icon: "person_2", label: "选择联系人", onClick: () => this.pickContact() }
            : undefined,
        }),
        row.text("cReceiveContacterPhone", "联系电话", {
          keyboard: "tel",
          error: phone && !/(\d\D*){7}/.test(phone) && "联系电话有误，请重新输入",
        }),
        isHideSendData &&
          row.date("dSendDate", "期望收货日期", {
            error: dSendDate && dSendDate < format(Date.now(), "yyyy-MM-dd") && "期望收货日期不能早于今天",
          }),
      ],
    ],
  });

  override pageInit(): void {
    super.pageInit();
    void this.contacts.load();
  }

  private async pickContact(): Promise<void> {
    const options = (this.contacts.value ?? []).map((value) => ({
      value,
      text: [value.cFullName, value.cMobile].join(" "),
    }));
    const contact = await pickOne(options, { title: "选择联系人" });
    if (contact)
      this.form.assign({
        cReceiveContacter: contact.cFullName,
        cReceiveContacterPhone: contact.cMobile,
      });
  }

  protected answerOf(baseInfoData: BaseInfo) {
    return { baseInfoData };
  }

  view(): TemplateResult {
    return this.formView("基本信息", [this.form.view(), this.contacts.failureLine()]);
  }
}
