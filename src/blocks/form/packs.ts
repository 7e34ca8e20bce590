/**
 * Converts between cases and bottles: in some tables the user enters either, and the other is calculated from the
 * goods' pack size.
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
  /** Typing in any other number field of the row also recalculates the cases. */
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
  merSumInspectFee: [FEE, SALE],
  merSumInspectDisplay: [FEE, SALE],
  merSumInspectSale: [FEE, SALE],
  visitReportDetail: purchases("visitReportDetail", "ext05"),
  visitCheckDetail: purchases("visitCheckDetail", "surplus"),
};

export class Packs {
  private readonly pairs: Pair[];
  private readonly counts = new Map<string, Promise<number>>();
  /** Keystrokes so far in each pair of a row: a slow lookup must not overwrite a later one. */
  private readonly edits = new WeakMap<FormRecord, Map<Pair, number>>();
  /** The field of each pair that was typed into last. */
  private readonly typedLast = new WeakMap<FormRecord, Map<Pair, string>>();
  private pending = 0;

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
    const isCurrent = this.noteKeystroke(row, pairs, typed);
    this.pending++;
    try {
      const count = await this.count(goods);
      // Without a known pack size, both numbers are left to the user.
      if (values[goodsKey] === goods && count > 0)
        for (const pair of pairs.filter(isCurrent)) follow(row, pair, typed, count);
    } catch (failure) {
      // Keep whatever was typed, and clear a stored counterpart that no longer matches it.
      for (const { cases, bottles } of pairs) {
        if (typed === cases && !row.typed.has(bottles)) row.set(bottles, "");
        if (typed === bottles && !row.typed.has(cases)) row.set(cases, "");
      }
      reportFailure(failure);
    } finally {
      this.pending--;
    }
  }

  /** Other goods may come in other cases: the number that was typed last stays, and the other one follows. */
  convertAnew(row: FormRecord): void {
    for (const pair of this.pairs.filter(({ table }) => table === row.comp.objectKey)) {
      const typed = this.typedLast.get(row)?.get(pair) ?? pair.bottles;
      // Even if it was typed, it belongs to the former goods, so that a failed lookup empties it.
      row.typed.delete(typed === pair.cases ? pair.bottles : pair.cases);
      if (row.values[typed]) void this.convert(row, typed);
    }
  }

  /** A row's two numbers don't match yet, so it must not be saved. */
  get isConverting(): boolean {
    return this.pending > 0;
  }

  /** Returns a test for whether a pair is still untouched since this keystroke. */
  private noteKeystroke(row: FormRecord, pairs: Pair[], typed: string): (pair: Pair) => boolean {
    const edits = this.edits.get(row) ?? new Map<Pair, number>();
    this.edits.set(row, edits);
    const last = this.typedLast.get(row) ?? new Map<Pair, string>();
    this.typedLast.set(row, last);
    for (const pair of pairs.filter(({ cases, bottles }) => typed === cases || typed === bottles)) {
      edits.set(pair, (edits.get(pair) ?? 0) + 1);
      last.set(pair, typed);
    }
    const seen = new Map(edits);
    return (pair) => edits.get(pair) === seen.get(pair);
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
  const inCases = Number(row.values[cases]) || 0;
  const inBottles = Number(row.values[bottles]) || 0;
  if (typed === cases) row.set(bottles, FloatCalc.mult(inCases, count));
  else row.set(cases, Number(toFixed(FloatCalc.divide(inBottles, count), 2)));
}
