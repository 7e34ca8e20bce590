/** The tab "交易": a customer's orders, tickets and balances in the ERP system. */
import { html } from "lit-html";
import type { TradingSummary } from "#areas/customers/dealings";
import { rowsOf } from "#blocks/list/source";
import { yuan } from "#screen/helpers/amounts";
import { asFigure, emptytip, type Part, section } from "#screen/views";

function table(title: string, columns: string[], lines: Part[][]): Part[] {
  if (lines.length === 0) return [];
  const line = ([name, ...figures]: Part[]) =>
    html`<tr><th scope="row">${name}</th>${figures.map((figure) => html`<td class="num">${asFigure(figure)}</td>`)}</tr>`;
  const head = columns.map((column) => html`<th scope="col">${column}</th>`);
  return [
    section(
      title,
      html`<table class="customer-figures"><thead><tr>${head}</tr></thead><tbody>${lines.map(line)}</tbody></table>`,
    ),
  ];
}

export function tradingView(summaries: TradingSummary[]): Part {
  const orders = summaries.flatMap(({ orderout }) => rowsOf(orderout));
  const tickets = summaries.flatMap(({ ticket }) => rowsOf(ticket));
  const balances = summaries.flatMap(({ money }) => rowsOf(money));
  const tables = [
    ...table(
      "订单与出库",
      ["产品", "本日订单", "本日出库", "本月订单", "本月出库"],
      orders.map(({ name, days, mounth }) => [
        name,
        days?.orderNum,
        days?.outNum,
        mounth?.orderNum,
        mounth?.outNum,
      ]),
    ),
    ...table(
      "存票",
      ["商品", "数量"],
      tickets.map(({ commodity, nnum }) => [commodity, nnum]),
    ),
    ...table(
      "资金",
      ["产品线", "费用余额", "信用额度"],
      balances.map(({ prodlineid, costbalance, nlimitmny }) => [
        prodlineid,
        yuan(costbalance),
        yuan(nlimitmny),
      ]),
    ),
  ];
  return tables.length ? tables : emptytip();
}
