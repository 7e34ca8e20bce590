/** The customer applications with their approval state. */
import {
  type Customer,
  type CustomerQuery,
  listApplications,
  searchApplications,
} from "#areas/customers/customer";
import { type CustomerListKind, CustomerListPage } from "#areas/customers/customerListPage";
import { applicationRow } from "#areas/customers/customerRows";
import { continuedBy } from "#blocks/list/source";
import { openPage } from "#screen/stack";

export default class ClienteleApplyPage extends CustomerListPage {
  protected readonly kind: CustomerListKind = {
    listType: "applyClientType",
    menuType: "4",
    noun: "客户申请",
    row: applicationRow,
  };

  protected heading() {
    return { title: "客户申请" };
  }

  protected load(conditions: CustomerQuery) {
    const search = searchApplications(conditions);
    return this.filter.isSet ? search : continuedBy(listApplications(conditions), search);
  }

  protected open({ id, code }: Customer): void {
    const address = new URLSearchParams({ customerId: id ?? "", code: code ?? "" });
    void openPage(`pages/clienteleApplyMessage?${address}`, { isFilter: this.filter.isSet });
  }
}
