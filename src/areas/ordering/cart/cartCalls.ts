/** The cart as its service keeps it, and the calls that change it or turn it into an order. */
import type { Id, ProductRecord, SkuRecord } from "#areas/ordering/product";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { outlivePage, owned } from "#core/owner";
import type { Endpoint } from "#core/service";
import { reloadShoppingCartCount, shopGet, shopPost } from "#session/shop";

export type CartLine = Nullable<{
  id: number;
  iSKUId: number;
  iProductId: number;
  iQuantity: Numeric;
  iAuxUnitQuantity: Numeric;
  fSalePrice: Numeric;
  lsPromotionFlags: number[];
  oSKU: SkuRecord;
}>;

/** A combination package. Its lines' quantities cover all sets together. */
export type CartGroup = Nullable<{
  iCombinationGroupId: number;
  cPreName: string;
  iGroupQuantity: number;
  iPromotionType: number;
  /** False: it can only be removed. */
  bVlid: boolean;
  lsCarts: CartLine[];
}>;

export type CartContents = Nullable<{ cartgroups: CartGroup[]; carts: CartLine[] }>;

export type CombinationOffer = Nullable<{ lsProes: { oProduct: ProductRecord; consumerSpending: number }[] }>;

export interface CartItem {
  id?: Maybe<number>;
  iSKUId: Maybe<number>;
  iQuantity: Numeric;
  iAuxUnitQuantity?: Numeric;
  iComPreGroupId?: Maybe<number>;
  iGroupQuantity?: number;
}

export const getCart = async (): Promise<CartContents> =>
  (await shopGet<CartContents>("HTTP_SHOPPINGCART_GETCARTSWITHGROUPINFO")) ?? {};

export const getCartLines = async (): Promise<CartLine[]> =>
  rowsOf(await shopGet<CartLine[]>("HTTP_SHOPPINGCART_GETCARTLIST"));

export const getCombinationOffers = async (iProductId: Id): Promise<CombinationOffer[]> =>
  rowsOf(await shopGet<CombinationOffer[]>("HTTP_SHOPPINGCART_GETCOMPREGROUPS", { iProductId }));

/** Updates the cart's badge, even if the user has left the page. */
const changeCart = (endpoint: Endpoint, body: object): Promise<unknown> =>
  owned(() =>
    outlivePage(async () => {
      const reply = await shopPost(endpoint, body);
      void reloadShoppingCartCount();
      return reply;
    }),
  );

export const addToCart = (item: CartItem, priceAount: number | null) =>
  changeCart("HTTP_SHOPPINGCART_ADD", { items: [item], priceAount });

export const updateLine = (item: CartItem) => shopPost("HTTP_SHOPPINGCART_UPDATE", { items: [item] });

export const updateGroup = (carts: CartItem[]) =>
  shopPost("HTTP_SHOPPINGCART_UPDATECOMGROUPCARTS", { carts });

export const replaceLine = (id: Maybe<number>, newcart: CartItem) =>
  changeCart("HTTP_SHOPPINGCART_UPDATESKU", { cart: { id }, newcart });

export const deleteLines = (ids: Maybe<number>[]) =>
  changeCart("HTTP_SHOPPINGCART_DEL", { items: ids.map((id) => ({ id })) });

export const moveToFavorites = (skuIds: Maybe<number>[]) =>
  changeCart("HTTP_SHOPPINGCART_MOVETOFAVORITE", { skuIds });

/** After either of these the service holds a new order, which `pages/confirmOrder` fetches. */
export const generateOrder = (item: CartItem) => shopPost("HTTP_ORDER_GENERATEORDER", { items: [item] });
export const generateOrderFromCart = (items: CartItem[]) =>
  shopPost("HTTP_ORDER_GENERATEORDERBYSHOPPINGCART", { items });
