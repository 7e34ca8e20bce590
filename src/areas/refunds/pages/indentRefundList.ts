/** The user's refund applications. A new one is raised from its sales order. */
import { html, type TemplateResult } from "lit-html";
import { billFilter } from "#areas/erp/billFilter";
import { filterRefunds, listRefunds } from "#areas/refunds/refund";
import { refundRow } from "#areas/refunds/refundViews";
import { listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class IndentRefundListPage extends Page {
  private readonly filter = listFilter(this, billFilter("RefundList"), (): unknown =>
    this.list.reloadFromTop(),
  );

  private readonly list = pagedList(this, {
    load: () => (this.filter.isSet ? filterRefunds(this.filter.getFilterData()) : listRefunds()),
    end: "empty",
    row: (refund) =>
      refundRow(refund, () => openPage("pages/indentRefundMessage", { indentItemId: refund.id ?? "" })),
  });

  view(): TemplateResult {
    const search = { text: "搜索退票申请", onClick: () => openPage("pages/indentRefundSearch") };
    return html`${navbar({ title: "退票申请" })}${listBar({ search, filter: this.filter })}${content(this.list.view())}`;
  }
}
