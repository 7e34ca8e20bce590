/** A list of customer fee bills: those of one summary, or all of the user's. */

import { html, type TemplateResult } from "lit-html";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import { type CustomerReim, listFeeBills } from "#areas/activities/feeBills/feeBill";
import { amountOf, feesOf, statusTag } from "#areas/activities/feeBills/feeBillView";
import { midnight } from "#areas/activities/filterItems";
import type { FilterData } from "#blocks/filter/field";
import { listFilter } from "#blocks/filter/filter";
import { filterButton, listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import type { ListQuery } from "#core/service";
import { dotted } from "#core/texts";
import { grouped } from "#screen/helpers/amounts";
import { standdatefmt } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

function request({ beginDate, endDate, customerName, custFeeStatus, closeStatus }: FilterData): FilterData {
  const conditions = Object.entries({
    search_GTE_reimApplyDate_date: midnight(beginDate),
    search_LT_reimApplyDate_date: midnight(endDate, 1),
    search_EQ_customer: customerName,
    search_EQ_customerReimStatus: custFeeStatus,
    search_EQ_isClose: closeStatus,
  });
  return Object.fromEntries(conditions.flatMap(([key, value]) => (value ? [[key, value]] : [])));
}

export abstract class FeeBillListPage<Q extends object> extends Page<Q> {
  protected abstract conditions(): ListQuery;
  protected abstract open(bill: CustomerReim): unknown;
  protected abstract add(): unknown;

  private readonly filter = listFilter(
    this,
    { ...activityCommonFilter.activityCustomerReimType, request },
    () => this.list.reloadFromTop(),
  );

  private readonly list = pagedList<CustomerReim>(this, {
    load: () => listFeeBills({ ...this.conditions(), ...this.filter.getFilterData() }),
    row: (bill) => ({
      title: bill.customerName || "客户费用单",
      after: statusTag(bill),
      lines: [
        dotted(bill.reimOrderNo, standdatefmt(bill.reimApplyDate)),
        dotted(bill.exchangeTypeName, feesOf(bill).length > 0 && amountOf(bill)),
      ],
      onClick: () => this.open(bill),
    }),
    end: "loaded",
  });

  view(): TemplateResult {
    const { total } = this.list;
    return html`
      ${navbar({ title: "客户费用单", right: [filterButton(this.filter), { icon: "icon-newly", label: "新增", onClick: () => this.add() }] })}
      ${total ? listBar({ count: `共 ${grouped(total)} 张费用单` }) : ""}
      ${content(this.list.view())}`;
  }
}
