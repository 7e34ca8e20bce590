/**
 * Ticks any number of the user's customers for the page that opened it:
 *
 *     const customers = await pick("pages/referCustomer", { selectedDatas: this.customers });
 */
import { html, type TemplateResult } from "lit-html";
import { listStaffCustomers, type StaffCustomer } from "#areas/pickers/staffCustomer";
import { choiceList } from "#blocks/choice/choiceList";
import { PickerPage } from "#blocks/optionPicker/pick";
import { content, navbar, type RowOptions } from "#screen/views";

interface ReferCustomerQuery {
  selectedDatas?: StaffCustomer[];
}

export default class ReferCustomerController extends PickerPage<ReferCustomerQuery, StaffCustomer[]> {
  private readonly customers = choiceList<StaffCustomer>(this, {
    load: () => listStaffCustomers(),
    row: (customer) => this.referItemsTpl(customer),
    many: true,
    chosen: this.query.selectedDatas,
    done: (chosen) => this.handBack(chosen),
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "选择客户" })}
      ${content(this.customers.view(), "ui-refer-list")}
      <div class="ui-multiselect-toolbar">${this.customers.bar("okbtn")}</div>`;
  }

  private referItemsTpl({ name, code }: StaffCustomer): RowOptions {
    return { title: name, lines: [code], className: "ui-refer-item" };
  }
}
