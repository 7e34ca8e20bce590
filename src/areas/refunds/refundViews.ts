/** How a refund application looks in lists, on its form and on its page. */
import { html } from "lit-html";
import { statusName, statusTag } from "#areas/erp/status";
import { dayOf, textOf } from "#areas/erp/values";
import type { RefundApplication } from "#areas/refunds/refund";
import { figure, yuan } from "#screen/helpers/amounts";
import { fact, type Part, type RowOptions } from "#screen/views";

export const refundRow = (refund: RefundApplication, onClick: () => unknown): RowOptions => ({
  title: refund.custName,
  after: statusTag("RefundList", refund.stateCode),
  lines: [
    html`<span class="num">${refund.code} · ${dayOf(refund.applyDate)}</span>`,
    refund.productName,
    `退票数量 ${figure(refund.orderrestNum)}`,
  ],
  onClick,
});

/** The order as it stood when the application was made. */
export const orderFacts = (refund: RefundApplication): Part => [
  fact("订单号", textOf(refund.saleorderCode)),
  fact("客户", textOf(refund.custName)),
  fact("客户编码", textOf(refund.custId)),
  fact("订单日期", dayOf(refund.saleorderDate)),
  fact("订单状态", statusName("indentOrder", refund.saleorderStatus)),
];

export const goodsFacts = (refund: RefundApplication): Part => [
  fact("商品", textOf(refund.productName)),
  fact("商品编码", textOf(refund.productCode)),
  fact("规格", textOf(refund.productSpec)),
  fact("型号", textOf(refund.productType)),
  fact("订货数量", figure(refund.nnum)),
  fact("订单余票数量", html`<b class="num">${figure(refund.orderrestNum)}</b>`),
  fact("出厂价", yuan(refund.price)),
  fact("含税单价", yuan(refund.taxprice)),
  fact("价税合计", yuan(refund.nmny)),
];
