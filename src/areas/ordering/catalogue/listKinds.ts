/** The kinds of product list, each with its service. */
import { format } from "#core/dates";
import type { Endpoint } from "#core/service";

interface ListKind {
  endpoint: Endpoint;
  title?: string;
  /** Its name in the list's menu of kinds, for those that are offered there. */
  label?: string;
  conditions?(): object;
}

function last30Days(): object {
  const today = new Date();
  const start = new Date(today.getFullYear(), today.getMonth(), today.getDate() - 30);
  return { startDate: format(start, "yyyy-MM-dd"), endDate: format(today, "yyyy-MM-dd") };
}

const ALL: ListKind = { endpoint: "HTTP_PRODUCT_GETMUPPRODUCTS", label: "全部商品" };

export const LIST_KINDS = new Map<string | undefined, ListKind>([
  ["allProduct", ALL],
  ["newProduct", { endpoint: "HTTP_PRODUCT_GETNEWESTPRODUCTS", label: "新品上架" }],
  ["advProduct", { endpoint: "HTTP_PRODUCT_GETRECOMMENDEDPRODUCTS", label: "推荐商品" }],
  [
    "promotionProducts",
    { endpoint: "HTTP_PRODUCT_GETPROMOTIONPRODUCTS", title: "促销商品", label: "促销商品" },
  ],
  ["favoriteProduct", { endpoint: "HTTP_PRODUCT_GETPRODUCTFAVORITES", title: "收藏商品", label: "收藏商品" }],
  ["historyProduct", { endpoint: "HTTP_PRODUCT_GETHISTORIES", title: "浏览记录" }],
  ["searchProduct", { endpoint: ALL.endpoint, title: "查找结果" }],
  [
    "recentBuyProduct",
    {
      endpoint: "HTTP_PRODUCT_GETRECENTBUYPRODUCT",
      title: "最近订购",
      label: "最近订购",
      conditions: last30Days,
    },
  ],
]);

export const listKind = (name?: string): ListKind => LIST_KINDS.get(name) ?? ALL;
