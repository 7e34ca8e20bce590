/** Products, their SKUs and classes, and the calls that fetch them. */
import { type Batch, type Listing, readPage, rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { type CallOptions, type Endpoint, ServiceError } from "#core/service";
import type { AuxUnitRecord, UnitRecord } from "#core/units";
import { shopGet, shopPost } from "#session/shop";

export type Id = number | string;

interface SpecItem {
  id: number;
  cSpecItemName: string;
  oSpec: { cName: string };
}

interface Sku {
  id: number;
  /** Per main unit; a text where prices are hidden. */
  fSalePrice: Numeric;
  fMarkPrice: Numeric;
  cInventoryDisplay: string;
  iMinOrderQuantity: number;
  /** 0: delisted. */
  iStatus: Numeric;
  lsSkuSpecItems: SpecItem[];
  oProduct: Product;
  oProductAuxUnit: AuxUnitRecord;
  lsPriceJustifyItems: { iLowerlimit: number; iHigherlimit: number; iPrice: Numeric }[];
}

interface Product {
  id: number;
  cName: string;
  cCode: string;
  imgUrl: string;
  /** 0: delisted. */
  iStatus: Numeric;
  oUnit: UnitRecord;
  hasSpecs: boolean;
  lsSpecs: { lsSpecItem: SpecItem[] }[];
  lsProductSkus: Sku[];
  /** `iSpecItemId` is one id, or several in a text. */
  lsSpecAlbums: { iSpecItemId: Id; imgUrl: string }[];
  lsAlbums: { imgUrl: string }[];
  lsProductParameters: {
    iParameterId: number;
    cParamValue: string;
    oParameter: { cName: string }; // ours
  }[];
  lsAttachments: { cFileName: string; cOriginalName: string }[];
  bFavorited: boolean;
  oProductSub: { cDescription: string };
}

export type SpecItemRecord = Nullable<SpecItem>;
export type SkuRecord = Nullable<Sku>;
export type ProductRecord = Nullable<Product>;

export const isDelisted = (record: Maybe<ProductRecord | SkuRecord>): boolean =>
  String(record?.iStatus) === "0";

/** "度数:52度" for each item of the SKU. */
export const specTexts = (sku: Maybe<SkuRecord>, separator = ":"): string[] =>
  rowsOf(sku?.lsSkuSpecItems).map((item) => [item.oSpec?.cName, item.cSpecItemName].join(separator));

/** A group has no name of its own: it takes the specification's name from its first item. */
export const specGroups = (groups: ProductRecord["lsSpecs"]): { name: string; items: SpecItemRecord[] }[] =>
  rowsOf(groups).map(({ lsSpecItem }, index) => {
    const items = rowsOf(lsSpecItem);
    return { name: items[0]?.oSpec?.cName ?? `规格${index + 1}`, items };
  });

export async function getProduct(id: Id, options?: CallOptions): Promise<ProductRecord> {
  const reply = await shopGet<{ product: Product }>("HTTP_PRODUCT_GETPRODUCT", { id }, options);
  if (!reply?.product) throw new ServiceError("server");
  return reply.product;
}

/** The SKU of a combination; none if it can't be ordered. */
export const getSku = async (id: Maybe<Id>, itemIds: readonly Id[]): Promise<SkuRecord | undefined> =>
  rowsOf(await shopGet<Sku[]>("HTTP_PRODUCT_GETSKUS", { id, specItemIds: itemIds.join() }))[0];

/** The unit price for a quantity. A bare number escapes the masking: show it only through `#areas/ordering/prices`. */
export async function getDiscountPrice(query: {
  skuId: Maybe<Id>;
  count: Numeric;
  aux?: Numeric;
}): Promise<Numeric> {
  const price = await shopGet<Numeric>("HTTP_PRODUCT_GETDISCOUNTPRICE", query);
  if (price === null || price === undefined) throw new ServiceError("server");
  return price;
}

export const setFavorite = (id: string, isFavorite: boolean): Promise<unknown> =>
  isFavorite
    ? shopPost("HTTP_PRODUCT_ADDPRODUCTFAVORITE", { ids: [id] })
    : shopPost("HTTP_PRODUCT_DELFAVORITE", { id });

/** The ordering services use other names for the rows and the total than all others. */
export function readShopPage<R>(endpoint: Endpoint, reply: unknown): Batch<R> {
  const { rows, total } = readPage<R>(endpoint, reply, { rows: "data", total: "totalCount" });
  return { rows: rowsOf(rows), total };
}

const PAGE_SIZE = 10;

export const listProducts = (endpoint: Endpoint, conditions: object): Listing<ProductRecord> => ({
  size: PAGE_SIZE,
  async fetchPage(index) {
    const params = { currentPage: index + 1, pageSize: PAGE_SIZE, ...conditions };
    return readShopPage(endpoint, await shopGet(endpoint, params));
  },
});

interface ProductClass {
  id: Id;
  cName: string;
  cImgUrl: string; // ours
  /** 1 is a top class. */
  iDepth: number;
  lsChildClass: ProductClass[];
}
export type ProductClassRecord = Nullable<ProductClass>;

export const getClasses = async (): Promise<ProductClassRecord[]> =>
  rowsOf(await shopGet<ProductClass[]>("HTTP_PRODUCT_GETCLASSES", { useCache: true }));

export async function getHotClasses(): Promise<ProductClassRecord[]> {
  type Hot = { data: ProductClass[] }; // ours
  const hot = await shopGet<Hot>("HTTP_PRODUCT_GETHOTPRODUCTCLASS", { useCache: true });
  return rowsOf(hot?.data);
}
