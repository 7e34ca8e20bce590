/** Finds refund applications by a keyword. */
import { html, type TemplateResult } from "lit-html";
import { type RefundApplication, searchRefunds } from "#areas/refunds/refund";
import { refundRow } from "#areas/refunds/refundViews";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class IndentRefundSearchPage extends Page {
  private readonly search = keywordSearch<RefundApplication>(this, {
    historyKey: "indentRefundSearchHistory",
    dated: true,
    exact: true,
    placeholder: "单据号、订单号或客户",
    results: {
      load: searchRefunds,
      end: "empty",
      row: (refund) =>
        refundRow(refund, () =>
          openPage("pages/indentRefundMessage?from=indentRefundSearch", { indentItemId: refund.id ?? "" }),
        ),
    },
  });

  view(): TemplateResult {
    return html`${navbar({ title: "搜索退票申请" })}${this.search.bar()}${content(this.search.view())}`;
  }
}
