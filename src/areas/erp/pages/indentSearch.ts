/** Finds the user's ERP applications of one kind by a keyword. */
import { html } from "lit-html";
import { creditKind } from "#areas/erp/credit/credit";
import type { ErpBill, ErpBillKind } from "#areas/erp/kind";
import { billRows, NO_MORE } from "#areas/erp/list";
import { priceKind } from "#areas/erp/price/price";
import { promotionKind } from "#areas/erp/promotion/promotion";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { type Host, Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

const searchOf = <Bill extends ErpBill>(host: Host, kind: ErpBillKind<Bill>, emptyToast?: string) =>
  keywordSearch<Bill>(host, {
    historyKey: kind.historyKey,
    placeholder: "请输入单号或客户名称",
    results: { ...billRows(kind), load: kind.search, end: "short", emptyToast },
  });

export default class indentSearchController extends Page<{ listType?: string }> {
  private readonly search = this.searchOfKind();

  private searchOfKind() {
    const { listType } = this.query;
    if (listType === "creditApply") return searchOf(this, creditKind);
    if (listType === "priceApply") return searchOf(this, priceKind, NO_MORE);
    return listType === "promotionApply" ? searchOf(this, promotionKind) : undefined;
  }

  view() {
    return html`${navbar({ title: "搜索" })}${this.search?.bar()}${content(this.search?.view() ?? emptytip())}`;
  }
}
