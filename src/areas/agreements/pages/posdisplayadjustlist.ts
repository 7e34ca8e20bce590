/** The list of display agreements. */
import { html, type TemplateResult } from "lit-html";
import { addTerminalButton, agreementRow, periodFilters } from "#areas/agreements/agreementRow";
import { listDisplayAgreements } from "#areas/agreements/displayAgreement";
import { type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { refer } from "#blocks/filter/refer";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { isOn } from "#core/nullable";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, navbar, tag } from "#screen/views";

const FILTER: FilterDefinition = {
  items: [
    ...periodFilters,
    refer({
      key: "search_IN_parentId",
      label: "上级机构",
      referType: "parentCustomer",
      multi: true,
      searchable: true,
    }),
  ],
  reopens: "blank",
  empty: "omit",
};

export default class PosDisplayAdjustListPage extends Page<{ selfPid?: string }> {
  static override pageName = "PosDisplayAdjustList";

  private readonly filter = listFilter(this, FILTER, () => this.list.reloadFromTop());
  private readonly list = pagedList(this, {
    load: () => listDisplayAgreements({ size: 15, ...this.filter.getFilterData() }),
    row: (agreement) => ({
      ...agreementRow(agreement, agreement.parentName),
      after: isOn(agreement.isPayfee) ? tag("付费陈列", "orange") : "",
      onClick: () => openPage("pages/posdisplayadjustdetail", { storeAdjustId: agreement.id }),
    }),
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "陈列协议列表", right: [addTerminalButton(this.page.url, this.query.selfPid)] })}
      ${listBar({
        search: {
          text: "搜索终端名称",
          onClick: () => openPage("pages/clienteleSearch?listType=DisplayAdjustFindTreminal"),
        },
        filter: this.filter,
        count: this.list.countText("份协议"),
      })}
      ${content(this.list.view())}`;
  }

  override backRule(): BackRule {
    return { action: () => goBack({ url: "pages/home", force: true }) };
  }
}
