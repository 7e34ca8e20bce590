/** What was sold and paid, month by month, against the targets that have been entered. */
import {
  type Holder,
  holders,
  type Kind,
  lineId,
  MONTHS,
  SALES,
  SEASON,
  THIS_RANGE,
} from "#standin/areas/targets/data";
import { isDealer } from "#standin/data/customers";
import { customersIn, luck, type Place } from "#standin/data/figures";
import type { Tables } from "#standin/engine";

/** In cases, or in ten thousand yuan. */
export interface Result {
  done: number;
  target: number;
}

/** The other offices' customers have no record, and no entered targets either. */
function holdersIn({ kind, id, code, customers }: Place): Holder[] {
  const isHere = (holder: Holder): boolean => {
    if (kind === "customer") return holder.id === id;
    return kind === "person" ? holder.ownerId === id : holder.marketCode.startsWith(code);
  };
  const others = customers
    .filter((one) => !("channelTypeCode" in one))
    .map(({ id, name, marketAreaCode, ownerId }) => ({
      ...{ id, name, ownerId, marketCode: marketAreaCode, isBlank: false },
    }));
  return [...holders.filter(isHere), ...others];
}

/** Who buys from the company, and the markets without a dealer, which have targets of their own. */
export const buyersIn = (place: Place): Place[] => [
  ...customersIn(place).filter(({ customers: [one] }) => !("channelTypeCode" in one!) || isDealer(one)),
  ...holdersIn(place)
    .filter(({ isBlank }) => isBlank)
    .map(
      ({ id, name, marketCode }): Place => ({ kind: "customer", id, name, code: marketCode, customers: [] }),
    ),
];

const rounded = (kind: Kind, value: number): number =>
  kind === SALES ? Math.round(value) : Math.round(value * 10) / 10;

const sum = (kind: Kind, results: Result[], field: keyof Result): number =>
  rounded(
    kind,
    results.reduce((all, result) => all + result[field], 0),
  );
const sumOf = (kind: Kind, results: Result[]): Result => ({
  done: sum(kind, results, "done"),
  target: sum(kind, results, "target"),
});

/** What a dealer sells and pays without a target: nothing in a market that has no dealer yet. */
function usual(kind: Kind, { id, isBlank }: Holder, productId: string, month: number): number {
  const size = isBlank ? 0 : (2 + 10 * luck(id, productId)) * SEASON[month - 1]!;
  return kind === SALES ? Math.round(size) * 10 : Math.round(size * 5) / 10;
}

/** The twelve months of this year, or of an earlier one with the same targets. */
function monthly(
  kind: Kind,
  { [kind.table]: lines }: Tables,
  place: Place,
  names: string[],
  yearsAgo: number,
): Result[] {
  const entered = new Map(lines.map((line) => [line["id"], line[kind.value]]));
  const products = kind.products.filter((one) =>
    names.includes(one["productBrandName"] ?? one["productLineName"]),
  );
  const now = new Date();
  const daysInMonth = new Date(now.getFullYear(), now.getMonth() + 1, 0).getDate();
  const found = holdersIn(place);
  return MONTHS.map((month) => {
    const ahead = yearsAgo ? -1 : month - 1 - now.getMonth();
    const part = ahead < 0 ? 1 : ahead > 0 ? 0 : now.getDate() / daysInMonth;
    const results = found.flatMap((holder) =>
      products.map(({ productId }) => {
        const id = lineId({ saleTargetRangeId: THIS_RANGE, customerId: holder.id, month, productId });
        const typical = usual(kind, holder, productId, month);
        const target = Number(entered.get(id) ?? (holders.includes(holder) ? 0 : typical));
        const share = (0.8 + 0.3 * luck(holder.id, productId, `${month}-${yearsAgo}`)) * 0.94 ** yearsAgo;
        // Without a dealer there is only a target.
        const sold = holder.isBlank ? 0 : target || typical;
        return { target, done: rounded(kind, sold * share * part) };
      }),
    );
    return sumOf(kind, results);
  });
}

/** The month, the year to date and the whole year. */
export function periods(kind: Kind, tables: Tables, place: Place, names: string[], yearsAgo = 0): Result[] {
  const months = monthly(kind, tables, place, names, yearsAgo);
  const thisMonth = new Date().getMonth();
  const toDate = sumOf(kind, months.slice(0, thisMonth + 1));
  return [months[thisMonth]!, toDate, { ...sumOf(kind, months), done: toDate.done }];
}

export function lastMonth(kind: Kind, tables: Tables, place: Place, names: string[]): Result {
  const before = new Date().getMonth() - 1;
  return monthly(kind, tables, place, names, before < 0 ? 1 : 0).at(before)!;
}
