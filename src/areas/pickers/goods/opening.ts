/** What a page that needs goods says when it opens one of the goods pages. They pass it on until goods are chosen. */
import { openPage } from "#screen/stack";

export interface GoodsOpening {
  /** Where the chosen goods go: a word for an inquiry, else the name of the page that asks. */
  type?: string;
  /** "false": one only. */
  selectMultip?: string;
  /** The field that asks. */
  selectId?: string;
}

export const passedOn = ({ type, selectMultip, selectId }: GoodsOpening): GoodsOpening => ({
  type,
  selectMultip,
  selectId,
});

/** These ask for promotional goods, all others for ordinary ones. */
export const isPromotion = ({ type }: GoodsOpening): boolean =>
  type === "promotion" || type === "indentPromotionAdded";

export const openGoodsSearch = (opening: GoodsOpening): Promise<void> =>
  openPage("pages/goodsSearch", passedOn(opening));
