/** What the components of an activity share. All their rows carry `applyId`, also those that belong to the summary. */
import { brands, goods, goodsCategories, productLines } from "#standin/data/goods";
import type { Call, Row, Tables } from "#standin/engine";

/** The id of the application that a summary is about. */
export const applyIdOf = (tables: Tables, sumApplyId: unknown): string | undefined =>
  tables.summaries.find(({ id }) => id === sumApplyId)?.["applyBaseId"];

/** For a list's `only`: the rows of the application that a parameter names. */
export const ofApplication =
  (parameter: string) =>
  ({ applyId }: Row, { params }: Call): boolean =>
    applyId === params[parameter];

/** For a list's `only`: the rows of the summary that a parameter names. */
export const ofSummary =
  (parameter: string) =>
  ({ applyId }: Row, { params, tables }: Call): boolean =>
    applyId === applyIdOf(tables, params[parameter]);

/** How these services refuse. */
export const refusal = (message: string) => ({ status: 501, message });

/** The line, brand and category of one of the brands. */
export function product(brandIndex: number): Row {
  const brand = brands[brandIndex]!;
  const sample: Row = goods.find(({ brandName }) => brandName === brand.name)!;
  const line = productLines.find(({ id }) => id === sample["productLineId"])!;
  const category = goodsCategories.find(({ id }) => id === sample["goodsSeriesId"])!;
  return {
    productLine: line.id,
    productLineName: line.name,
    productBrand: brand.id,
    productBrandName: brand.name,
    productCategory: category.id,
    productCategoryName: category.name,
  };
}

/** The summary is matched by `ofSummary`; the product filters take several ids. */
export const productFilters = {
  "search_EQ_sumApply.id": "summary",
  search_EQ_productLine: "search_IN_productLine",
  search_EQ_productBrand: "search_IN_productBrand",
  search_EQ_productCategory: "search_IN_productCategory",
};
