/** How a refund application looks in lists, on its form and on its page. */
import { html } from "lit-html";
import { statusName, statusTag } from "#areas/erp/status";
import { dayOf, orNone, yuan } from "#areas/erp/values";
import type { RefundApplication } from "#areas/refunds/refund";
import { fact, type Part, type RowOptions } from "#screen/views";

export const refundRow = (refund: RefundApplication, onClick: () => unknown): RowOptions => ({
  title: refund.custName,
  after: statusTag("RefundList", refund.stateCode),
  lines: [
    html`<span class="num">${refund.code} · ${dayOf(refund.applyDate)}</span>`,
    refund.productName,
    `退票数量 ${orNone(refund.orderrestNum)}`,
  ],
  onClick,
});

/** The order as it stood when the application was made. */
export const orderFacts = (refund: RefundApplication): Part => [
  fact("订单号", orNone(refund.saleorderCode)),
  fact("客户", orNone(refund.custName)),
  fact("订单日期", dayOf(refund.saleorderDate)),
  fact("订单状态", statusName("indentOrder", refund.saleorderStatus) || "无"),
];

export const goodsFacts = (refund: RefundApplication): Part => [
  fact("商品", orNone(refund.productName)),
  fact("商品编码", orNone(refund.productCode)),
  fact("规格", orNone(refund.productSpec)),
  fact("型号", orNone(refund.productType)),
  fact("订货数量", orNone(refund.nnum)),
  fact("订单余票数量", html`<b class="num">${orNone(refund.orderrestNum)}</b>`),
  fact("出厂价", yuan(refund.price) || "无"),
  fact("含税单价", yuan(refund.taxprice) || "无"),
  fact("价税合计", yuan(refund.nmny) || "无"),
];
