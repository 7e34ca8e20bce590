/**
 * Ticks any number of the user's customers for the page that opened it:
 *
 *     openPage("pages/referCustomer", { selectedDatas: this.customers, afterConfirmSelection: (chosen) => … });
 */
import { html, type TemplateResult } from "lit-html";
import { listStaffCustomers, type StaffCustomer } from "#areas/customers/staffCustomer";
import { choiceList } from "#blocks/choice/choiceList";
import { Page } from "#screen/page";
import { currentPage, goBack } from "#screen/stack";
import { content, navbar, type RowOptions } from "#screen/views";

interface ReferCustomerQuery {
  selectedDatas?: StaffCustomer[];
  afterConfirmSelection?: (selected: StaffCustomer[]) => void;
}

export default class ReferCustomerController extends Page<ReferCustomerQuery> {
  static override pageName = "referCustomer";

  private readonly customers = choiceList<StaffCustomer>(this, {
    load: () => listStaffCustomers(),
    row: (customer) => this.referItemsTpl(customer),
    many: true,
    chosen: this.query.selectedDatas,
    done: (chosen) => this.confirm(chosen),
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

  /** The opener's own list takes the choice, but not before it is confirmed. */
  private confirm(chosen: StaffCustomer[]): void {
    // The second tap of a quick finger would leave the opener, too.
    if (currentPage() !== this.page) return;
    const { selectedDatas = [], afterConfirmSelection } = this.query;
    selectedDatas.splice(0, selectedDatas.length, ...chosen);
    afterConfirmSelection?.(selectedDatas);
    void goBack();
  }
}
