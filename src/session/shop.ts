/** Loads the ordering side's settings, and calls its services under them. */
import { appContext } from "#core/config";
import { type Received, readFlags } from "#core/nullable";
import { outlivePage, owned } from "#core/owner";
import { FormatHidePrice } from "#core/prices";
import { type Endpoint, get, type PostOptions, post, ServiceError } from "#core/service";
import {
  type FunctionOptions,
  isHidePrice,
  may,
  NOT_ALLOWED,
  type ShopReply,
  served,
  shop,
} from "#core/shop";
import { person } from "#core/user";
import { zkmodels } from "#session/login/agent";
import { renderTabBar } from "#session/tabs";

interface Environment {
  // ours
  FunctionOptions: FunctionOptions;
  hidePrice: unknown[];
  auxOrder: boolean;
  showImage: boolean;
  userType: number;
}

/** The permissions are asked for last: nothing is granted before it is known whether prices are hidden. */
async function loadSettings(): Promise<void> {
  const { session } = shop;
  const { data } = served<Environment>(await get("HTTP_AGENT_GETAGENTEVNINFO"));
  if (session !== shop.session) throw new ServiceError("session");
  if (!data) throw new ServiceError("server");
  const { FunctionOptions, hidePrice, auxOrder, showImage, userType } = data;
  const { CREDITWORTHREMIND, ...switches } = FunctionOptions ?? {};
  shop.FunctionOptions = { ...readFlags(switches), CREDITWORTHREMIND };
  Object.assign(appContext, { hidePrice, userType, ...readFlags({ auxOrder, showImage }) });
  await zkmodels.queryAuths("");
  if (typeof appContext.autData !== "object") throw new ServiceError("server");
  renderTabBar();
  if (may("agentBuyProduct")) void reloadShoppingCartCount();
}

/** Resolves once the settings are known. After a failure the next call asks again. */
export function shopSettings(): Promise<void> {
  const loading: Promise<void> =
    shop.loading ??
    outlivePage(() =>
      loadSettings().catch((failure: unknown) => {
        if (shop.loading === loading) shop.loading = undefined;
        throw failure;
      }),
    );
  shop.loading = loading;
  return owned(() => loading);
}

/** For the load of a page that not everyone may see: refuses with "您没有该权限!". */
export async function allowOnly(isAllowed: () => boolean): Promise<void> {
  await shopSettings();
  if (!isAllowed()) throw new ServiceError("business", { message: NOT_ALLOWED });
}

/** For the home, which doesn't wait: dealer staff get their tabs when the permissions have come. */
export function prepareShop(): void {
  if (person().ownerCustomerId) shopSettings().catch(console.info);
}

/** A call whose reply has the hidden prices masked, and the untouched reply under `oldData`. */
export async function shopCall<T>(call: () => Promise<unknown>): Promise<ShopReply<T>> {
  await shopSettings();
  const reply = served<T>(await call());
  if (!isHidePrice()) return reply;
  return FormatHidePrice({ ...reply, oldData: reply.oldData ?? structuredClone(reply) });
}

export const shopGet = async <T>(
  endpoint: Endpoint,
  params?: object,
  options?: PostOptions,
): Promise<Received<T>> => (await shopCall<T>(() => get(endpoint, params, options))).data;

export const shopPost = async <T>(
  endpoint: Endpoint,
  body: object,
  options?: PostOptions,
): Promise<Received<T>> =>
  (await shopCall<T>(() => post(endpoint, body, { ...options, check: served }))).data;

let latestCount = 0;

/** Updates the badge of every cart icon; pages hear of it by the document's event "cartCount". A failure keeps it. */
export function reloadShoppingCartCount(): Promise<void> {
  const request = ++latestCount;
  const { session } = shop;
  return outlivePage(async () => {
    // No data means an empty cart.
    const count = await shopGet<number>("HTTP_SHOPPINGCART_COUNT").then(
      (data) => Number(data) || 0,
      () => undefined,
    );
    if (count === undefined || request !== latestCount || session !== shop.session) return;
    shop.cartCount = count;
    renderTabBar();
    document.dispatchEvent(new Event("cartCount"));
  });
}
