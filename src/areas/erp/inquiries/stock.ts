/** Stock on hand and available quantities, as the trade service reports them from the ERP system. */
import { erpTime } from "#areas/erp/values";
import { erpListing } from "#blocks/erpGateway";
import { type Listing, rowsOf } from "#blocks/list/source";
import { getDaysInMonth } from "#core/dates";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { salesOrganization } from "#core/user";

export type OnHand = Nullable<{
  stordoc_name: string;
  orgname: string;
  nonhandnum: Numeric; // ours
}>;
export type Available = Nullable<{ natpnum: Numeric; orgid: string; orgcode: string; orgname: string }>;

export type Stock = Nullable<{
  pk_material: string;
  material_code: string;
  material_name: string;
  material_spec: string;
  material_type: string;
  material_unit: string;
  /** `onhands` has a group for each organisation. */
  items: { onhands: { datas: OnHand[] }[]; atps: Available[] };
}>;

export const onHandOf = ({ items }: Stock): OnHand[] =>
  rowsOf(items?.onhands).flatMap(({ datas }) => rowsOf(datas));
export const availableOf = ({ items }: Stock): Available[] => rowsOf(items?.atps);

/** Work in progress and temporary storage can't be sold. */
export const sellableOf = (stock: Stock): OnHand[] =>
  onHandOf(stock).filter(({ stordoc_name }) => !/在产品|暂存/.test(stordoc_name ?? ""));

/** Availability is asked for a year ahead. */
export function planDate(now = new Date()): string {
  const date = new Date(now);
  const year = now.getFullYear() + 1;
  date.setFullYear(year, now.getMonth(), Math.min(now.getDate(), getDaysInMonth(year, now.getMonth() + 1)));
  return erpTime(date);
}

export const listStock = (conditions: object, size: number): Listing<Stock> =>
  erpListing(
    "avaquery",
    {
      orgid: salesOrganization().code,
      dplandate: planDate(),
      pk_marbascls: "",
      material_spec: "",
      material_type: "",
      ...conditions,
    },
    { size, firstPage: 0, rows: ({ results }: Nullable<{ results: Stock[] }>) => results },
  );

/**
 * The records that `keep` accepts. A full page without any doesn't end the list: the next one is read instead.
 * `onNothing` learns whether the service had records at all.
 */
export function keeping<R>(
  listing: Listing<R>,
  keep: (record: R) => boolean,
  onNothing: (hadRecords: boolean) => void,
): Listing<R> {
  /** The service's page at which each page of the list starts. */
  const starts = [0];
  return {
    size: listing.size,
    async fetchPage(index) {
      for (let page = starts[index] ?? index; ; page++) {
        const all = (await listing.fetchPage(page)).rows ?? [];
        const rows = all.filter(keep);
        if (rows.length === 0 && all.length === listing.size) continue;
        starts[index + 1] = page + 1;
        if (rows.length === 0 && index === 0) onNothing(page > 0 || all.length > 0);
        return { rows };
      }
    },
  };
}
