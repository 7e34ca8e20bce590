/** The user's retailers. */
import {
  type CustomerListKind,
  CustomerListPage,
  type CustomerListQuery,
} from "#areas/customers/customerListPage";

export default class ClienteleRetailPage extends CustomerListPage<CustomerListQuery> {
  static override pageName = "clienteleRetail";

  protected readonly kind: CustomerListKind = {
    listType: "retailClientType",
    titles: { all: "全部零售商", owner: "我负责的零售商" },
    titleClasses: { all: "retailAllTitle", owner: "retailTitle" },
    channels: { "search_EQ_channelType.code": "02" },
    size: 25,
    menuType: "9",
    detailPage: "pages/clienteleMessage",
  };
}
