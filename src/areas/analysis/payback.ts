/** Money collected from customers, and the rules by which a row leads to the level below. */
import type { Figure } from "#areas/analysis/replies";
import { rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import { isOn, type Nullable } from "#core/nullable";
import { get } from "#core/service";

/** Amounts and targets (`RangeValue`) are in ten thousands, completions are fractions; "day" is the year to date. */
export type PaybackLine = Nullable<
  { prodLineName: string } & Record<
    `${"month" | "day" | "year"}${"Payback" | "RangeValue" | "Completion"}`,
    Figure
  >
>;

/** An organisation, a market area, a salesman or a customer. */
export type PaybackAnalysisRow = Nullable<{
  orgId: string;
  orgName: string; // ours
  marketId: string;
  marketName: string;
  marketLevel: Figure;
  marketIsLeaf: Figure | boolean;
  /** The market areas below this one are of the last level. */
  childIsLeaf: Figure | boolean;
  staffId: string;
  staffName: string; // ours
  custId: string;
  custName: string; // ours
  listGroup: PaybackLine[];
}>;

export interface PaybackView {
  rows: PaybackAnalysisRow[];
  /** Beside the market areas, where a level has both. */
  staff?: PaybackAnalysisRow[];
  canToChild: boolean;
}

export const rowName = (row: PaybackAnalysisRow) =>
  row.custName || row.staffName || row.marketName || row.orgName;

/** The view that a row opens; none at the last level. */
export function viewBelow(row: PaybackAnalysisRow): "single" | "marketAndStaff" | undefined {
  if (row.orgId || row.staffId) return "single";
  if (!row.marketId) return undefined;
  return isOn(row.childIsLeaf) && !isOn(row.marketIsLeaf) ? "marketAndStaff" : "single";
}

/** The first row decides for its whole list. */
export function canToChild([first]: PaybackAnalysisRow[], roleCode: string | undefined): boolean {
  if (!first || first.custId || (first.marketId && isOn(first.marketIsLeaf))) return false;
  return !first.staffId || roleCode === constant.ROLECODE.SALESMAN;
}

const IDENTIFIERS = ["orgId", "marketId", "marketLevel", "marketIsLeaf", "staffId", "custId"] as const;

const present = (row: PaybackAnalysisRow, fields: readonly (keyof PaybackAnalysisRow)[]) =>
  Object.fromEntries(fields.filter((field) => row[field]).map((field) => [field, row[field]]));

export const listOwnPayback = async (): Promise<PaybackAnalysisRow[]> =>
  rowsOf(await get<PaybackAnalysisRow[]>("HTTP_SALESTARGETS_PAYBACKINDEX"));

export async function getPaybackView(
  row: PaybackAnalysisRow | undefined,
  roleCode?: string,
): Promise<PaybackView> {
  if (!row) return { rows: await listOwnPayback(), canToChild: true };
  if (viewBelow(row) === "marketAndStaff") {
    const both = await get<Record<"market" | "staff", PaybackAnalysisRow[]>>(
      "HTTP_SALESTARGETS_PAYBACKCROSSSTAFF",
      present(row, IDENTIFIERS),
    );
    return { rows: rowsOf(both?.market), staff: rowsOf(both?.staff), canToChild: true };
  }
  const query = present(row, [...IDENTIFIERS, "childIsLeaf"]);
  const rows = rowsOf(await get<PaybackAnalysisRow[]>("HTTP_SALESTARGETS_PAYBACKCROSS", query));
  return { rows, canToChild: canToChild(rows, roleCode) };
}
