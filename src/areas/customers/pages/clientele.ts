/** The user's customers, of every channel but the retailers'. Also the customer analysis's drill list. */

import type { Customer } from "#areas/customers/customer";
import { customerRow } from "#areas/customers/customerRows";
import { type FormalListKind, FormalListPage } from "#areas/customers/formalListPage";
import { grouped } from "#screen/helpers/amounts";
import { openPage } from "#screen/stack";

export default class ClientelePage extends FormalListPage {
  protected readonly kind: FormalListKind = {
    listType: "commonClientType",
    titles: { all: "全部客户", owner: "我负责的客户" },
    titleClasses: { all: "clientAllTitle", owner: "clientTitle" },
    conditions: { size: 15, "search_NOTEQ_channelType.code": "02" },
    menuType: "2",
    noun: "客户",
    count: (total) => `共 ${grouped(total)} 位客户`,
    row: customerRow,
  };

  protected open(customer: Customer): void {
    // Nothing can be edited there, so back returns to the list as it was.
    void openPage("pages/clienteleMessage", { ...this.detailQuery(customer), isFilter: true });
  }
}
