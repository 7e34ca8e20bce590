/** Picks the customers of a transfer bill, and answers with the bill's new rows. */
import { html, type TemplateResult } from "lit-html";
import {
  chosenRows,
  customerKey,
  handedOver,
  listOwnCustomers,
  type TransferCustomerRow,
} from "#areas/customers/transfer";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { tick } from "#blocks/list/row";
import { PickerPage } from "#blocks/optionPicker/pick";
import type { Maybe } from "#core/nullable";
import { toast } from "#screen/dialogs";
import { content, navbar } from "#screen/views";

interface SelectCustomerQuery {
  /** The bill's rows so far. */
  attachCustomers?: Maybe<TransferCustomerRow[]>;
  /** "false": the first tap answers. */
  selectMultip?: string;
}

interface SelectCustomerAnswer {
  selectCustomers: TransferCustomerRow[];
}

export default class SelectCustomerController extends PickerPage<SelectCustomerQuery, SelectCustomerAnswer> {
  static override pageName = "SelectCustomer";

  private readonly before = this.query.attachCustomers ?? [];
  private readonly isSingle = this.query.selectMultip === "false";

  private readonly list: PagedList<TransferCustomerRow> = pagedList(this, {
    load: listOwnCustomers,
    key: customerKey,
    end: "empty",
    selecting: !this.isSingle,
    keepsSelection: true,
    row: (customer) => ({
      title: customer.customerName,
      lines: [customer.customerCode],
      // In multi-select mode the list replaces these with its own.
      select: tick(this.list.selection.has(customer)),
      arrow: false,
      onClick: () => {
        this.list.selection.toggle(customer);
        this.confirm();
      },
    }),
  });

  override pageInit(): void {
    this.list.selection.set(handedOver({ custtransferCusts: this.before }), true);
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "选择移交客户" })}
      ${content(this.list.view())}
      ${this.list.selectionBar({ text: "确定", onClick: () => this.confirm() })}`;
  }

  private confirm(): void {
    const { rows, selection } = this.list;
    if (selection.count === 0) void toast("请选择需要移交的客户", "error");
    else this.handBack({ selectCustomers: chosenRows(this.before, rows, selection.records) });
  }
}
