/** Finds sales orders by a keyword, whatever their customer or date. */
import type { TemplateResult } from "lit-html";
import { type OrderSummary, orderKey, searchOrders } from "#areas/salesOrders/order";
import { orderRow } from "#areas/salesOrders/orderViews";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";

export default class IndentOrderSearchPage extends Page {
  private readonly search = keywordSearch<OrderSummary>(this, {
    historyKey: "indentOrderSearchHistory",
    dated: true,
    exact: true,
    placeholder: "订单号、客户或商品",
    results: {
      load: searchOrders,
      key: orderKey,
      row: (order) =>
        orderRow(order, () =>
          openPage("pages/indentDetailMessage", { indentOrderId: order.csaleorderId ?? "" }),
        ),
      endToast: "没有更多数据了",
    },
  });

  view(): TemplateResult {
    return this.search.pageView("搜索销售订单");
  }
}
