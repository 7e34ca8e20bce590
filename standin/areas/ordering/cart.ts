/** The dealer's cart: single lines, and the lines of one combination package. */
import { findSku, priceFor, promotionFlags } from "#standin/areas/ordering/products";
import { hostile } from "#standin/demo";
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { envelopes, refuseWithCode } from "#standin/reply";

declare module "#standin/engine" {
  interface Tables {
    cartLines: Row[];
  }
}

const { code } = envelopes;

const PACKAGE = {
  iCombinationGroupId: 71,
  iCombinationPreId: 7,
  cPreName: "宴席用酒组合",
  iPromotionType: 4,
  bVlid: true,
};
const MEMBERS = [
  { productId: 7, consumerSpending: 6 },
  { productId: 12, consumerSpending: 1 },
];

const packaged = MEMBERS.map(({ productId, consumerSpending }, index) => ({
  id: 3 + index,
  iSKUId: productId * 100,
  iQuantity: consumerSpending * 2,
  iComPreGroupId: PACKAGE.iCombinationGroupId,
  iGroupQuantity: 2,
}));

const cartLines = [
  { id: 1, iSKUId: 202, iQuantity: 12 },
  { id: 2, iSKUId: 500, iQuantity: 24 },
  // The cart tab only shows packages, so the demo starts without one.
  ...hostile(packaged, []),
];

/** A line with its SKU, its price and its auxiliary quantity. */
export function priced(line: Row, tables: Tables): Row {
  const oSKU = findSku(tables.shopProducts, line["iSKUId"])!;
  const iQuantity = Number(line["iQuantity"]);
  const rate = oSKU["oProductAuxUnit"]?.iConversionRate;
  const inCases = rate ? Math.round((iQuantity / rate) * 100) / 100 : null;
  const iProductId = oSKU["oProduct"].id;
  return {
    ...line,
    oSKU,
    iProductId,
    iQuantity,
    // As it was sent, also for a SKU without an auxiliary unit.
    iAuxUnitQuantity: Number(line["iAuxUnitQuantity"]) || inCases,
    fSalePrice: priceFor(oSKU, iQuantity),
    lsPromotionFlags: promotionFlags(iProductId),
  };
}

/** The refusal of a call that names a SKU which the shop doesn't have. */
export const refusalOfUnknown = (tables: Tables, skuIds: unknown[]) =>
  skuIds.every((id) => findSku(tables.shopProducts, id)) ? undefined : refuseWithCode("商品不存在或已下架");

export const skuIdsOf = (items: Row[]): unknown[] => items.map((item) => item["iSKUId"]);

const allLines = (tables: Tables): Row[] => tables.cartLines.map((line) => priced(line, tables));

const lineOf = (tables: Tables, { iSKUId, iComPreGroupId }: Row) =>
  tables.cartLines.find(
    (line) => line["iSKUId"] === Number(iSKUId) && line["iComPreGroupId"] === iComPreGroupId,
  );

function withGroups({ tables }: Call) {
  const lines = allLines(tables);
  const lsCarts = lines.filter((line) => line["iComPreGroupId"]);
  return code({
    cartgroups: lsCarts.length
      ? [{ ...PACKAGE, iGroupQuantity: lsCarts[0]!["iGroupQuantity"], lsCarts }]
      : [],
    carts: lines.filter((line) => !line["iComPreGroupId"]),
  });
}

function add(tables: Tables, item: Row): Row {
  // Don't reuse the id of an ordered line: submitting that order would remove the new line from the cart.
  const ordered = tables.newOrders.flatMap((order) => order["oOrderDetails"] as Row[]);
  const ids = [
    ...tables.cartLines.map((line) => line["id"]),
    ...ordered.map((line) => line["iShoppingCartId"]),
  ];
  const id = Math.max(0, ...ids.map((one) => one ?? 0)) + 1;
  if (!lineOf(tables, item)) tables.cartLines.push({ id, iSKUId: Number(item["iSKUId"]), iQuantity: 0 });
  const line = lineOf(tables, item)!;
  const aux = Number(item["iAuxUnitQuantity"]);
  const earlierAux = Number(priced(line, tables)["iAuxUnitQuantity"]);
  line["iQuantity"] += Number(item["iQuantity"]);
  line["iAuxUnitQuantity"] = aux ? earlierAux + aux : undefined;
  return line;
}

function update(tables: Tables, items: Row[]) {
  if (!items.every((item) => lineOf(tables, item))) return refuseWithCode("购物车中没有该商品");
  for (const item of items)
    Object.assign(lineOf(tables, item)!, {
      iQuantity: Number(item["iQuantity"]),
      iAuxUnitQuantity: item["iAuxUnitQuantity"],
      iGroupQuantity: item["iGroupQuantity"],
    });
  return code(true);
}

export function removeLines(tables: Tables, ids: unknown[]): void {
  tables.cartLines = tables.cartLines.filter((line) => !ids.includes(line["id"]));
}

function moveToFavorites({ body, tables }: Call) {
  const refusal = refusalOfUnknown(tables, body["skuIds"]);
  if (refusal) return refusal;
  for (const iSKUId of body["skuIds"]) {
    const { id } = findSku(tables.shopProducts, iSKUId)!["oProduct"];
    tables.shopProducts.find((product) => product["id"] === id)!["bFavorited"] = true;
    removeLines(tables, [lineOf(tables, { iSKUId })?.["id"]]);
  }
  return code(true);
}

function offers({ query, tables }: Call) {
  const lsProes = MEMBERS.map(({ productId, consumerSpending }) => ({
    consumerSpending,
    oProduct: tables.shopProducts.find(({ id }) => id === productId),
  }));
  return code(
    MEMBERS.some(({ productId }) => productId === Number(query["iProductId"])) ? [{ lsProes }] : [],
  );
}

provide({
  tables: { cartLines },
  services: [
    service("HTTP_SHOPPINGCART_GETCARTSWITHGROUPINFO", withGroups),
    service("HTTP_SHOPPINGCART_GETCARTLIST", ({ tables }) => code(allLines(tables))),
    service("HTTP_SHOPPINGCART_COUNT", ({ tables }) => code(tables.cartLines.length || undefined)),
    service("HTTP_SHOPPINGCART_GETCOMPREGROUPS", offers),
    service(
      "POST HTTP_SHOPPINGCART_ADD",
      ({ body, tables }) =>
        refusalOfUnknown(tables, skuIdsOf(body["items"])) ??
        code(body["items"].map((item: Row) => add(tables, item))),
    ),
    service("POST HTTP_SHOPPINGCART_UPDATE", ({ body, tables }) => update(tables, body["items"])),
    service("POST HTTP_SHOPPINGCART_UPDATECOMGROUPCARTS", ({ body, tables }) =>
      update(tables, body["carts"]),
    ),
    service("POST HTTP_SHOPPINGCART_UPDATESKU", ({ body, tables }) => {
      const refusal = refusalOfUnknown(tables, [body["newcart"].iSKUId]);
      if (refusal) return refusal;
      removeLines(tables, [body["cart"].id]);
      return code(add(tables, body["newcart"]));
    }),
    service("POST HTTP_SHOPPINGCART_DEL", ({ body, tables }) => {
      removeLines(
        tables,
        body["items"].map(({ id }: Row) => id),
      );
      return code(true);
    }),
    service("POST HTTP_SHOPPINGCART_MOVETOFAVORITE", moveToFavorites),
  ],
});
