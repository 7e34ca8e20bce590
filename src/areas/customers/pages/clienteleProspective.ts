/** The prospects. Also the customer analysis's drill list. */

import type { Channel } from "#areas/customers/channel";
import { type Customer, type CustomerQuery, listProspects, searchProspects } from "#areas/customers/customer";
import { backToOpener, type CustomerListKind, CustomerListPage } from "#areas/customers/customerListPage";
import { prospectRow } from "#areas/customers/customerRows";
import { continuedBy } from "#blocks/list/source";
import { grouped } from "#screen/helpers/amounts";
import type { BackRule } from "#screen/page";
import { openPage } from "#screen/stack";

export default class ClienteleProspectivePage extends CustomerListPage {
  protected readonly kind: CustomerListKind = {
    listType: "potentialClientType",
    menuType: "6",
    noun: "潜在客户",
    count: (total) => `共 ${grouped(total)} 位潜在客户`,
    row: prospectRow,
  };
  protected override readonly isDrill = this.query.fromPage === "analysis" && this.query.protype === "33";

  protected heading() {
    return { title: "潜在客户" };
  }

  protected load(conditions: CustomerQuery) {
    const search = searchProspects(conditions);
    return this.filter.isSet ? search : continuedBy(listProspects(conditions), search);
  }

  protected open({ id, code }: Customer): void {
    const { protype } = this.query;
    void openPage("pages/clienteleProspectiveMessage", {
      protype,
      customerId: id,
      code,
      isFilter: this.filter.isSet,
    });
  }

  protected override add({ id, code }: Channel): void {
    void openPage("pages/clienteleProspectiveAdded?isNew=true", {
      channelId: id,
      templateId: code,
      protype: this.query.protype,
      fromPageUrl: this.page.url,
    });
  }

  override backRule(): BackRule {
    const { type, protype } = this.query;
    return {
      action: () => backToOpener(protype === "33" ? "11" : ""),
      button: { action: () => backToOpener(type) },
    };
  }
}
