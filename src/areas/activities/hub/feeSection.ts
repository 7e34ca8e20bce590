/** The fees of a hub: their total, and the rows by who bears them. */
import { html, nothing } from "lit-html";
import { type Activity, isLocked } from "#areas/activities/activity";
import { BEARERS, borneBy, type Fee, type FeeAmount, payeeName } from "#areas/activities/fee";
import { linkButton } from "#areas/activities/hub/views";
import { sumOf } from "#blocks/rowEditor/amounts";
import { dotted } from "#core/texts";
import { yuan } from "#screen/helpers/amounts";
import { emptytip, listRow, type Part, rows, section } from "#screen/views";

export interface FeeSettings<R> {
  load: (record: R) => Promise<Fee[]> | Fee[];
  amount: FeeAmount;
  /** Without this component the record has no fees. */
  component?: string;
  /** Offered unless the record is in approval or approved. */
  edit?: (record: R, fees: Fee[]) => unknown;
  /** One list, without a total. */
  isUngrouped?: (record: R) => boolean;
}

export function feeSection<R extends Activity>(record: R, fees: Fee[], settings: FeeSettings<R>): Part {
  const { amount, edit, isUngrouped } = settings;
  const list = (listed: Fee[]) => rows(listed.map((fee) => feeRow(fee, amount)));
  if (fees.length === 0) return emptytip();
  if (isUngrouped?.(record)) {
    const row = (fee: Fee) => feeRow(fee, amount, BEARERS[fee.undertakeTypeCode ?? ""]);
    return section("费用项目", rows(fees.map(row)));
  }

  const total = html`<p class="hub-total num">${yuan(sumOf(fees, amount))}</p>`;
  const editLink = edit && !isLocked(record) ? linkButton("编辑", () => edit(record, fees)) : nothing;
  const groups = Object.entries(BEARERS).map(([bearer, title]) => {
    const borne = borneBy(fees, bearer);
    return borne.length ? section(title, list(borne), yuan(sumOf(borne, amount))) : nothing;
  });
  return [section(amount === "actualFee" ? "实际费用合计" : "预计费用合计", total, editLink), groups];
}

/** `bearer` is for a list that isn't grouped by who bears the fees. */
function feeRow(fee: Fee, amount: FeeAmount, bearer?: string): Part {
  const payee = payeeName(fee);
  const actual = amount === "actualFee" && [
    `预计 ${yuan(fee.estimateFee ?? 0)}`,
    `承担 ${yuan(fee.newUndertakeFee)}`,
    `已报销 ${yuan(fee.newDeptReimFee)}`,
  ];
  return listRow({
    title: fee.feeItemName,
    after: html`<b class="num">${yuan(fee[amount]) || "未填写"}</b>`,
    lines: [dotted(bearer, payee && `支付对象：${payee}`), actual ? actual.join(" · ") : ""],
  });
}
