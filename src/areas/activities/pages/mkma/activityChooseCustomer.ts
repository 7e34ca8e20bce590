/** Chooses the customer who hosts an activity; retailers can't. */
import { html, type TemplateResult } from "lit-html";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import { type Customer, type CustomerQuery, listCustomers, searchCustomers } from "#areas/customers/customer";
import { joined } from "#blocks/filter/field";
import { listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { PickerPage } from "#blocks/optionPicker/pick";
import { listSearch } from "#blocks/search/listSearch";
import type { Nullable } from "#core/nullable";
import { dotted } from "#core/texts";
import { content, navbar } from "#screen/views";

type Answer = Nullable<
  Record<"id" | "code" | "text" | "type" | "marketAreaId" | "marketAreaName" | "marketAreaCode", string>
>;

const HOSTS: CustomerQuery = {
  size: 25,
  sort: "ts,desc",
  search_type: "1",
  search_dataType: "all",
  search_EQ_isEnable: "1",
  search_EQ_isFrozen: "0",
  "search_NOTEQ_channelType.code": "02",
};

export default class ActivityChooseCustomerPage extends PickerPage<{ type?: string }, Answer> {
  static override pageName = "ActivityChooseCustomer";

  private readonly reload = () => this.list.reloadFromTop();
  private readonly search = listSearch(this, { placeholder: "请输入客户名称或编码" }, this.reload);
  private readonly filter = listFilter(this, activityCommonFilter.chooseCustomerType, this.reload);

  private readonly list: PagedList<Customer> = pagedList(this, {
    load: () => {
      const { pattern, keyword } = this.search;
      const query: CustomerQuery = pattern
        ? { ...HOSTS, search_type: "2", search_name_union: keyword }
        : HOSTS;
      const channelTypeIds = joined(this.filter.values["agentType"]);
      return channelTypeIds ? searchCustomers({ ...query, channelTypeIds }) : listCustomers(query);
    },
    row: (customer) => ({
      title: customer.name,
      lines: [dotted(customer.code, customer.marketAreaName)],
      arrow: false,
      onClick: () => this.choose(customer),
    }),
    end: "loaded",
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "选择客户", right: [filterButton(this.filter)] })}
      ${this.search.view()}
      ${content(this.list.view())}`;
  }

  private choose({ id, code, name, marketAreaId, marketAreaName, marketAreaCode }: Customer): void {
    this.handBack({
      id,
      code,
      text: name,
      marketAreaId,
      marketAreaName,
      marketAreaCode,
      type: this.query.type,
    });
  }
}
