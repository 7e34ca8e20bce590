/** How a sales order looks in lists and on its page. */
import { html, type TemplateResult } from "lit-html";
import { statusName, statusTag } from "#areas/erp/status";
import { dayOf, line, textOf } from "#areas/erp/values";
import type { Order, OrderItem, OrderSummary, Shipment } from "#areas/salesOrders/order";
import { figure, yuan } from "#screen/helpers/amounts";
import { fact, foldingSection, type Part, type RowOptions, section, tag } from "#screen/views";

export const orderRow = (order: OrderSummary, onClick: () => unknown): RowOptions => ({
  title: order.ccustomer_name,
  after: statusTag("indentOrder", order.fstatusflag),
  lines: [
    html`<span class="num">${order.vbillcode} · ${dayOf(order.dbilldate)}</span>`,
    textOf(order.cmaterialid_name),
    line(`订货 ${figure(order.nnum)}`, `出库 ${figure(order.ntotaloutnum)}`, order.state),
  ],
  onClick,
});

export const orderView = (order: Order): Part => [
  section(
    html`<span class="num">${order.vbillcode}</span>`,
    [
      fact("客户", textOf(order.ccustomer_name)),
      fact("客户编码", textOf(order.ccustomer_code)),
      fact("订单类型", textOf(order.ctrantype_name)),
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
    ${fact("商品编码", textOf(item.cmaterialid_code))}
    ${fact("规格", textOf(item.materialspec))}
    ${fact("型号", textOf(item.materialtype))}
    ${textOf(order.vdef1_name) && fact("订单属性", order.vdef1_name)}
    ${fact("订货数量", figure(item.nnum))}
    ${fact("订单余票", figure(item.orderrest_num))}
    ${fact("出厂价", yuan(item.vbdef7))}
    ${fact("含税单价", yuan(item.nqtorigtaxprice))}
    ${fact("价税合计", yuan(item.norigtaxmny))}
  </div>`;

const shipmentView = (shipment: Shipment, verb: string, more: Part): TemplateResult =>
  section(html`<span class="num">${shipment.vbillcode}</span>`, [
    fact("商品", textOf(shipment.cmaterialid_name)),
    fact(`${verb}数量`, figure(shipment.nnum)),
    fact(`${verb}日期`, dayOf(shipment.dbilldate)),
    more,
  ]);

export const deliveryView = (delivery: Shipment): TemplateResult =>
  shipmentView(delivery, "发货", fact("发货方式", String(delivery.vdef7) === "1" ? "自提" : "配送"));

export const outboundView = (outbound: Shipment): TemplateResult =>
  shipmentView(outbound, "出库", fact("仓库", textOf(outbound.cwarehouse_name)));
