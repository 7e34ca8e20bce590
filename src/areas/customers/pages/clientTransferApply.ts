/** The list of customer transfers. */
import { html, type TemplateResult } from "lit-html";
import { listTransfers, searchTransfers } from "#areas/customers/transfer";
import { transferConditions, transferFilter } from "#areas/customers/transferFilter";
import { transferRow } from "#areas/customers/transferViews";
import { isFiltered, type PanelValues } from "#blocks/filter/field";
import { openPanel } from "#blocks/filter/openPanel";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { continuedBy } from "#blocks/list/source";
import { Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class ClientTransferApplyPage extends Page<{ listType?: string }> {
  static override pageName = "clientTransferApply";

  /** Unset until the first refresh: the first load sends no conditions, not even empty ones. */
  private filter?: PanelValues;

  private readonly list = pagedList(this, {
    load: () => {
      const conditions = this.filter && transferConditions(this.filter);
      const search = searchTransfers(conditions);
      return this.isFiltered ? search : continuedBy(listTransfers(conditions), search);
    },
    row: (bill) => ({
      ...transferRow(bill),
      onClick: () => openPage(`pages/clientTransferMessage?customerId=${bill.id}&code=${bill.code ?? ""}`),
    }),
    pull: () => {
      this.filter ??= {};
    },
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
        filter: { isSet: this.isFiltered, onClick: () => this.openFilter() },
      })}
      ${content(this.list.view())}`;
  }

  private get isFiltered(): boolean {
    return isFiltered(this.filter ?? {});
  }

  private async openFilter(): Promise<void> {
    const filter = await openPanel(transferFilter, this.filter);
    if (!filter) return;
    this.filter = filter;
    void this.list.reload();
  }

  override pageBackAction(): void {
    void goBack({ url: "pages/moreWorkModule", force: true });
  }
}
