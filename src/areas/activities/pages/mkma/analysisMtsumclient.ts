/** Picks customers: to enrol them in an activity or, given an order line, to answer with that line's new details. */
import { html, type TemplateResult } from "lit-html";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import { type ComponentQuery, componentQuery, returnTo } from "#areas/activities/componentPages";
import type { SumOrderDetail, SumOrderProduct } from "#areas/activities/orders/order";
import { confirmBar } from "#areas/activities/participants/confirmBar";
import { addParticipants } from "#areas/activities/participants/participant";
import { type Customer, listCustomers, searchCustomers } from "#areas/customers/customer";
import type { FilterData } from "#blocks/filter/field";
import { listFilter } from "#blocks/filter/filter";
import { pagedList } from "#blocks/list/pagedList";
import { PickerPage } from "#blocks/optionPicker/pick";
import { listSearch } from "#blocks/search/listSearch";
import { content, navbar } from "#screen/views";

const FILTER_KEYS = {
  agentType: "channelTypeIds",
  agentMarket: "marketAreaIds",
  agentBrand: "brandIds",
  agentLine: "prodlineIds",
  agentSalesman: "staffUserIds",
  district: "town",
  superSalesman: "saleCustomerIds",
};

const request = (data: FilterData): FilterData =>
  Object.fromEntries(
    Object.entries(FILTER_KEYS).flatMap(([item, key]) => (data[item] ? [[key, data[item]]] : [])),
  );

const asDetail = ({ id, code, name }: Customer): SumOrderDetail => ({
  customerId: id,
  customerCode: code,
  customerName: name,
});

type Query = ComponentQuery & { listData?: SumOrderProduct };

export default class AnalysisMtclientController extends PickerPage<Query, { details: SumOrderDetail[] }> {
  static override pageName = "AnalysisMtclient";
  private hasSearched = false;

  private readonly search = listSearch(this, { placeholder: "请输入客户名称", clearSearches: false }, () => {
    this.hasSearched = true;
    void this.list.reloadFromTop();
  });

  private readonly filter = listFilter(this, { ...activityCommonFilter.analysisMtlientType, request }, () =>
    this.list.reloadFromTop(),
  );

  private readonly list = pagedList(this, {
    load: () =>
      (this.filter.isSet ? searchCustomers : listCustomers)({
        search_type: this.hasSearched ? "2" : "1",
        search_EQ_isEnable: "1",
        search_EQ_isFrozen: "0",
        sort: "ts,desc",
        ...(this.hasSearched && { search_name_union: this.search.keyword }),
        ...this.filter.getFilterData(),
      }),
    row: ({ name, linkman, mobile, marketAreaName }) => ({
      title: name,
      lines: [[linkman, mobile].filter(Boolean).join(" "), marketAreaName],
    }),
    selecting: true,
    end: "loaded",
  });

  /** Loading the list again would lose the ticks. */
  override refresh(): void {}

  view(): TemplateResult {
    return html`
      ${navbar({ title: "选择客户" })}
      ${this.search.bar({ filter: this.filter })}
      ${content(this.list.view())}
      ${confirmBar(this.list, (chosen) => (this.query.listData ? this.handBack({ details: chosen.map(asDetail) }) : this.enrol(chosen)))}`;
  }

  private enrol = (chosen: Customer[]) =>
    this.write(async () => {
      const participants = chosen.map((customer) => ({
        ...asDetail(customer),
        customerLinkman: customer.linkman ?? "",
        customerMobile: customer.mobile ?? "",
        marketId: customer.marketAreaId ?? "",
        marketName: customer.marketAreaName ?? "",
        applyId: this.query.applyId,
      }));
      await addParticipants(participants);
      await returnTo("pages/mkma/activityParticipant", componentQuery(this.query));
    });
}
