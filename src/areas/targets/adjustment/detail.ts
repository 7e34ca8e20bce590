/** The detail of an adjustment bill: what `billDetail` needs of either kind, and what the bill looks like. */
import { html, type TemplateResult } from "lit-html";
import {
  type AdjustmentBill,
  type AdjustmentKind,
  type AdjustmentLine,
  getBill,
  hasAgreement,
  linesOf,
  oldValueOf,
} from "#areas/targets/adjustment/bill";
import { billStatus, change, lineText } from "#areas/targets/adjustment/views";
import { withUnit } from "#areas/targets/report/views";
import { asText } from "#core/texts";
import { person } from "#core/user";
import { emptytip, fact, listRow, rows, section } from "#screen/views";

export const detailSettings = (kind: AdjustmentKind) => ({
  title: `${kind.name}调整单`,
  approval: kind.approval,
  load: (id: string) => getBill(kind, id),
  approvalBill: ({ id, applyCode, state, marrkId }: AdjustmentBill) => ({
    id,
    code: applyCode,
    state,
    // The workflow may not know a free bill yet. For any other, its answer decides.
    isCreator: (String(state) === "0" && asText(marrkId) === asText(person().id)) || undefined,
  }),
});

const lineRow = (kind: AdjustmentKind, line: AdjustmentLine): TemplateResult =>
  listRow({
    title: line.customerName,
    lines: [
      lineText(line),
      html`<span class="target-change">考核目标<span>${change(oldValueOf(kind, line), line.updateRangeValue, kind.unit)}</span></span>`,
      hasAgreement(kind, line)
        ? html`<span class="target-change">协议目标<span>${change(line.agreeValue, line.updateAgreeValue, kind.unit)}</span></span>`
        : "",
    ],
  });

export function billView(kind: AdjustmentKind, bill: AdjustmentBill): TemplateResult {
  const lines = linesOf(kind, bill);
  const facts = [
    fact("申请人", bill.marrkName),
    fact("目标年度", bill[`${kind.prefix}TargetRangeYear`]),
    fact("调整前合计", withUnit(bill[kind.oldTotal], kind.unit)),
    fact("调整后合计", withUnit(bill[kind.newTotal], kind.unit)),
    fact("备注", bill.remark),
  ];
  return html`
    ${section(html`<span class="num">${bill.applyCode}</span>`, facts, billStatus(bill))}
    ${section("调整明细", lines.length ? rows(lines.map((line) => lineRow(kind, line))) : emptytip(), `${lines.length} 条`)}`;
}
