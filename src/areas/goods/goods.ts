/** Goods: the record, the lists to filter them by, and the last selection. */

import { type Listing, listService } from "#blocks/list/source";
import { type Nullable, namedRows } from "#core/nullable";
import type { Endpoint } from "#core/service";
import { readJSON, writeJSON } from "#core/storage";

/** The service's own record. */
export type Goods = Nullable<{
  id: string;
  code: string;
  fullName: string;
  specification: string;
  model: string;
  basicUnitName: string;
  /** Stored pictures, joined by ",". */
  imgUrl: string;
}>;

/** Several ids are joined by ","; an empty value doesn't filter. */
export interface GoodsConditions {
  /** The category. */
  itemId?: string;
  productLine?: string;
  brands?: string;
  models?: string;
  specifications?: string;
  /** The production process. */
  technology?: string;
  component?: string;
}

export interface GoodsQuery extends GoodsConditions {
  /** Overrides the category. */
  keyword?: string;
  isPromotion: boolean;
}

/** The goods' attributes that have no field of their own. */
const ATTRIBUTES = {
  technology: "8cceb3e7-b088-4d8c-ba36-35c53761af3d",
  component: "7053a93b-ade3-4bf0-ae41-994855a7bb7d",
};

const listMaterials = listService<Goods>("HTTP_INDENT_REFER_MATERIAL");

export function listGoods({ keyword, isPromotion, ...conditions }: GoodsQuery): Listing<Goods> {
  const { itemId, productLine, brands, models = "", specifications = "" } = conditions;
  const attributes = Object.entries(ATTRIBUTES).flatMap(([name, id]) => {
    const value = conditions[name as keyof typeof ATTRIBUTES];
    return value ? [[id, value]] : [];
  });
  return listMaterials({
    ...(keyword === undefined
      ? { "search_EQ_goodsCategory.id": itemId || undefined }
      : { search_EQ_keyword: keyword }),
    "search_IN_brand.id": brands || undefined,
    "search_IN_productLine.id": productLine || undefined,
    search_LIKE_specification: specifications,
    search_LIKE_model: models,
    search_EQ_goodsAttrVals: attributes.length ? JSON.stringify(Object.fromEntries(attributes)) : undefined,
    search_EQ_ispromotion: isPromotion ? "1" : "0",
    search_EQ_isEnable: 1,
  });
}

/* ---------- Filter options ---------- */

export interface Named {
  id: string;
  name: string;
}

function namedList(endpoint: Endpoint): (query: object) => Listing<Named> {
  const list = listService<Named, object>(endpoint, { size: 999 });
  return (query) => ({
    size: 0,
    fetchPage: async () => ({ rows: namedRows((await list(query).fetchPage(0)).rows) }),
  });
}

const brands = namedList("HTTP_CUSTOMERS_REFER_BRAND");
const productLines = namedList("HTTP_CUSTOMERS_REFER_PRODUCTLINE");
const categories = namedList("HTTP_CUSTOMERS_GOODS_CATEGORYS");

export const listBrands = (): Listing<Named> => brands({ idepth: 1 });
export const listProductLines = (): Listing<Named> => productLines({ idepth: 1 });

/** Of promotional goods, of the others, or of all. */
export const listTopCategories = (isPromotion?: boolean): Listing<Named> =>
  categories({
    search_EQ_nodeLevel: "0",
    search_EQ_ispromotion: isPromotion === undefined ? undefined : isPromotion ? "1" : "0",
  });
export const listCategoriesBelow = (id: string): Listing<Named> => categories({ search_EQ_parentId: id });

export const allOf = async (list: Listing<Named>): Promise<readonly Named[]> =>
  (await list.fetchPage(0)).rows ?? [];

/* ---------- The last selection ---------- */

/** Which fields there are beside the first three depends on the picker. */
export interface ChosenGoods {
  /** The goods code, by which stocks, prices and bills refer to them. */
  id: string;
  fullname: string;
  /** Stored pictures, joined by ",". */
  imgUrl: string;
  code?: string;
  model?: string;
  basicUnitName?: string;
  specification?: string;
}

export interface ChosenCategory extends Named {
  /** The same as `id`. */
  code: string;
}

const CHOSEN = "selectedGoodsJson";

export const chosenGoods = (): ChosenGoods[] => readJSON<ChosenGoods[]>(CHOSEN) ?? [];
export const storeChosenGoods = (goods: readonly ChosenGoods[]): void => writeJSON(CHOSEN, goods);
