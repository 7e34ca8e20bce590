/** Narrows order lines and sponsorships to product lines, brands and categories. */
import { records } from "#areas/activities/filterItems";
import { goodsCategories } from "#areas/goods/goodsFilter";
import { chips, formatChecklist } from "#blocks/filter/chips";
import type { FilterDefinition } from "#blocks/filter/filter";

export const productFilter: FilterDefinition = {
  items: [
    chips({
      key: "search_EQ_productLine",
      label: "产品线",
      chips: async () => formatChecklist(await records("HTTP_CUSTOMERS_REFER_PRODUCTLINE", { idepth: 1 })),
    }),
    chips({
      key: "search_EQ_productBrand",
      label: "品牌",
      chips: async () => formatChecklist(await records("HTTP_SALESTARGETS_BRANDS")),
    }),
    goodsCategories("search_EQ_productCategory", "产品分类"),
  ],
  reopens: "as left",
  empty: "omit",
};
