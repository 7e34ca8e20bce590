import type { App } from "../support/app";
import type { SaveEntries } from "../support/saves";

/** No page of the app leads to the form: it gets the product from whoever opens it. */
const openProduct = (app: App) =>
  app.openPage("corpPages/addCommodity", { commodity: app.server.db.shopProducts[0]! });

export default {
  "a product": {
    open: ["pages/products", openProduct],
    change: { 商品名称: "泉城老窖（新版）" },
    sends: ["POST HTTP_PRODUCT_UPDATEPRODUCT"],
    table: "shopProducts",
    stores: { cName: "泉城老窖（新版）", iStatus: 0 },
  },
} satisfies SaveEntries;
