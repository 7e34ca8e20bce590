/** Shows what the filter panels that no list opens would hand over. */
import { html } from "lit-html";
import { receiptFilter } from "#areas/customers/spare/receiptFilter";
import { indentOrderFilter } from "#areas/erp/spare/olderBillFilter";
import { listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export default class SampleErpFiltersPage extends Page<{ kind?: Parameters<typeof indentOrderFilter>[0] }> {
  private readonly filter = listFilter(
    this,
    this.query.kind ? indentOrderFilter(this.query.kind) : receiptFilter,
    () => this.render(),
  );

  view() {
    return html`${navbar({ title: "筛选", right: [filterButton(this.filter)] })}
      ${content(html`<output>${JSON.stringify(this.filter.getFilterData())}</output>`)}`;
  }
}
