/** The list of customers and that of retailers: one page with two sets of settings. */

import { html, type TemplateResult } from "lit-html";
import { AddMenu } from "#areas/customers/addMenu";
import {
  addressOf,
  type Customer,
  type CustomerQuery,
  type CustomerScope,
  listCustomers,
  searchCustomers,
} from "#areas/customers/customer";
import { customerFilter } from "#areas/customers/customerFilter";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { cache } from "#core/cache";
import type { PagePath } from "#screen/links";
import { titleMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, navbar, type RowOptions, tag } from "#screen/views";

export interface CustomerListKind {
  /** As the search, the filter panel and the forms know it. */
  listType: keyof typeof customerFilter;
  titles: Record<CustomerScope, string>;
  titleClasses: Record<CustomerScope, string>;
  /** The conditions that make a customer one of this list. */
  channels: CustomerQuery;
  size: number;
  /** The service's name for the channels that can be added here. */
  menuType: string;
  detailPage: PagePath;
}

export interface CustomerListQuery {
  /** Who opened the list, and so where back leads. */
  type?: string;
  protype?: string;
}

const OPENERS: Partial<Record<string, PagePath>> = {
  "11": "pages/analysisCustomerkhfx",
  "22": "pages/home",
  "33": "pages/moreWorkModule",
};

/** The chosen scope outlives the page until the list is left by back; other lists start with it, too. */
const SCOPE = "clientCatelog-type";

const RETAILER = "02";

export abstract class CustomerListPage<Q extends CustomerListQuery> extends Page<Q> {
  protected abstract readonly kind: CustomerListKind;
  private scope = cache.get<CustomerScope>(SCOPE) ?? "all";
  private madeFilter?: Filter;
  private addMenu?: AddMenu;

  protected readonly list = pagedList(this, {
    load: () => (this.filter.isSet ? searchCustomers : listCustomers)(this.conditions),
    row: (customer) => ({ ...customerRow(customer), onClick: () => this.open(customer) }),
    end: "never",
    // From the first refresh on, the filter's fields are sent even if they are empty.
    pull: () => this.filter.set(this.filter.values),
  });

  override pageInit(): void {
    this.addMenu = new AddMenu(this.kind.menuType);
    void this.addMenu.load();
  }

  view(): TemplateResult {
    return html`
      ${navbar({
        title: "",
        center: titleMenu({
          entries: this.kind.titles,
          chosen: this.scope,
          choose: (scope) => this.switchListScope(scope),
          className: this.kind.titleClasses[this.scope],
        }),
        right: [{ icon: "icon-newly", label: "新增客户", onClick: () => this.popDisplay() }],
      })}
      ${listBar({
        search: { text: "搜索客户", onClick: () => this.search() },
        filter: this.filter,
        count: this.list.total === undefined ? "" : `共 ${this.list.total} 位客户`,
      })}
      ${content(this.list.view())}`;
  }

  private get conditions(): CustomerQuery {
    return {
      size: this.kind.size,
      search_type: "1",
      search_EQ_isEnable: "1",
      search_EQ_isFrozen: "0",
      sort: "ts,desc",
      search_dataType: this.scope,
      ...this.kind.channels,
      ...this.filter.getFilterData(),
    };
  }

  /** Made on first use: a subclass's `kind` isn't set yet while this class's fields are. */
  private get filter(): Filter {
    this.madeFilter ??= listFilter(this, customerFilter[this.kind.listType], () => this.list.reloadFromTop());
    return this.madeFilter;
  }

  private switchListScope(scope: CustomerScope): void {
    this.scope = scope;
    cache.set(SCOPE, scope);
    void this.list.refresh();
  }

  private search(): void {
    void openPage(`pages/clienteleSearch?listType=${this.kind.listType}&search_dataType=${this.scope}`);
  }

  private open({ id, code }: Customer): void {
    const { type } = this.query;
    void openPage(this.kind.detailPage, {
      type,
      customerId: id,
      code,
      isFilter: this.filter.isSet,
      fromPageUrl: this.page.url,
    });
  }

  private async popDisplay(): Promise<void> {
    const channel = await this.addMenu?.ask();
    if (!channel) return;
    const form = channel.code === RETAILER ? "pages/clienteleAdded" : "pages/clienteleApplyAdded";
    void openPage(`${form}?isNew=true`, {
      templateId: channel.code,
      channelId: channel.id,
      customerType: this.kind.listType,
      type: this.query.type,
      fromPageUrl: this.page.url,
    });
  }

  override backRule(): BackRule {
    return { action: () => this.leave() };
  }

  private leave(): void {
    const { type = "", protype } = this.query;
    const opener = OPENERS[type] ?? (protype === "22" ? OPENERS["33"] : undefined);
    cache.del(SCOPE);
    void goBack(opener ? { url: opener, force: true } : {});
  }
}

export const customerRow = (customer: Customer): RowOptions => ({
  title: customer.name,
  after: customer.channelTypeName && tag(customer.channelTypeName),
  lines: [[customer.code, customer.linkman, customer.mobile].filter(Boolean).join("　"), addressOf(customer)],
});
