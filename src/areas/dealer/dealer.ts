/** The ordering side as its older pages show it: the dealer, his company's notices and products, his money. */
import { listService } from "#blocks/list/source";
import { appContext } from "#core/config";
import { FloatCalc, toFixed } from "#core/numbers";
import { type Endpoint, get, ServiceError } from "#core/service";

/** Several of these codes may be missing; what is missing is not allowed. */
export type Rights = Readonly<Partial<Record<string, unknown>>>;

/** Nothing while nobody has asked for the rights, or they could not be told. */
export const rights = (): Rights | undefined =>
  typeof appContext.autData === "object" ? appContext.autData : undefined;

export const NOT_ALLOWED = "您没有该权限!";

/** The ordering services wrap what they answer; another code than 200 is a refusal. */
async function ask<T>(endpoint: Endpoint, params: object = {}): Promise<T> {
  const reply = await get<{ code?: number | string; data: T } | undefined>(endpoint, params);
  if (String(reply?.code) !== "200") throw new ServiceError("business", { ...reply });
  return reply!.data;
}

const CACHED = { useCache: true };

export interface AdImage {
  cImgUrl: string;
  /** An outside page, or one of the shop's own by the address that it has in a browser. */
  cLink?: string;
  cRedirectUrl?: string;
}
export const getAdImages = () => ask<AdImage[] | null>("HTTP_AGENT_GETCORPADIMAGES", CACHED);

/** As the lists of the shop bring it. */
export interface Product {
  id: number | string;
  cName?: string;
  imgUrl?: string;
  /** The price is a text where it is hidden from this user. */
  lsProductSkus?: { fSalePrice?: number | string }[];
}

/** The first products of a list, so many that they fill two columns. */
export async function getProducts(
  endpoint: "HTTP_PRODUCT_GETMUPPRODUCTS" | "HTTP_PRODUCT_GETRECOMMENDEDPRODUCTS",
): Promise<Product[]> {
  const list = await ask<{ data?: Product[] } | null>(endpoint, { pageIndex: 1, pageSize: 8, ...CACHED });
  return inPairs(list?.data ?? []);
}

export const inPairs = <T>(items: readonly T[]): T[] =>
  items.slice(0, items.length > 1 ? items.length - (items.length % 2) : 1);

export interface Notice {
  id?: number | string;
  cTitle: string;
  cUrl?: string;
  cNoticeType?: string;
}
export const getNotices = () =>
  ask<{ totalCount?: number; data?: Notice[] } | null>("HTTP_AGENT_GETAGENTNOTICES", {
    pageIndex: 1,
    pageSize: 5,
    ...CACHED,
  });

interface Company {
  cName?: string;
  cLogo?: string;
  cPhone?: string;
}
export interface BaseInfo {
  user?: {
    cFullName?: string;
    cName?: string;
    /** Address of the picture. */
    cUrl?: string;
    oCorpration?: Company;
  };
}
export const getBaseInfo = () => ask<BaseInfo | null>("HTTP_AGENT_GETUSERBASEINFO", CACHED);

export interface Balance {
  iPayNotUsedAmount?: number | string;
  iRebateNotUsedAmount?: number | string;
}
export const getBalance = () => ask<Balance | null>("HTTP_PAYMENT_GETBALANCE", CACHED);

/** Payments and rebates together; what cannot be added up shows as it came. */
export function balanceText({ iPayNotUsedAmount, iRebateNotUsedAmount }: Balance): string {
  const sum = FloatCalc.add(iPayNotUsedAmount ?? Number.NaN, iRebateNotUsedAmount ?? Number.NaN);
  return `余额：￥${Number.isNaN(sum) ? (iPayNotUsedAmount ?? "") : toFixed(sum, 2)}`;
}

/** Another account of the same person, on the dealers' or the company's side. */
export interface LinkedAccount {
  id?: string;
  bAgentType?: boolean;
  cFullName?: string;
  oCorpration?: Company;
}
export const getLinkedAccounts = () => ask<LinkedAccount[] | null>("HTTP_AGENT_GETSWITCHLOGININFO");

export interface Contact {
  id: number;
  cFullName?: string;
  cMobile?: string;
}
export const listContacts = listService<Contact, object, { data?: Contact[] | null }>(
  "HTTP_AGENT_GETAGENTCONTACTLIST",
  { size: 0, read: ({ data }) => ({ rows: data }) },
);
/** Settles when the contacts may be shown. */
export const askForContacts = () => ask<unknown>("HTTP_AGENT_GETAGENTEVNINFO");

/** What the server signs of a page's address for the chat app. */
export interface ChatSignature {
  appId: string;
  timestamp: number;
  nonceStr: string;
  signature: string;
}
export const signForChat = (pageUrl: string) => ask<ChatSignature>("HTTP_COMMON_GETJSAPITICKET", { pageUrl });
