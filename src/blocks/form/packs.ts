/**
 * Cases and bottles: some tables take a quantity in either of them, and the other follows by how many bottles of
 * the row's goods go into a case.
 */

import type { FormModel } from "#blocks/form/model";
import type { FormRecord } from "#blocks/form/record";
import { isReference, itemsOf } from "#blocks/form/schema";
import { FloatCalc, toFixed } from "#core/numbers";
import { get, reportFailure } from "#core/service";

interface Pair {
  table: string;
  cases: string;
  bottles: string;
  /** Any other number of the row brings the cases up to date too. */
  always?: boolean;
}

const FEE: Pair = { table: "merSumInspectFee", cases: "ext02", bottles: "num", always: true };
const SALE: Pair = { ...FEE, table: "merSumInspectSale" };
const purchases = (table: string, stock: string): Pair[] => [
  { table, cases: "purchaseCount", bottles: "ext01" },
  { table, cases: stock, bottles: "ext02" },
];

/** Which pairs a form has depends on the block of its first reference field. */
const PAIRS: Record<string, Pair[]> = {
  merSumInspectFee: [FEE],
  merSumInspectDisplay: [FEE],
  merSumInspectSale: [SALE, FEE],
  visitReportDetail: purchases("visitReportDetail", "ext05"),
  visitCheckDetail: purchases("visitCheckDetail", "surplus"),
};

export class Packs {
  private readonly pairs: Pair[];
  private readonly counts = new Map<string, Promise<number>>();

  constructor(model: FormModel) {
    const first = model.blocks.find(({ comp }) => comp.type !== "list" && itemsOf(comp).some(isReference));
    this.pairs = PAIRS[first?.comp.objectKey ?? ""] ?? [];
  }

  /** The user has typed into a number field of the row. */
  async convert(row: FormRecord, typed: string): Promise<void> {
    const { comp, values } = row;
    const goodsKey = itemsOf(comp).find(({ type }) => type === "refer")?.key ?? "";
    const goods = values[goodsKey];
    const pairs = this.pairs.filter(
      ({ table, cases, bottles, always }) =>
        table === comp.objectKey &&
        cases in values &&
        bottles in values &&
        (always || typed === cases || typed === bottles),
    );
    if (!goods || pairs.length === 0) return;
    try {
      const count = await this.count(goods);
      if (values[goodsKey] !== goods) return;
      // Goods without a known pack leave both numbers to the user.
      if (count > 0) for (const pair of pairs) follow(row, pair, typed, count);
    } catch (failure) {
      // What was typed stays; what no longer fits it goes.
      for (const { cases, bottles } of pairs) {
        if (typed === cases) row.set(bottles, "");
        if (typed === bottles) row.set(cases, "");
      }
      reportFailure(failure);
    }
  }

  private count(goods: string): Promise<number> {
    const known = this.counts.get(goods);
    if (known) return known;
    const asked = get<number | string>("HTTP_REF_DEAL_GOODS_UNIT", { id: goods }).then(Number);
    this.counts.set(goods, asked);
    asked.catch(() => this.counts.delete(goods));
    return asked;
  }
}

function follow(row: FormRecord, { cases, bottles }: Pair, typed: string, count: number): void {
  const { [cases]: inCases = "", [bottles]: inBottles = "" } = row.values;
  if (typed === cases) row.set(bottles, FloatCalc.mult(inCases, count));
  else row.set(cases, Number(toFixed(FloatCalc.divide(inBottles, count), 2)));
}
