/** How a sales order looks in lists and on its page. */
import { html, type TemplateResult } from "lit-html";
import { statusName, statusTag } from "#areas/erp/status";
import { dayOf, line, orNone, textOf, yuan } from "#areas/erp/values";
import type { Order, OrderItem, OrderSummary, Shipment } from "#areas/salesOrders/order";
import { fact, foldingSection, type Part, type RowOptions, section, tag } from "#screen/views";

export const orderRow = (order: OrderSummary, onClick: () => unknown): RowOptions => ({
  title: order.ccustomer_name,
  after: statusTag("indentOrder", order.fstatusflag),
  lines: [
    html`<span class="num">${order.vbillcode} · ${dayOf(order.dbilldate)}</span>`,
    textOf(order.cmaterialid_name),
    line(`订货 ${textOf(order.nnum) || 0}`, `出库 ${textOf(order.ntotaloutnum) || 0}`, order.state),
  ],
  onClick,
});

export const orderView = (order: Order): Part => [
  section(
    html`<span class="num">${order.vbillcode}</span>`,
    [
      fact("客户", orNone(order.ccustomer_name)),
      fact("客户编码", orNone(order.ccustomer_code)),
      fact("订单类型", orNone(order.ctrantype_name)),
      fact("订单日期", dayOf(order.dbilldate)),
    ],
    statusName("indentOrder", order.fstatusflag)
      ? statusTag("indentOrder", order.fstatusflag)
      : order.flagname && tag(order.flagname, "grey"),
  ),
  foldingSection(
    `商品明细（${order.items.length}）`,
    order.items.map((item) => itemView(item, order)),
  ),
];

const itemView = (item: OrderItem, order: Order): TemplateResult => html`
  <div class="order-item">
    <h3>${item.cmaterialid_name}</h3>
    ${fact("商品编码", orNone(item.cmaterialid_code))}
    ${fact("规格", orNone(item.materialspec))}
    ${fact("型号", orNone(item.materialtype))}
    ${textOf(order.vdef1_name) && fact("订单属性", order.vdef1_name)}
    ${fact("订货数量", orNone(item.nnum))}
    ${fact("订单余票", orNone(item.orderrest_num))}
    ${fact("出厂价", yuan(item.vbdef7) || "无")}
    ${fact("含税单价", yuan(item.nqtorigtaxprice) || "无")}
    ${fact("价税合计", yuan(item.norigtaxmny) || "无")}
  </div>`;

const shipmentView = (shipment: Shipment, verb: string, more: Part): TemplateResult =>
  section(html`<span class="num">${shipment.vbillcode}</span>`, [
    fact("商品", orNone(shipment.cmaterialid_name)),
    fact(`${verb}数量`, orNone(shipment.nnum)),
    fact(`${verb}日期`, dayOf(shipment.dbilldate)),
    more,
  ]);

export const deliveryView = (delivery: Shipment): TemplateResult =>
  shipmentView(delivery, "发货", fact("发货方式", String(delivery.vdef7) === "1" ? "自提" : "配送"));

export const outboundView = (outbound: Shipment): TemplateResult =>
  shipmentView(outbound, "出库", fact("仓库", orNone(outbound.cwarehouse_name)));
