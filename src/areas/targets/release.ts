/** Whether the targets of a range are still open: the region manager submits them, head office releases them. */
import { isOff, isOn, type Nullable } from "#core/nullable";
import { type Endpoint, get } from "#core/service";

export type TargetPublishStatus = Nullable<{ isPublish: number | string; billMarketStatus: number | string }>;

/** Whom targets are set for: a dealer, or a market that has none. */
export type HolderKind = "customer" | "blankMarket";

export const isSubmitted = ({ isPublish }: TargetPublishStatus): boolean => isOn(isPublish);
export const isReleased = ({ billMarketStatus }: TargetPublishStatus): boolean =>
  Number(billMarketStatus) === 6;

/** What the region manager's button reads. */
export function releaseLabel(status: TargetPublishStatus): "已发布" | "收回" | "提交" | undefined {
  if (isReleased(status)) return "已发布";
  if (isSubmitted(status)) return "收回";
  return isOff(status.isPublish) ? "提交" : undefined;
}

export interface ReleaseServices extends Record<"own" | HolderKind | "publish" | "withdraw", Endpoint> {
  /** The reply's field that holds the status. */
  field: "contents" | "mapStatus";
}

export const salesRelease: ReleaseServices = {
  field: "contents",
  own: "HTTP_SALESTARGETS_GETISPUBLISH",
  customer: "HTTP_SALESTARGETS_GETISPUBLISHBYCUSTOMERID",
  blankMarket: "HTTP_SALESTARGETS_GETISPUBLISHBYMARKETID",
  publish: "HTTP_SALESTARGETS_MARKETPUBLISH",
  withdraw: "HTTP_SALESTARGETS_MARKETWITHDRAW",
};

export const paybackRelease: ReleaseServices = {
  field: "mapStatus",
  own: "HTTP_SALESTARGETS_RETURNGETISPUBLISH",
  customer: "HTTP_SALESTARGETS_RETURNGETISPUBLISHBYCUSTOMERID",
  blankMarket: "HTTP_SALESTARGETS_RETURNGETISPUBLISHBYMARKETID",
  publish: "HTTP_SALESTARGETS_RETURNMARKETPUBLISH",
  withdraw: "HTTP_SALESTARGETS_RETURNMARKETWITHDRAW",
};

/** Of one customer or blank market, else of the user's own market. */
export async function getReleaseStatus(
  services: ReleaseServices,
  saleTargetRangeId: string,
  holder?: { kind: HolderKind; id: string },
): Promise<TargetPublishStatus> {
  const whose = holder && { [holder.kind === "customer" ? "customerId" : "marketId"]: holder.id };
  const endpoint = services[holder?.kind ?? "own"];
  const reply = await get<Record<ReleaseServices["field"], TargetPublishStatus>>(endpoint, {
    saleTargetRangeId,
    ...whose,
  });
  return reply?.[services.field] ?? {};
}

/** Submits or withdraws a whole range. The services answer -1 when they refuse. */
export const changeRelease = async (endpoint: Endpoint, saleTargetRangeId: string): Promise<boolean> =>
  String(await get(endpoint, { saleTargetRangeId })) !== "-1";
