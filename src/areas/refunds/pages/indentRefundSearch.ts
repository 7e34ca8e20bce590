/** Finds refund applications by a keyword. */
import type { TemplateResult } from "lit-html";
import { type RefundApplication, searchRefunds } from "#areas/refunds/refund";
import { refundRow } from "#areas/refunds/refundViews";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";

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
    return this.search.pageView("搜索退票申请");
  }
}
