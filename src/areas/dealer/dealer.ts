/** Records and services of the older ordering pages: the dealer, notices, products and balance. */

import { listService } from "#blocks/list/source";
import { appContext } from "#core/config";
import type { Nullable, Received } from "#core/nullable";
import { FloatCalc, toFixed } from "#core/numbers";
import { type Endpoint, get, ServiceError } from "#core/service";
import { served } from "#core/shop";
import { orDash } from "#core/texts";
import { amountText, plainYuan } from "#screen/helpers/amounts";
import { shopGet } from "#session/shop";

/** A missing code means "not allowed". */
export type Rights = Readonly<Partial<Record<string, unknown>>>;

/** Undefined until the rights have been loaded, and after a failed load. */
export const rights = (): Rights | undefined =>
  typeof appContext.autData === "object" ? appContext.autData : undefined;

const ask = async <T>(endpoint: Endpoint, params: object = {}): Promise<Received<T>> =>
  served<T>(await get(endpoint, params)).data;

const CACHED = { useCache: true };

export type AdImage = Nullable<{
  cAdImageUrl: string;
  /** An external page, or a shop page by its browser URL. */
  cLink: string; // ours
  cRedirectUrl: string; // ours
}>;
export const getAdImages = () => ask<AdImage[]>("HTTP_AGENT_GETCORPADIMAGES", CACHED);

/** As the shop's list services return it. */
export type Product = Nullable<{
  id: number | string;
  cName: string;
  imgUrl: string;
  /** The price is a text where it is hidden from this user. */
  lsProductSkus: { fSalePrice: number | string }[];
}>;

/** The first products of a list, cut to fill two columns. */
export async function getProducts(
  endpoint: "HTTP_PRODUCT_GETMUPPRODUCTS" | "HTTP_PRODUCT_GETRECOMMENDEDPRODUCTS",
): Promise<Product[]> {
  const list = await shopGet<{ data?: Product[] }>(endpoint, { pageIndex: 1, pageSize: 8, ...CACHED });
  return inPairs(list?.data ?? []);
}

export const inPairs = <T>(items: readonly T[]): T[] =>
  items.slice(0, items.length > 1 ? items.length - (items.length % 2) : 1);

export type Notice = Nullable<{
  id: number | string;
  cTitle: string;
  cUrl: string;
  cNoticeType: string;
}>;
export const getNotices = () =>
  ask<{ totalCount?: number; data?: Notice[] }>("HTTP_AGENT_GETAGENTNOTICES", {
    pageIndex: 1,
    pageSize: 5,
    ...CACHED,
  });

type Company = Nullable<{
  cName: string;
  cLogo: string;
  cPhone: string;
}>;
export type BaseInfo = Nullable<{
  user: {
    cFullName: string;
    cName: string;
    /** Address of the picture. */
    cUrl: string;
    oCorpration: Company;
  };
}>;
export const getBaseInfo = () => ask<BaseInfo>("HTTP_AGENT_GETUSERBASEINFO", CACHED);

export type Balance = Nullable<{
  iPayNotUsedAmount: number | string;
  iRebateNotUsedAmount: number | string;
}>;
export const getBalance = () => ask<Balance>("HTTP_PAYMENT_GETBALANCE", CACHED);

/** Payments plus rebates; a value that isn't numeric is shown unchanged. */
export function balanceText({ iPayNotUsedAmount, iRebateNotUsedAmount }: Balance): string {
  const sum = FloatCalc.add(iPayNotUsedAmount ?? Number.NaN, iRebateNotUsedAmount ?? Number.NaN);
  return `余额：${orDash(plainYuan(Number.isNaN(sum) ? iPayNotUsedAmount : amountText(toFixed(sum, 2))))}`;
}

/** Another account of the same person, on the dealers' or the company's side. */
export type LinkedAccount = Nullable<{
  id: string;
  bAgentType: boolean;
  cFullName: string;
  oCorpration: Company;
}>;
export const getLinkedAccounts = () => ask<LinkedAccount[]>("HTTP_AGENT_GETSWITCHLOGININFO");

export type Contact = Nullable<{
  id: number;
  cFullName: string;
  cMobile: string;
}>;
export const listContacts = listService<Contact, object, { data: Contact[] }>(
  "HTTP_AGENT_GETAGENTCONTACTLIST",
  { size: 0, read: (reply) => ({ rows: reply?.data }) },
);
/** Resolves when the contacts may be shown. */
export const askForContacts = () => ask<unknown>("HTTP_AGENT_GETAGENTEVNINFO");

/** The server's signature of a page's URL, for the chat app. */
export type ChatSignature = Nullable<{
  appId: string;
  timestamp: number;
  nonceStr: string;
  signature: string;
}>;
export async function signForChat(pageUrl: string) {
  const signed = await ask<ChatSignature>("HTTP_COMMON_GETJSAPITICKET", { pageUrl });
  const { appId, timestamp, nonceStr, signature } = signed ?? {};
  if (!appId || !timestamp || !nonceStr || !signature) throw new ServiceError("server");
  return { appId, timestamp, nonceStr, signature };
}
