/** Payback target lines: one amount in 万元 for each holder, product line and month. They are sent back with all their fields. */
import { blankMarketQuery, customerQuery, type Holder } from "#areas/targets/entry/holder";
import { isSalesman } from "#areas/targets/roles";
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { post } from "#core/service";

export type ReturnmoyStandardContent = Nullable<{
  /** Empty until the line has been saved. */
  id: string;
  month: number; // ours
  returnmoyRangeValue: number | string;
}>;

export interface ProductLineTargets {
  name: string;
  /** One for each month, in the order of the sales year. */
  lines: ReturnmoyStandardContent[];
}

type Reply = {
  productLineName: string;
  months: { ReturnmoyStandardContentDtos: ReturnmoyStandardContent[] }[];
}[];

export async function getPaybackLines(holder: Holder): Promise<ProductLineTargets[]> {
  const ofCustomer = isSalesman()
    ? "HTTP_SALESTARGETS_RETURNQUERYCUSTOMERSALETARGETMARK"
    : "HTTP_SALESTARGETS_RETURNQUERYCUSTOMERSALETARGET";
  const reply = await (holder.kind === "customer"
    ? post<Reply>(ofCustomer, { ...customerQuery(holder), ansyc: false })
    : post<Reply>("HTTP_SALESTARGETS_RETURNSALETARGETQUERY", blankMarketQuery(holder)));
  return rowsOf(reply).map(({ productLineName, months }) => ({
    name: productLineName ?? "",
    lines: rowsOf(months).flatMap((month) => month.ReturnmoyStandardContentDtos?.[0] ?? []),
  }));
}

export async function savePaybackLines(
  { kind, id, saleTargetRangeId }: Holder,
  lines: ReturnmoyStandardContent[],
): Promise<void> {
  // Despite its name, the second key is the service that creates.
  const ofBlankMarket = lines[0]?.id
    ? "HTTP_SALESTARGETS_RETURNSALETARGETUPDATE"
    : "HTTP_SALESTARGETS_RETURNSALTARGETQUERY";
  await (kind === "customer"
    ? post("HTTP_SALESTARGETS_RETURNSALEMARKETTARGESAVE", lines)
    : post(ofBlankMarket, { returnmoyStandardContentDtos: lines, saleTargetRangeId, blankMarket: id }));
}
