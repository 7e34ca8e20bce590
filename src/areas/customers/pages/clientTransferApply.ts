/** The list of customer transfers. */
import { html, type TemplateResult } from "lit-html";
import { listTransfers, searchTransfers } from "#areas/customers/transfer";
import { transferFilter } from "#areas/customers/transferFilter";
import { transferRow } from "#areas/customers/transferViews";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { continuedBy } from "#blocks/list/source";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class ClientTransferApplyPage extends Page<{ listType?: string }> {
  private readonly filter: Filter = listFilter(this, transferFilter, () => this.list.reloadFromTop());

  private readonly list = pagedList(this, {
    load: () => {
      const conditions = this.filter.getFilterData();
      const search = searchTransfers(conditions);
      return this.filter.isSet ? search : continuedBy(listTransfers(conditions), search);
    },
    row: (bill) => ({
      ...transferRow(bill),
      onClick: () => openPage(`pages/clientTransferMessage?customerId=${bill.id}&code=${bill.code ?? ""}`),
    }),
    // From the first refresh on, the filter's fields are sent even if they are empty.
    pull: () => this.filter.set(this.filter.values),
    end: "never",
  });

  view(): TemplateResult {
    const add = () => openPage("pages/clientTransferAdd?isNew=true", { fromPageUrl: this.page.url });
    return html`
      ${navbar({ title: "客户移交", right: [{ icon: "icon-newly", label: "新增移交单", onClick: add }] })}
      ${listBar({
        search: {
          text: "搜索备注",
          onClick: () => openPage("pages/clienteleSearch?listType=clientTransferApplyType"),
        },
        filter: this.filter,
      })}
      ${content(this.list.view())}`;
  }
}
