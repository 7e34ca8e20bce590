/** The services behind the order confirmation. */
import { type LoadedOrder, linesOf, type NewOrder, type OrderDetailLine } from "#areas/ordering/order/order";
import { rowsOf } from "#blocks/list/source";
import { appContext } from "#core/config";
import { isOn, type Maybe, type Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { get, post, ServiceError } from "#core/service";
import { isHidePrice, may } from "#core/shop";
import { fieldsOf } from "#core/utils";
import { shopCall, shopGet, shopPost } from "#session/shop";

export type Action = "SAVE" | "SUBMIT";

export async function orderFrom<Order extends NewOrder>(
  call: () => Promise<unknown>,
): Promise<LoadedOrder<Order>> {
  const { data, oldData } = await shopCall<Order>(call);
  // Without its lines the order can't be shown, and a submission would leave all its goods out.
  if (!data?.oOrderDetails) throw new ServiceError("server");
  const order = data as Order;
  return { order, cloneOrder: (oldData?.data as Order | undefined) ?? order };
}

export const getNewOrder = () => orderFrom<NewOrder>(() => get("HTTP_ORDER_GETNEWORDER"));

export const computePromotion = (order: NewOrder) =>
  orderFrom<NewOrder>(() => post("HTTP_ORDER_COMPUTEPROMOTION", { order: JSON.stringify(order) }));

export type UsableRebate = Nullable<{ orderUsableMoney: Numeric; cashMaxRebateMoney: Numeric }>;

export const getUsableRebate = ({ fPayMoney, fMaxRebateMoney }: NewOrder) =>
  shopGet<UsableRebate>("HTTP_AGENT_GETUSABLEPRICE", { fPayMoney, fMaxRebateMoney });

export const mayUseRebate = (): boolean =>
  !isHidePrice() && (may("agentUseRebate") || may("agentReturnAccountShow"));

/** A rebate that the dealer has earned, with what is left of it. */
export type Rebate = Nullable<{
  id: number;
  cRebateNo: string; // ours
  cName: string; // ours
  /** "TOCASH", or another way, which lowers the amount to pay. */
  cUseWayCode: string;
  fUsableMoney: Numeric; // ours
  dEndDate: string; // ours
}>;

export const getRebates = async (order: { iAgentId?: unknown; productids?: unknown[]; skuids?: unknown[] }) =>
  rowsOf(
    await shopGet<Rebate[]>("HTTP_AGENT_GETREBATES", {
      iAgentId: order.iAgentId,
      productids: order.productids?.join(),
      skuids: order.skuids?.join(),
    }),
  );

/** A promotion of the order that lets the dealer choose his gifts. */
export type GiftOffer = Nullable<{
  /** The order's group: its gift lines carry it in `iGroupIndex`. */
  index: number; // ours
  cPreName: string; // ours
  /** How many gifts it brings, of all kinds together. */
  iGiveawayNum: number; // ours
  /** A line of one piece for each gift. */
  lsGiveaways: OrderDetailLine[]; // ours
}>;

/** Returns the real prices even while they are hidden, as the chosen gifts go back to the service with the order. */
export async function getGiftOffers(cOrderNo: Maybe<string>): Promise<GiftOffer[]> {
  const call = () => get("HTTP_ORDER_GETGIVEAWAYS", { cOrderNo });
  const { data, oldData } = await shopCall<GiftOffer[]>(call);
  return rowsOf(oldData?.data ?? data);
}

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
  return isOn(reply.creditCtrl);
}

export interface PlacedOrder {
  cOrderNo: string;
  fPayMoney?: Maybe<Numeric>;
}

/** An order that has a status is stored already, so submitting it adds none. */
export async function sendOrder(
  action: Action,
  neworder: NewOrder & { cStatus?: Maybe<string> },
): Promise<PlacedOrder> {
  const endpoint = action === "SAVE" ? "HTTP_ORDER_SAVE" : "HTTP_ORDER_SUBMIT";
  const placed = await shopPost<PlacedOrder>(endpoint, { neworder }, { adds: !neworder.cStatus });
  return { fPayMoney: placed?.fPayMoney, cOrderNo: placed?.cOrderNo ?? neworder.cOrderNo ?? "" };
}
