/** The stock of the chosen goods, by organisation and warehouse. */
import { html } from "lit-html";
import { availableOf, keeping, listStock, type Stock, sellableOf } from "#areas/erp/inquiries/stock";
import { stockCard } from "#areas/erp/inquiries/stockCard";
import { pagedList } from "#blocks/list/pagedList";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class GoodsTradeController extends Page<{ pk_materials?: string }> {
  private readonly list = pagedList<Stock>(this, {
    load: () =>
      keeping(
        listStock({ cusercode: "", pk_materials: this.query.pk_materials ?? "", ishproitems: false }, 15),
        (stock) => availableOf(stock).length > 0 || sellableOf(stock).length > 0,
        (hadRecords) => toast(hadRecords ? "该商品暂无库存!" : "商品暂无库存!", "tips"),
      ),
    row: (stock) => stockCard(stock, sellableOf(stock)),
    key: (stock) => stock,
    end: "empty",
    // With `respdata` the ERP system has refused the query itself, so a retry is of no use.
    onFailure: ({ reply, text }) => {
      if (reply["respdata"]) void toast(text, "error").then(() => goBack());
    },
  });

  view() {
    const refresh = { icon: "refresh", label: "刷新", onClick: () => this.list.reloadFromTop() };
    return html`${navbar({ title: "商品库存", right: [refresh] })}${content(this.list.view())}`;
  }
}
