/** The ordering side's settings and permissions for the signed-in user. `#session/shop` loads them. */
import { appContext, type RIGHTS } from "#core/config";
import { asReply } from "#core/envelope";
import type { Maybe, Nullable, Received } from "#core/nullable";
import { type Numeric, toFixed } from "#core/numbers";
import { ServiceError } from "#core/service";

export type Right = (typeof RIGHTS)[number];

/** An absent option is off. */
export type FunctionOptions = Nullable<{
  /** Auxiliary units are in use. */
  OPENAUXUNIT: boolean;
  SHOWPRODUCTORIGINALPRICE: boolean;
  AGENTMAINTAIN: boolean;
  SHOWHOPERERECEIVEDATE: boolean;
  /** Orders are paid only after the company has confirmed them. */
  ORDERPAYFORCONFIRM: boolean;
  /** A pay-first order goes straight to payment. */
  ENTERPAYMENT: boolean;
  /** What happens to an order beyond the credit balance. */
  CREDITWORTHREMIND: boolean | number | string;
}>;

export const shop = {
  FunctionOptions: {} as FunctionOptions,
  cartCount: 0,
  /** Changes whenever the settings are dropped, so that a late reply can tell. */
  session: 0,
  /** The running or finished query of the settings; none after a failure. */
  loading: undefined as Promise<void> | undefined,
};

export function forgetShop(): void {
  Object.assign(shop, { FunctionOptions: {}, cartCount: 0, session: shop.session + 1, loading: undefined });
  for (const key of ["autData", "corpAutData", "hidePrice", "auxOrder", "showImage", "userType"] as const)
    delete appContext[key];
}

export const may = (right: Right): boolean =>
  typeof appContext.autData === "object" && Boolean(appContext.autData[right]);

export const NOT_ALLOWED = "您没有该权限!";

export const HIDDEN = "***";
export const isHidePrice = (): boolean => Boolean(appContext.hidePrice?.length);

/** The services send a text in place of a price that they hide. */
export const isMasked = (value: Maybe<Numeric>): value is string =>
  typeof value === "string" && Number.isNaN(Number(value));

/** An amount with two decimals. Every amount on screen goes through here, so none shows while prices are hidden. */
export function money(value: Maybe<Numeric>): string {
  if (isMasked(value)) return value;
  return isHidePrice() ? HIDDEN : toFixed(value || 0, 2);
}

/** How the ordering services answer. */
export interface ShopReply<T> {
  data: Received<T>;
  /** The reply before its prices were hidden. */
  oldData?: { data: Received<T> };
}

/** Any `code` but 200 is a refusal. */
export function served<T>(received: unknown): ShopReply<T> {
  const reply = asReply(received);
  if (String(reply.code) === "200") return reply as ShopReply<T>;
  if (!reply.code) console.warn(`An ordering service answers no "code" 200, but "${Object.keys(reply)}"`);
  const failure = new ServiceError("business", reply);
  throw failure.text ? failure : new ServiceError("server", reply);
}
