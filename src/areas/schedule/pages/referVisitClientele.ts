/** The first step of planning a dealer visit: whom to visit. */
import { html, type TemplateResult } from "lit-html";
import { type Customer, listCustomers } from "#areas/customers/customer";
import { channelType, panel, several } from "#areas/schedule/recordFilters";
import { listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { listSearch } from "#blocks/search/listSearch";
import type { DateInput } from "#core/dates";
import { like } from "#core/service";
import { dotted } from "#core/texts";
import { currentOrganization } from "#core/user";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

const dealerFilter = panel(
  channelType("search_IN_customerBaseInfos.channelType.id"),
  several("search_IN_marketArea.id", "区域市场", "area"),
);

export default class ReferVisitClientelePage extends Page<{ plannedTime?: DateInput; homePageUrl?: string }> {
  static override pageName = "ReferVisitClientele";

  private readonly search = listSearch(this, { placeholder: "请输入客户名称", on: "key" }, () =>
    this.list.reloadFromTop(),
  );
  private readonly filter = listFilter(this, dealerFilter, () => this.list.reloadFromTop());

  private readonly list = pagedList<Customer>(this, {
    load: () =>
      listCustomers({
        search_LIKE_name: this.search.keyword && like(this.search.keyword),
        sort: "ts,desc",
        search_type: "1",
        ...this.filter.getFilterData(),
      }),
    row: (customer) => ({
      title: customer.name,
      lines: [dotted(customer.code, customer.channelTypeName), customer.detailAddr],
      onClick: () => this.plan(customer),
    }),
  });

  private plan({ id, code, name, detailAddr, channelTypeId }: Customer): void {
    const { plannedTime, homePageUrl } = this.query;
    const query = {
      ...{ plannedTime, homePageUrl, url: this.page.url, search: false },
      ...{ customerid: id, customerCode: code, customerName: name, address: detailAddr, channelTypeId },
      organizationId: currentOrganization().organizationId,
    };
    void openPage("pages/scheduleVisitClienteleAdd", query);
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "选择客户", right: [filterButton(this.filter)] })}
      ${this.search.view()}
      ${content(this.list.view())}`;
  }
}
