/** The stock of the chosen promotional goods; each available quantity can be applied for. */
import { html } from "lit-html";
import {
  type Available,
  availableOf,
  keeping,
  listStock,
  onHandOf,
  type Stock,
} from "#areas/erp/inquiries/stock";
import { stockCard } from "#areas/erp/inquiries/stockCard";
import type { PromotionBillRow } from "#areas/erp/promotion/promotion";
import { erpUser } from "#blocks/erpGateway";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class ProInventoryController extends Page<{ pk_materials?: string }> {
  private readonly list: PagedList<Stock> = pagedList<Stock>(this, {
    load: () =>
      keeping(
        listStock(
          {
            cusercode: erpUser(),
            pk_materials: this.query.pk_materials ?? "",
            ishproitems: true,
            isenble: 1,
          },
          25,
        ),
        (stock) => availableOf(stock).length > 0,
        (hadRecords) => toast(hadRecords ? "商品无库存!" : "助促销品库存为空", "tips"),
      ),
    row: (stock) => stockCard(stock, onHandOf(stock), (from) => this.apply(stock, from)),
    key: (stock) => stock,
    end: "empty",
  });

  private apply({ pk_material }: Stock, from: Available): void {
    const bvos = this.list.rows
      .filter((one) => one.pk_material === pk_material)
      .map((one) => preparedRow(one, from));
    void openPage(
      "pages/indentPromotionAdded?isNew=false&isActivity=false&isProinventory=true&from=proinventory",
      {
        promoData: { bvos },
      },
    );
  }

  view() {
    const refresh = { icon: "refresh", label: "刷新", onClick: () => this.list.reloadFromTop() };
    return html`${navbar({ title: "助促销品库存", right: [refresh] })}${content(this.list.view())}`;
  }
}

const preparedRow = (stock: Stock, from: Available): PromotionBillRow => ({
  cmaterialcode: stock.material_code,
  cmaterialname: stock.material_name,
  cmaterialspec: stock.material_spec,
  cmaterialtype: stock.material_type,
  cmaterialunit: stock.material_unit,
  csendstockorgid: from.orgcode,
  csendstockorgname: from.orgname,
  natpnum: from.natpnum,
});
