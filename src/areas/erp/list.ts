/** The list page of one kind of ERP application. */
import { html, type TemplateResult } from "lit-html";
import { billFilter } from "#areas/erp/billFilter";
import { type ErpBill, type ErpBillKind, keyOf } from "#areas/erp/kind";
import { statusTag } from "#areas/erp/status";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { fieldsOf } from "#core/utils";
import type { Host } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar, type RowOptions } from "#screen/views";

export const NO_MORE = "没有更多数据!";

/** The settings that a list and a search of these bills share. */
export const billRows = <Bill extends ErpBill>(kind: ErpBillKind<Bill>) => ({
  // A bill of several quotas or goods may come as a row for each.
  key: (bill: Bill) => String(Object.values(fieldsOf(bill, [kind.keyField, ...kind.decidedOn]))),
  row: (bill: Bill): RowOptions => ({
    ...kind.row(bill),
    after: statusTag(kind.indentType, bill.fstatusflag),
    onClick: () => openPage(kind.pages.detail, { billId: keyOf(kind, bill) }),
  }),
  endToast: NO_MORE,
});

export class ErpBillList<Bill extends ErpBill> {
  private readonly filter: Filter;
  private readonly list: PagedList<Bill>;

  constructor(
    host: Host,
    private readonly kind: ErpBillKind<Bill>,
  ) {
    this.filter = listFilter(host, billFilter(kind.indentType), () => this.list.reloadFromTop());
    this.list = pagedList(host, {
      ...billRows(kind),
      load: () => kind.list(this.filter.isSet ? this.filter.getFilterData() : undefined),
      end: "empty",
    });
  }

  view(): TemplateResult {
    const { name, pages, indentType: listType } = this.kind;
    const add = () => openPage(pages.form, { isNew: "true" });
    return html`
      ${navbar({ title: name, right: [{ icon: "icon-newly", label: `新增${name}`, onClick: add }] })}
      ${listBar({
        search: { text: "搜索单号或客户", onClick: () => openPage("pages/indentSearch", { listType }) },
        filter: this.filter,
      })}
      ${content(this.list.view())}`;
  }
}
