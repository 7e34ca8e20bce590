/** The list of formal customers and that of retailers: all of them, or those the user is responsible for. */
import {
  type Customer,
  type CustomerQuery,
  type CustomerScope,
  listCustomers,
  searchCustomers,
} from "#areas/customers/customer";
import { backToOpener, type CustomerListKind, CustomerListPage } from "#areas/customers/customerListPage";
import { cache } from "#core/cache";
import { titleMenu } from "#screen/menus";
import type { BackRule } from "#screen/page";
import { openPage } from "#screen/stack";

export interface FormalListKind extends CustomerListKind {
  titles: Record<CustomerScope, string>;
  titleClasses: Record<CustomerScope, string>;
  /** The page size, and what makes a customer one of this list. */
  conditions: CustomerQuery;
}

/** Where the chosen scope is kept until the user leaves the list by back. Other customer lists start with it, too. */
export const SCOPE = "clientCatelog-type";

export abstract class FormalListPage extends CustomerListPage {
  protected abstract override readonly kind: FormalListKind;
  protected override readonly isDrill = this.query.fromPage === "analysis" && this.query.type === "11";
  // The client firm's list also stores the scope "area", which these lists don't have.
  private scope: CustomerScope = cache.get(SCOPE) === "owner" ? "owner" : "all";

  protected heading() {
    const center = titleMenu({
      entries: this.kind.titles,
      chosen: this.scope,
      choose: (scope) => this.switchListScope(scope),
      className: this.kind.titleClasses[this.scope],
    });
    return { title: "", center };
  }

  protected load(conditions: CustomerQuery) {
    const service = this.filter.isSet ? searchCustomers : listCustomers;
    return service({ ...conditions, search_dataType: this.scope, ...this.kind.conditions });
  }

  protected detailQuery({ id, code }: Customer) {
    return {
      type: this.query.type,
      customerId: id,
      code,
      isFilter: this.filter.isSet,
      fromPageUrl: this.page.url,
    };
  }

  private switchListScope(scope: CustomerScope): void {
    this.scope = scope;
    cache.set(SCOPE, scope);
    this.filter.set(this.filter.values);
    void this.list.restart();
  }

  protected override search(): void {
    void openPage(`pages/clienteleSearch?listType=${this.kind.listType}&search_dataType=${this.scope}`);
  }

  override backRule(): BackRule {
    return { action: () => this.leave() };
  }

  private leave(): void {
    const { type = "", protype } = this.query;
    const isFromModules = protype === "22" && !["11", "22"].includes(type);
    cache.del(SCOPE);
    void backToOpener(isFromModules ? "33" : type);
  }
}
