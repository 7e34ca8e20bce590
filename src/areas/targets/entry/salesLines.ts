/** Sales target lines: one for each holder, month, product group and brand. They are sent back with all their fields. */
import { blankMarketQuery, customerQuery, type Holder } from "#areas/targets/entry/holder";
import { isSalesman } from "#areas/targets/roles";
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { post, ServiceError } from "#core/service";
import { isPlainObject } from "#core/utils";

export type SaleStandardContent = Nullable<{
  /** Empty until the line has been saved. */
  id: string;
  productBrandId: string;
  productBrandName: string;
  productGroupName: string;
  /** The assessment target. */
  saleRangeValue: number | string;
  /** The agreement target, which blank markets don't have. */
  agreeValue: number | string;
}>;

/** Month → product group id → lines. */
type Reply = {
  productGropResult: Record<string, Record<string, { saleStandardContentDtos: SaleStandardContent[] }>>;
};

/** The lines of each product group by its id, by month in ascending order. */
export type SalesMonths = Map<string, Map<string, SaleStandardContent[]>>;

export async function getSalesLines(holder: Holder): Promise<SalesMonths> {
  const ofCustomer = isSalesman() ? "HTTP_SALESTARGETS_DETAILESLISTMARRK" : "HTTP_SALESTARGETS_DETAILESLIST";
  const reply = await (holder.kind === "customer"
    ? post<Reply>(ofCustomer, customerQuery(holder))
    : post<Reply>("HTTP_SALESTARGETS_CHARGEMARKETQUERY", blankMarketQuery(holder)));
  const months = Object.entries(reply?.productGropResult ?? {}).map(([month, groups]) => {
    const lines = Object.entries(groups ?? {}).map(
      ([groupId, block]) => [groupId, rowsOf(block?.saleStandardContentDtos)] as const,
    );
    return [month, new Map(lines.filter(([, rows]) => rows.length > 0))] as const;
  });
  return new Map(months);
}

/** Resolves with the reply's result codes: "1" for saved, "0" if the customer's targets had been set before. */
export async function saveCustomerLines(lines: SaleStandardContent[]): Promise<string[]> {
  const reply = await post("HTTP_SALESTARGETS_DETAILESSAVE", lines);
  // Without codes, as when the saved lines come back, the lines are saved.
  if (!isPlainObject(reply)) return ["1"];
  const codes = Object.keys(reply);
  if (codes.includes("-1")) throw new ServiceError("business", { message: "保存失败" });
  return codes;
}

export async function saveBlankMarketLines(
  { id, saleTargetRangeId }: Holder,
  lines: SaleStandardContent[],
): Promise<void> {
  const endpoint = lines[0]?.id ? "HTTP_SALESTARGETS_SALETARGETUPDATE" : "HTTP_SALESTARGETS_SALETARGETCREATE";
  await post(endpoint, { blankMarket: id, saleTargetRangeId, saleStandardContents: lines });
}
