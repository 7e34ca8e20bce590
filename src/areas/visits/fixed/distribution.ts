/** The distribution card: what a store can hold and what it has, a check item, and photos. */
import { type CardVisit, newCard, photosToRead } from "#areas/visits/fixed/photoCard";
import type { Nullable } from "#core/nullable";
import { fact, type Part } from "#screen/views";

export type Distribution = Nullable<{
  storageCapacity: string;
  /** The present stock; the service keeps it under this name. */
  parentId: string;
  description: string;
  picUrls: string;
  checkTypeId: string;
  checkTypeCode: string;
  checkTypeName: string;
  [field: string]: unknown;
}>;

export const DISTRIBUTION = "铺货检查";

export const newDistribution = (visit: CardVisit): Distribution => ({
  ...newCard(visit),
  ...{ storageCapacity: "", parentId: "", description: "", picUrls: "", orgCode: "", checkTypeId: "" },
});

export const distributionView = (card: Distribution, photos = photosToRead(card.picUrls)): Part => [
  fact("仓库能力", card.storageCapacity),
  fact("现存量", card.parentId),
  fact("检查项目", card.checkTypeName),
  fact("描述", card.description),
  photos,
];
