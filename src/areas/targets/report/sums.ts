/** What the sales and the payback reports have in common: a product, customer, market or person with its sum. */
import type { Figure } from "#areas/targets/figures";
import type { HolderKind } from "#areas/targets/release";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable, Received } from "#core/nullable";

export interface Sum {
  name: string;
  value: Figure;
  /** The target handed down to the region, on the region manager's reports. */
  issued?: Figure;
}

export interface GroupSum extends Sum {
  brands: Sum[];
}

/** A row that opens a further page. A salesman's `id` is the market that he is counted in. */
export interface RowSum<Kind = HolderKind | "markets" | "salesman"> extends Sum {
  kind: Kind;
  id: string;
  personId?: Maybe<string>;
  isPublished?: boolean;
}

/** A row as the services send it. Sales sums are in `saleRangeValue`, payback sums in `rmRangeValue`. */
export type SumRecord = Nullable<{
  id: string;
  name: string;
  personId: string;
  saleRangeValue: number;
  rmRangeValue: number;
  isPublich: number;
}>;

/** Some services call the blank markets `blankMarket`, others `blankSaleMarket`. */
export type HolderReply = Record<"customer" | "blankMarket" | "blankSaleMarket", SumRecord[]>;

export const rowSums = <Kind>(kind: Kind, records: Maybe<SumRecord[]>): RowSum<Kind>[] =>
  rowsOf(records).map((record) => ({
    kind,
    id: record.id ?? "",
    name: record.name ?? "",
    value: record.rmRangeValue ?? record.saleRangeValue,
    personId: record.personId,
    isPublished: Number(record.isPublich) === 1,
  }));

export const holderSums = (reply: Received<HolderReply>): RowSum<HolderKind>[] => [
  ...rowSums<HolderKind>("customer", reply?.customer),
  ...rowSums<HolderKind>("blankMarket", reply?.blankMarket ?? reply?.blankSaleMarket),
];

/** One salesman within a market. */
export interface Salesman {
  personId?: string;
  marketId?: string;
}
