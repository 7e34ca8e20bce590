/** The product that an order line or a sponsorship is about. */
import type { Nullable } from "#core/nullable";
import { dotted } from "#core/texts";

export type Product = Nullable<{
  productLine: string;
  productLineName: string;
  productBrand: string;
  productBrandName: string;
  productCategory: string;
  productCategoryName: string;
}>;

export const productTitle = (product: Product): string => product.productBrandName || "产品";

export const productKind = (product: Product): string =>
  dotted(product.productLineName, product.productCategoryName);
