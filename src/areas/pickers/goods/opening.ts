/**
 * The query and the answer of the goods pages. Each passes the query on until goods are chosen:
 *
 *     const answer = await pick("pages/goodsinquiry", { selectMultip: "false" });
 */
import type { ChosenGoods, Goods } from "#areas/goods/goods";
import { samePick } from "#blocks/optionPicker/pick";
import { openPage } from "#screen/stack";

export interface GoodsOpening {
  /** What the goods are for. "goods" and "promotion" open an inquiry instead of answering. */
  type?: string;
  /** "false": one only. */
  selectMultip?: string;
}

export interface GoodsAnswer {
  /** What bills keep of each; also stored, see `chosenGoods`. */
  chosen: ChosenGoods[];
  /** The service's own records, in the same order. */
  goods: readonly Goods[];
}

export const passedOn = (query: GoodsOpening): GoodsOpening => ({
  ...samePick(query),
  type: query.type,
  selectMultip: query.selectMultip,
});

/** These ask for promotional goods, all others for ordinary ones. */
export const isPromotion = ({ type }: GoodsOpening): boolean =>
  type === "promotion" || type === "indentPromotionAdded";

export const openGoodsSearch = (opening: GoodsOpening): Promise<void> =>
  openPage("pages/goodsSearch", passedOn(opening));
