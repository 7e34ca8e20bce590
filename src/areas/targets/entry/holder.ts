/** The customer or blank market whose targets are entered, for one range. */
import type { HolderKind } from "#areas/targets/release";
import { userMarketArea } from "#core/user";

export interface Holder {
  kind: HolderKind;
  id: string;
  saleTargetRangeId: string;
}

export const customerQuery = ({ id, saleTargetRangeId }: Holder) => ({
  customerId: id,
  saleTargetRangeId,
  marketId: userMarketArea().id ?? "",
});
export const blankMarketQuery = ({ id, saleTargetRangeId }: Holder) => ({
  blankMarketId: id,
  saleTargetRangeId,
});
