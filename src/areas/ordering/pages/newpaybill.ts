/** Reports a payment that the dealer has made for an order. No money moves here. */
import { html, type TemplateResult } from "lit-html";
import type { NewOrder } from "#areas/ordering/order/order";
import {
  dueOf,
  getPayTypes,
  getStoredOrder,
  mayPay,
  maySeeOrders,
  type Payment,
  reportPayment,
} from "#areas/ordering/order/storedOrders";
import { shopYuan } from "#areas/ordering/prices";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { format } from "#core/dates";
import type { Numeric } from "#core/numbers";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack, refreshPage, reloadPage, removePage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";
import { allowOnly } from "#session/shop";

interface Bill {
  agent: NewOrder["oAgent"];
  due: Numeric;
  payTypes: { value: Numeric; text: string }[];
}

const today = () => format(Date.now(), "yyyy-MM-dd");

export default class NewPayBillPage extends Page<{ orderNo: string; agent?: NewOrder["oAgent"] }> {
  private readonly bill = loadedRecord(this, {
    load: () => this.load(),
    empty: { text: "该订单没有待付金额" },
    onLoad: ({ due }) => {
      this.form.record.fPayAmount ??= due;
    },
  });

  private readonly form: PickerForm<Payment> = new PickerForm<Payment>(this, {
    defaults: { dPayDate: today() },
    sections: (row, payment) => [
      [
        row.readOnly("订单号", this.query.orderNo),
        row.readOnly("客户", this.bill.value?.agent?.cName),
        row.readOnly("待付金额", shopYuan(this.bill.value?.due)),
      ],
      [
        row.number("fPayAmount", "付款金额", {
          required: true,
          unit: "元",
          decimals: 2,
          error: this.amountProblem(payment.fPayAmount),
        }),
        row.options("iPayType", "付款方式", this.bill.value?.payTypes ?? [], { required: true }),
        row.date("dPayDate", "付款日期", {
          required: true,
          error: (payment.dPayDate ?? "") > today() && "付款日期不能晚于今天",
        }),
        row.textarea("cRemark", "备注", { maxLength: 255 }),
      ],
    ],
  });

  private async load(): Promise<Bill | undefined> {
    await allowOnly(mayPay);
    const [{ cloneOrder }, types] = await Promise.all([getStoredOrder(this.query.orderNo), getPayTypes()]);
    const payTypes = types.map(({ value, cName }) => ({ value: value ?? "", text: cName ?? "" }));
    const due = dueOf(cloneOrder);
    return Number(due) > 0 ? { agent: this.query.agent ?? cloneOrder.oAgent, due, payTypes } : undefined;
  }

  /** After a report without an answer, the amount due shows whether it has arrived. */
  override refresh(): void {
    void this.bill.load();
  }

  /** If nothing is due, no form is shown, so leaving doesn't ask. */
  override backRule(): BackRule {
    return this.bill.value ? {} : { ask: false };
  }

  private amountProblem(amount: Numeric = ""): string | false {
    if (!(Number(amount) > 0)) return "付款金额必须大于0";
    return Number(amount) > Number(this.bill.value?.due) && "付款金额不能大于待付金额";
  }

  private async send(typed: Payment): Promise<void> {
    const { orderNo } = this.query;
    await reportPayment({ ...typed, fPayAmount: Number(typed.fPayAmount), cOrderNo: orderNo });
    refreshPage("pages/ordersList");
    await toast("付款已登记", "success");
    if (!maySeeOrders()) return void goBack();
    removePage("pages/orderInfo");
    await reloadPage("pages/orderInfo", { oid: orderNo });
  }

  view(): TemplateResult {
    const send = () => this.form.save((payment) => this.send(payment));
    return html`${navbar({ title: "登记付款" })}${content(this.bill.view(() => this.form.view()))}
      ${bottomBar([{ text: "提交", hidden: !this.bill.value, onClick: send }])}`;
  }
}
