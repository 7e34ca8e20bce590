/** What the lists of customers, retailers, prospects and applications share: filter, search link and "+" menu. */
import { html, type TemplateResult } from "lit-html";
import { AddMenu } from "#areas/customers/addMenu";
import type { Channel } from "#areas/customers/channel";
import type { Customer, CustomerKind, CustomerQuery } from "#areas/customers/customer";
import { customerFilter } from "#areas/customers/customerFilter";
import { type CustomerAnalysisDrillQuery, drillList } from "#areas/customers/drillList";
import { isRetailerTemplate } from "#areas/customers/lookupTables";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import type { PagePath } from "#screen/links";
import { Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, type NavbarOptions, navbar, type RowOptions } from "#screen/views";

export interface CustomerListKind {
  /** As the search, the filter panel and the forms know it. */
  listType: CustomerKind;
  /** The service's name for the channels that can be added here. */
  menuType: string;
  /** What the texts call a record, and how they count them. */
  noun: string;
  count?: (total: number) => string;
  row: (customer: Customer) => RowOptions;
}

export interface CustomerListQuery extends CustomerAnalysisDrillQuery {
  listType?: string;
  /** Names the opener, which back returns to. */
  type?: string;
  protype?: string;
}

const OPENERS: Partial<Record<string, PagePath>> = {
  "11": "pages/analysisCustomerkhfx",
  "22": "pages/home",
  "33": "pages/moreWorkModule",
};

/** Reloads the opener that `type` names; for any other type it is a plain back. */
export function backToOpener(type = ""): Promise<boolean> {
  const url = OPENERS[type];
  return goBack(url ? { url, force: true } : undefined);
}

export abstract class CustomerListPage<Q extends CustomerListQuery = CustomerListQuery> extends Page<Q> {
  protected abstract readonly kind: CustomerListKind;
  protected abstract heading(): Pick<NavbarOptions, "title" | "center">;
  protected abstract load(conditions: CustomerQuery): Listing<Customer>;
  protected abstract open(customer: Customer): void;
  /** True when the customer analysis opened the page to show the customers behind a figure. */
  protected readonly isDrill: boolean = false;

  private madeFilter?: Filter;
  private addMenu?: AddMenu;

  protected readonly list = pagedList<Customer>(this, {
    load: () =>
      this.load({
        search_type: "1",
        search_EQ_isEnable: "1",
        search_EQ_isFrozen: "0",
        sort: "ts,desc",
        ...this.filter.getFilterData(),
      }),
    row: (customer) => ({ ...this.kind.row(customer), onClick: () => this.open(customer) }),
    end: "never",
    // From the first refresh on, the filter's fields are sent even if they are empty.
    pull: () => this.filter.set(this.filter.values),
  });

  private readonly drillView = drillList(this, (customer) => this.kind.row(customer));

  override async pageInit(): Promise<void> {
    if (this.isDrill) return;
    this.addMenu = new AddMenu(this.kind.menuType);
    await this.addMenu.load();
  }

  view(): TemplateResult {
    const { noun, count } = this.kind;
    if (this.isDrill) return this.drillView(`${noun}明细`);
    const { total } = this.list;
    return html`
      ${navbar({ ...this.heading(), right: [{ icon: "icon-newly", label: `新增${noun}`, onClick: () => this.popDisplay() }] })}
      ${listBar({
        search: { text: `搜索${noun}`, onClick: () => this.search() },
        filter: this.filter,
        count: total === undefined ? "" : count?.(total),
      })}
      ${content(this.list.view())}`;
  }

  /** Made on first use: a subclass's `kind` isn't set yet while this class's fields are. */
  protected get filter(): Filter {
    this.madeFilter ??= listFilter(this, customerFilter[this.kind.listType], () => this.list.reloadFromTop());
    return this.madeFilter;
  }

  protected search(): void {
    void openPage(`pages/clienteleSearch?listType=${this.kind.listType}`);
  }

  private async popDisplay(): Promise<void> {
    const channel = await this.addMenu?.ask();
    if (channel) this.add(channel);
  }

  protected add({ id, code }: Channel): void {
    const form = isRetailerTemplate(code) ? "pages/clienteleAdded" : "pages/clienteleApplyAdded";
    void openPage(`${form}?isNew=true`, {
      templateId: code,
      channelId: id,
      customerType: this.kind.listType,
      type: this.query.type,
      fromPageUrl: this.page.url,
    });
  }
}
