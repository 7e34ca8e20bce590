/** The parts that the pages of arrangements share. */
import { ACTUAL, type Arrangement, type ArrangementKind } from "#areas/activities/arrangement";
import { sumOf } from "#blocks/rowEditor/amounts";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import { grouped, yuan } from "#screen/helpers/amounts";
import { emptytip, fact, type Part, section } from "#screen/views";

export const providerOf = (kind: ArrangementKind, row: Arrangement): string =>
  row[kind.provider] || kind.name;

/** What was arranged, as labels and values; empty fields are left out. */
export function arrangedFacts(kind: ArrangementKind, row: Arrangement): [label: string, value: Part][] {
  const described = Object.entries(kind.facts).map(([label, field]): [string, Part] => [
    label,
    field === "totalFee" ? yuan(row[field]) : row[field],
  ]);
  described.push(["单价", yuan(row.price)], ["安排数量", grouped(row.provisionNum)]);
  return described.filter(([, value]) => value || value === 0);
}

/** One read-only card for each row. */
export function arrangementCards(kind: ArrangementKind, rows: readonly Arrangement[]): Part {
  if (rows.length === 0) return emptytip();
  return rows.map((row) =>
    section(providerOf(kind, row), [
      ...arrangedFacts(kind, row).map(([label, value]) => fact(label, value)),
      fact("实际数量", grouped(row[kind.figures.quantity]) || "未填写"),
      fact("实际费用", yuan(row[kind.figures.amount])),
    ]),
  );
}

export const actualTotals = (rows: readonly Arrangement[], { quantity, amount } = ACTUAL) => ({
  actualNum: sumOf(rows, quantity),
  actualFee: sumOf(rows, amount),
});

export function actualTotalLine(kind: ArrangementKind, rows: readonly Arrangement[]): Part {
  const { actualNum, actualFee } = actualTotals(rows, kind.figures);
  return totalLine({ 数量合计: actualNum, 费用合计: yuan(actualFee) });
}
