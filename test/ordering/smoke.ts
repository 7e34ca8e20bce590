import type { SmokeEntries } from "../support/smoke";
import { openOrder } from "./steps";

const account = "dealer";

export default {
  "pages/category": { account, shows: "热门分类" },
  "pages/products": { account, shows: "泉城老窖" },
  "pages/productDetail": { account, query: { pid: 1 }, shows: "上不封顶" },
  "pages/cart": { account, shows: "宴席用酒组合" },
  "pages/scart": { account, shows: "宴席用酒组合" },
  "pages/listProduct": { account, query: { cartId: ["1", 2, 99] }, shows: "共 2 种商品" },
  "pages/confirmOrder": { account, before: openOrder, shows: "商品清单" },
} satisfies SmokeEntries;
