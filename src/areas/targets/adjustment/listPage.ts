/** The user's adjustment bills of one kind, and their search. */
import { html, type TemplateResult } from "lit-html";
import {
  type AdjustmentBill,
  type AdjustmentKind,
  listBills,
  searchBills,
} from "#areas/targets/adjustment/bill";
import { billRow } from "#areas/targets/adjustment/views";
import type { Filter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export interface BillQuery {
  saleApplyId?: string | null;
}

abstract class BillsPage extends Page {
  protected abstract readonly kind: AdjustmentKind;
  protected abstract openBill(query: BillQuery): unknown;

  protected readonly row = (bill: AdjustmentBill) =>
    billRow(this.kind, bill, (query) => this.openBill(query));
}

export abstract class AdjustmentListPage extends BillsPage {
  protected abstract readonly filter: Filter;
  protected abstract openSearch(): unknown;
  protected abstract addBill(): unknown;

  protected readonly list = pagedList(this, {
    load: () => listBills(this.kind, this.filter.getFilterData()),
    row: this.row,
    end: "short",
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: `${this.kind.name}调整`, right: [{ icon: "icon-newly", label: "新增", onClick: () => this.addBill() }] })}
      ${listBar({ search: { text: "搜索调整单", onClick: () => this.openSearch() }, filter: this.filter })}
      ${content(this.list.view())}`;
  }
}

export abstract class AdjustmentSearchPage extends BillsPage {
  /** Both kinds share one history. */
  private readonly search = keywordSearch<AdjustmentBill>(this, {
    historyKey: "targAdjustSearchHistory",
    dated: true,
    remembers: "answered",
    placeholder: "请输入单据号或客户名称",
    results: { load: (keyword) => searchBills(this.kind, keyword), row: this.row },
  });

  view(): TemplateResult {
    return this.search.pageView(`搜索${this.kind.name}调整单`);
  }
}
