/** The client firm's customers: all of them, the user's own, or those of the user's areas. */
import { html, type TemplateResult } from "lit-html";
import { distributionChannels } from "#areas/customers/channel";
import {
  type Customer,
  listAreaCustomers,
  listFirmCustomers,
  listOwnCustomers,
} from "#areas/customers/customer";
import { customerRow } from "#areas/customers/customerRows";
import { SCOPE } from "#areas/customers/formalListPage";
import { chips, formatChecklist } from "#blocks/filter/chips";
import { type Filter, type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { cache } from "#core/cache";
import { person } from "#core/user";
import { titleMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

const TITLES = { all: "全部客户", owner: "我负责的客户", area: "区域客户" };
type Scope = keyof typeof TITLES;

const channelChips = async () => formatChecklist(await distributionChannels());

const channelFilter: FilterDefinition = {
  items: [chips({ key: "channelTypeIds", label: "分销渠道", chips: channelChips })],
  reopens: "blank",
};

export default class FirmCustomersPage extends Page<{ type?: string }> {
  private scope: Scope = "all";
  private isNewestFirst = true;

  private readonly filter: Filter = listFilter(this, channelFilter, () => this.list.reloadFromTop());

  private readonly list = pagedList(this, {
    load: () => this.listing(),
    row: (customer) => ({
      ...customerRow(customer),
      onClick: () => openPage("pages/varnholt/clienteleMessage", { customerId: customer.id, customer }),
    }),
    end: "loaded",
  });

  /** Fetched ahead of the first tap; after a failure the panel asks for the channels itself. */
  override async pageInit(): Promise<void> {
    this.filter.setDataSource("channelTypeIds", await channelChips());
  }

  view(): TemplateResult {
    const { scope } = this;
    const center = titleMenu({
      entries: TITLES,
      chosen: scope,
      choose: (chosen) => this.switchListScope(chosen),
      className: scope === "owner" ? "clientTitle" : "clientAllTitle",
    });
    const sort = { text: "时间", isDescending: this.isNewestFirst, onClick: () => this.reverse() };
    return html`
      ${navbar({ title: "", center })}
      ${listBar({
        search: {
          text: "搜索客户",
          onClick: () => openPage("pages/clienteleSearch?listType=clenteleListType"),
        },
        filter: scope === "all" ? this.filter : undefined,
        sort: scope === "owner" ? undefined : sort,
      })}
      ${content(this.list.view())}`;
  }

  private listing(): Listing<Customer> {
    if (this.scope === "owner") return listOwnCustomers({ staffUserId: person().id });
    const conditions = { search_LIKE_name: "", sort: this.isNewestFirst ? "ts,desc" : "ts,asc" };
    if (this.scope === "area")
      return listAreaCustomers({ ...conditions, "search_EQ_marketArea.id": "", search_EQ_channelTypeId: "" });
    const channels = String(this.filter.getFilterData()["channelTypeIds"] ?? "");
    return listFirmCustomers({ ...conditions, search_EQ_channelTypeId: channels });
  }

  private switchListScope(scope: Scope): void {
    this.scope = scope;
    cache.set(SCOPE, scope);
    void this.list.restart();
  }

  private reverse(): void {
    this.isNewestFirst = !this.isNewestFirst;
    void this.list.reloadFromTop();
  }
}
