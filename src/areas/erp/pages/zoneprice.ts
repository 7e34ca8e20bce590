/** The zone prices that fit the query; each row leads to its goods' stock. */
import { html } from "lit-html";
import { listZonePrices, type ZonePrice, type ZonePriceQuery } from "#areas/erp/inquiries/zonePrice";
import { NO_MORE } from "#areas/erp/list";
import { line } from "#areas/erp/values";
import { pagedList } from "#blocks/list/pagedList";
import { yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar, type RowOptions } from "#screen/views";

const priceRow = ({ id, ...row }: ZonePrice): RowOptions => ({
  title: row.material_name,
  after: html`<b class="num">${yuan(row.price)}</b>`,
  lines: [
    line(row.material_spec, row.customer_name || row.area_name),
    line(row.transport_name, row.address_name, row.pricepolicy_name),
  ],
  button: id
    ? { text: "库存", onClick: () => openPage("pages/goodstrade", { pk_materials: id }) }
    : undefined,
});

export default class ZonePriceController extends Page<ZonePriceQuery> {
  static override pageName = "ZonePrice";

  private readonly list = pagedList<ZonePrice>(this, {
    load: () => listZonePrices(this.query),
    row: priceRow,
    // One article has many prices.
    key: (price) => price,
    end: "empty",
    endToast: NO_MORE,
    emptyToast: NO_MORE,
  });

  view() {
    return html`${navbar({ title: "区域价格" })}${content(this.list.view())}`;
  }
}
