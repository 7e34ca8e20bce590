/** The fees or the sales of one execution bill. */
import { html, type TemplateResult } from "lit-html";
import { type BillLine, listFees, listSales } from "#areas/execution/summary";
import { pagedList } from "#blocks/list/pagedList";
import type { Maybe } from "#core/nullable";
import { grouped, yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { content, navbar, type RowOptions } from "#screen/views";

interface Query {
  /** "销量", or else the fees. */
  pageType?: string;
  inspectBaseId?: Maybe<string>;
}

const saleRow = ({ productInfoId_name: goods, num, amount }: BillLine): RowOptions => ({
  title: goods,
  after: yuan(amount || 0),
  lines: [`数量 ${grouped(num || 0)}`],
});

const feeRow = ({
  productInfoId_name: goods,
  ext17_Name: style,
  ext11: cash,
  num,
  amount,
}: BillLine): RowOptions => ({
  title: goods || style,
  after: yuan(Number(amount) ? amount : cash),
  lines: [
    goods && style,
    Number(num) ? `数量 ${num}` : "",
    Number(amount) && Number(cash) ? `现金 ${yuan(cash)}` : "",
  ],
});

export default class VHCostAndSalesPage extends Page<Query> {
  static override pageName = "VHCostAndSalesController";

  private readonly isSales = this.query.pageType === "销量";
  private readonly list = pagedList<BillLine>(this, {
    load: () => (this.isSales ? listSales : listFees)({ inspectBaseId: this.query.inspectBaseId }),
    row: this.isSales ? saleRow : feeRow,
  });

  view(): TemplateResult {
    return html`${navbar({ title: this.query.pageType || "费用" })}${content(this.list.view())}`;
  }
}
