/** The user's retailers. */

import type { Customer } from "#areas/customers/customer";
import { customerRow } from "#areas/customers/customerRows";
import { type FormalListKind, FormalListPage } from "#areas/customers/formalListPage";
import { grouped } from "#screen/helpers/amounts";
import { openPage } from "#screen/stack";

export default class ClienteleRetailPage extends FormalListPage {
  protected readonly kind: FormalListKind = {
    listType: "retailClientType",
    titles: { all: "全部零售商", owner: "我负责的零售商" },
    titleClasses: { all: "retailAllTitle", owner: "retailTitle" },
    conditions: { size: 25, "search_EQ_channelType.code": "02" },
    menuType: "9",
    noun: "零售商",
    count: (total) => `共 ${grouped(total)} 家零售商`,
    row: customerRow,
  };

  protected open(customer: Customer): void {
    void openPage("pages/clienteleMessage", this.detailQuery(customer));
  }
}
