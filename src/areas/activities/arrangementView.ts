/** The parts that the pages of arrangements share. */
import type { Arrangement, ArrangementKind } from "#areas/activities/arrangement";
import { leadingNumber, sumOf } from "#blocks/rowEditor/amounts";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import type { Part } from "#screen/views";

export const yuan = (amount: unknown): string => {
  const number = leadingNumber(amount);
  return number === null ? "" : `¥${number}`;
};

export const providerOf = (kind: ArrangementKind, row: Arrangement): string =>
  row[kind.provider] || kind.name;

/** What was arranged, as labels and values; empty fields are left out. */
export function arrangedFacts(kind: ArrangementKind, row: Arrangement): [label: string, value: Part][] {
  const described = Object.entries(kind.facts).map(([label, field]): [string, Part] => [
    label,
    field === "totalFee" ? yuan(row[field]) : row[field],
  ]);
  described.push(["单价", yuan(row.price)], ["安排数量", row.provisionNum]);
  return described.filter(([, value]) => value || value === 0);
}

export const actualTotals = (rows: readonly Arrangement[]) => ({
  actualNum: sumOf(rows, "actualNum"),
  actualFee: sumOf(rows, "actualFee"),
});

export function actualTotalLine(rows: readonly Arrangement[]): Part {
  const { actualNum, actualFee } = actualTotals(rows);
  return totalLine({ 数量合计: actualNum, 费用合计: yuan(actualFee) });
}
