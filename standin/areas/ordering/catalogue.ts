/** The dealer's settings and permissions, and the catalogue: classes, lists, details, promotions and favourites. */
import {
  findSku,
  GIFT_RULE,
  PARAMETERS,
  priceFor,
  REDUCTION,
  shopProducts,
  UNITS,
} from "#standin/areas/ordering/products";
import { productClasses } from "#standin/areas/pickers/trees";
import { type Call, list, type Row, service } from "#standin/engine";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import { envelopes, refuseWithCode } from "#standin/reply";

declare module "#standin/engine" {
  interface Tables {
    /** One row: the ordering settings. */
    shopSettings: Row[];
    shopProducts: Row[];
    shopUnits: Row[];
    shopTemplates: Row[];
  }
}

const { code } = envelopes;

const SETTINGS = {
  FunctionOptions: {
    OPENAUXUNIT: true,
    SHOWPRODUCTORIGINALPRICE: true,
    SHOWHOPERERECEIVEDATE: true,
    CREDITWORTHREMIND: true,
  },
  hidePrice: [],
  auxOrder: false,
  showImage: true,
  userType: 1,
};

const TEMPLATES = [
  { id: 1, cName: "白酒参数", lsParamGroups: [{ cName: "基本参数", lsParameters: PARAMETERS }] },
  {
    id: 2,
    cName: "物料参数",
    lsParamGroups: [{ cName: "基本参数", lsParameters: [{ id: 4, cName: "材质" }] }],
  },
];

const withPictures = (classes: Row[]): Row[] =>
  classes.map((one) => ({
    ...one,
    cImgUrl: pictureUrl(Number(one["id"])),
    lsChildClass: withPictures(one["lsChildClass"]),
  }));
const CLASSES = withPictures(productClasses);
const leavesOf = (classes: Row[]): Row[] =>
  classes.flatMap((one) => (one["lsChildClass"].length ? leavesOf(one["lsChildClass"]) : [one]));

/** Every group, joined by "|", needs one of its values, joined by ",". */
const hasOneOfEach = (groups: string | undefined, own: unknown[]): boolean =>
  !groups ||
  groups.split("|").every((group) => group.split(",").some((value) => own.map(String).includes(value)));

function matches(product: Row, { keyword = "", classid = "null", specItemIds, paramValues }: Row): boolean {
  const items = product["lsSpecs"].flatMap((spec: Row) => spec["lsSpecItem"].map((item: Row) => item["id"]));
  return (
    product["iStatus"] === 1 &&
    ["cName", "cCode", "cBarCode"].some((field) => product[field]?.includes(keyword)) &&
    (classid === "null" || product["iProductClassId"].startsWith(classid)) &&
    hasOneOfEach(specItemIds, items) &&
    hasOneOfEach(
      paramValues,
      product["lsProductParameters"].map((one: Row) => one["cParamValue"]),
    )
  );
}

const products = (only: (product: Row, call: Call) => unknown) => (call: Call) => {
  const { query, tables } = call;
  const found = tables.shopProducts.filter((product) => only(product, call) && matches(product, query));
  const key = (product: Row) => product[query["order"]] ?? product["lsProductSkus"][0]?.fSalePrice ?? 0;
  if (query["order"]) found.sort((a, b) => (key(a) - key(b)) * (query["orderDirection"] === "ASC" ? 1 : -1));
  const size = Number(query["pageSize"]);
  const start = (Number(query["currentPage"] ?? query["pageIndex"]) - 1) * size;
  return code({ totalCount: found.length, data: found.slice(start, start + size) });
};

const productOf = ({ tables }: Call, id: unknown) =>
  tables.shopProducts.find((one) => one["id"] === Number(id));

/** Whether an order that was submitted since the wanted day has the product. */
const isBought = ({ id }: Row, { query, tables }: Call): boolean =>
  tables.shopOrders.some(
    ({ cStatus, dConfirmDate, oOrderDetails }) =>
      cStatus !== "saved" &&
      dConfirmDate >= (query["startDate"] ?? "") &&
      oOrderDetails.some((line: Row) => line["iProductId"] === id),
  );

function detail(call: Call) {
  const product = productOf(call, call.query["id"]);
  return product
    ? code({ product: Object.assign(product, { isBrowsed: true }) })
    : refuseWithCode("商品不存在或已下架");
}

function skus(call: Call) {
  const all: Row[] = productOf(call, call.query["id"])?.["lsProductSkus"] ?? [];
  const itemsOf = (sku: Row) => sku["lsSkuSpecItems"].map((item: Row) => item["id"]).join();
  const found = all.filter((sku) => itemsOf(sku) === call.query["specItemIds"]);
  return code(found.map((sku) => findSku(call.tables.shopProducts, sku["id"])));
}

function promotions({ query, tables }: Call) {
  const year = new Date().getFullYear();
  const period = { pStartDate: `${year}-01-01 00:00:00`, pEndDate: `${year}-12-31 23:59:59` };
  const reduction = { consumerSpending: REDUCTION.from, fPreferentialValue: REDUCTION.by };
  const lsGiveaways = GIFT_RULE.giftSkuIds.map((id) => ({
    oProduct: findSku(tables.shopProducts, id)?.["oProduct"],
  }));
  const giftPromotion = {
    oProductPreferential: { ...period, pType: 3, iCalculateRule: 1, iGiveawayRule: 2 },
    lsPreferentialSteps: [
      {
        consumerSpending: GIFT_RULE.per,
        isCapping: true,
        lsGiveawayGroups: [{ iGiveawayType: 1, iGiveawayNum: 1, lsGiveaways }],
      },
    ],
  };
  return code({
    pricepre: [{ ...period, pType: 2, iCalculateRule: 2, pricePreferentialItem: [reduction] }],
    productpre: Number(query["iProductId"]) === GIFT_RULE.productId ? [giftPromotion] : [],
    productgrouppre: [],
    productclasspre: [],
  });
}

const favorite = (bFavorited: boolean) => (call: Call) => {
  for (const id of call.body["ids"] ?? [call.body["id"]])
    Object.assign(productOf(call, id) ?? {}, { bFavorited });
  return code(true);
};

const parameter = ({ iParameterId }: Row) =>
  TEMPLATES.flatMap(({ lsParamGroups }) => lsParamGroups.flatMap(({ lsParameters }) => lsParameters)).find(
    ({ id }) => id === iParameterId,
  );

function saveProduct(call: Call) {
  const sent = JSON.parse(call.body["newProduct"]);
  const all = call.tables.shopProducts;
  const id = sent.id ?? all.length + 1;
  const sku = {
    id: id * 100,
    fSalePrice: Number(sent.fSalePrice ?? 0),
    lInventoryCount: 0,
    cInventoryDisplay: "无货",
    lsSkuSpecItems: [],
    lsPriceJustifyItems: [],
  };
  const product = productOf(call, id) ?? all[all.push({ id, lsSpecs: [], lsProductSkus: [sku] }) - 1]!;
  Object.assign(product, sent, {
    lsProductSkus: product["lsProductSkus"],
    lsProductParameters: sent.lsProductParameters.map((one: Row) => ({ ...one, oParameter: parameter(one) })),
    imgUrl: sent.lsAlbums?.[0]?.imgUrl,
    oUnit: UNITS.find((unit) => unit.id === Number(sent.iUnitId)),
    oProductSub: { cDescription: sent.cDescription },
  });
  return code(id);
}

provide({
  tables: { shopSettings: [SETTINGS], shopProducts, shopUnits: UNITS, shopTemplates: TEMPLATES },
  tiles: [
    {
      id: "320",
      name: "商品订货",
      icon: "icon-workbench_retailer",
      url: "pages/products?dataType=allProduct",
      sections: { dealer: "订货" },
    },
  ],
  services: [
    service("HTTP_AGENT_GETAGENTEVNINFO", ({ tables }) => code(tables.shopSettings[0])),
    service("HTTP_COMMON_QUERYAUTHS", ({ query, user }) => {
      const isDealer = Boolean(user["person"].ownerCustomerId);
      return code(
        Object.fromEntries(
          String(query["auths"])
            .split(",")
            .map((right) => [right, isDealer]),
        ),
      );
    }),

    service("HTTP_PRODUCT_GETCLASSES", () => code(CLASSES)),
    service("HTTP_PRODUCT_GETHOTPRODUCTCLASS", () => code({ data: leavesOf(CLASSES).slice(0, 5) })),
    service(
      "HTTP_PRODUCT_GETMUPPRODUCTS",
      products(() => true),
    ),
    service(
      "HTTP_PRODUCT_GETNEWESTPRODUCTS",
      products(({ id }) => id > 6),
    ),
    service(
      "HTTP_PRODUCT_GETRECOMMENDEDPRODUCTS",
      products(({ id }) => id <= 5),
    ),
    service(
      "HTTP_PRODUCT_GETPROMOTIONPRODUCTS",
      products(({ id }) => id === GIFT_RULE.productId),
    ),
    service(
      "HTTP_PRODUCT_GETPRODUCTFAVORITES",
      products(({ bFavorited }) => bFavorited),
    ),
    service(
      "HTTP_PRODUCT_GETHISTORIES",
      products(({ isBrowsed }) => isBrowsed),
    ),
    service("HTTP_PRODUCT_GETRECENTBUYPRODUCT", products(isBought)),
    service("HTTP_PRODUCT_GETPRODUCT", detail),
    service("HTTP_PRODUCT_GETSKUS", skus),
    service("HTTP_PRODUCT_GETDISCOUNTPRICE", ({ query, tables }) => {
      const sku = findSku(tables.shopProducts, query["skuId"]);
      return sku ? code(priceFor(sku, Number(query["count"]))) : refuseWithCode("商品不存在或已下架");
    }),
    service("HTTP_PRODUCT_GETPROMOTIONSBYID", promotions),
    service("POST HTTP_PRODUCT_ADDPRODUCTFAVORITE", favorite(true)),
    service("POST HTTP_PRODUCT_DELFAVORITE", favorite(false)),

    service("HTTP_AGENT_GETPRICEPRECISION", () => code({ unitPricePrecision: 2, unitPriceRoundType: 0 })),
    list("HTTP_PRODUCT_GETUNITS", "shopUnits", { envelope: "code", paged: false }),
    list("HTTP_PRODUCT_GETTEMPLATES", "shopTemplates", { envelope: "code", paged: false }),
    service("HTTP_AGENT_GETTEMPLATE", ({ query }) =>
      code(TEMPLATES.find(({ id }) => id === Number(query["id"]))),
    ),
    service("POST HTTP_PRODUCT_UPDATEPRODUCT", saveProduct),
  ],
});
