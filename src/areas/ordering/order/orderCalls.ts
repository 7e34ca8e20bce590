/** The services behind the order confirmation. */
import { type LoadedOrder, linesOf, type NewOrder } from "#areas/ordering/order/order";
import { rowsOf } from "#blocks/list/source";
import { appContext } from "#core/config";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { get, post, ServiceError } from "#core/service";
import { fieldsOf } from "#core/utils";
import { shopCall, shopGet, shopPost } from "#session/shop";

export type Action = "SAVE" | "SUBMIT";

async function orderFrom(call: () => Promise<unknown>): Promise<LoadedOrder> {
  const { data, oldData } = await shopCall<NewOrder>(call);
  if (!data) throw new ServiceError("server");
  return { order: data, cloneOrder: oldData?.data ?? data };
}

export const getNewOrder = () => orderFrom(() => get("HTTP_ORDER_GETNEWORDER"));

export const computePromotion = (order: NewOrder) =>
  orderFrom(() => post("HTTP_ORDER_COMPUTEPROMOTION", { order: JSON.stringify(order) }));

export type ShipToAddress = Nullable<
  Record<"id" | "cReceiver" | "cMobile" | "cDistrct" | "cAddress" | "cReceiveZipCode", string>
>;

export const getShipToAddresses = async () =>
  rowsOf(await shopGet<ShipToAddress[]>("HTTP_AGENT_GETAGENTSHIPTOADDRESSLIST"));

export const getContacts = async () =>
  rowsOf(await shopGet<{ cFullName: string; cMobile: string }[]>("HTTP_AGENT_GETAGENTCONTACTLIST"));

export type UsableRebate = Nullable<{ orderUsableMoney: Numeric; cashMaxRebateMoney: Numeric }>;

export const getUsableRebate = ({ fPayMoney, fMaxRebateMoney }: NewOrder) =>
  shopGet<UsableRebate>("HTTP_AGENT_GETUSABLEPRICE", { fPayMoney, fMaxRebateMoney });

interface Stock {
  /** "true": stock is enforced; "false": the user may accept a shortage; "none": no control. */
  isControl: string;
  isExceed: boolean;
  message: string;
  data: { productCode: string; productName: string; cSpecDescription: string }[];
}

export function getStock(order: NewOrder, cAction: Action) {
  const products = linesOf(order).map((line) => fieldsOf(line, ["iProductId", "iSKUId", "iQuantity"]));
  return shopPost<Stock>("HTTP_ORDER_GETEXCEEDINVENTORYORDER", {
    productJson: JSON.stringify(products),
    cAction,
  });
}

export async function isUnderCreditControl({ oAgent }: NewOrder): Promise<boolean> {
  const params = appContext.corpUser ? { iAgentId: oAgent?.id } : {};
  const reply = await shopGet<{ creditCtrl: boolean }>("HTTP_AGENT_CREDITCTRLUSE", params);
  if (!reply) throw new ServiceError("server");
  return Boolean(reply.creditCtrl);
}

export type PlacedOrder = Nullable<{ cOrderNo: string; fPayMoney: Numeric }>;

export const sendOrder = async (action: Action, neworder: NewOrder): Promise<PlacedOrder> =>
  (await shopPost<PlacedOrder>(action === "SAVE" ? "HTTP_ORDER_SAVE" : "HTTP_ORDER_SUBMIT", { neworder })) ??
  neworder;
