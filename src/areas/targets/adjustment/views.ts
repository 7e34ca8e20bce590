/** How adjustment bills and their lines are shown. */
import { html, type TemplateResult } from "lit-html";
import type { AdjustmentBill, AdjustmentKind, AdjustmentLine } from "#areas/targets/adjustment/bill";
import type { Figure } from "#areas/targets/figures";
import { withUnit } from "#areas/targets/report/views";
import { dotted } from "#core/texts";
import { approveStatus, figure } from "#screen/helpers";
import { type Part, type RowOptions, tag } from "#screen/views";

/** "3月 · 高端产品组 · 泉城老窖" */
export const lineText = ({
  month,
  productGroupName,
  productBrandName,
  productLineName,
}: AdjustmentLine): string =>
  dotted(month && `${month}月`, productGroupName, productBrandName, productLineName);

export const change = (before: Figure, after: Figure, unit: string): TemplateResult =>
  html`<span class="num">${figure(before)}</span> → ${withUnit(after, unit)}`;

export const billStatus = ({ state, billStatusName }: AdjustmentBill): Part =>
  (state ?? "") === "" && billStatusName ? tag(billStatusName, "grey") : approveStatus(state);

export function billRow(
  kind: AdjustmentKind,
  bill: AdjustmentBill,
  open: (query: { saleApplyId?: string | null }) => unknown,
): RowOptions {
  const year = bill[`${kind.prefix}TargetRangeYear`];
  return {
    title: bill.applyCode || "单据号",
    after: billStatus(bill),
    lines: [
      dotted(year && `${year}年`, bill.marrkName),
      change(bill[kind.oldTotal], bill[kind.newTotal], kind.unit),
    ],
    onClick: () => open({ saleApplyId: bill.id }),
  };
}
