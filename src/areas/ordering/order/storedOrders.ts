/** The dealer's saved and submitted orders, and the payments that he reports for them. */
import type { Fields, LoadedOrder, NewOrder, OrderAttachment } from "#areas/ordering/order/order";
import { orderFrom } from "#areas/ordering/order/orderCalls";
import { getOrderWays } from "#areas/ordering/order/sectionCalls";
import { readShopPage } from "#areas/ordering/product";
import { type Listing, rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { FloatCalc, type Numeric } from "#core/numbers";
import { get } from "#core/service";
import { isHidePrice, may } from "#core/shop";
import { type Tone, tag } from "#screen/views";
import { shopGet, shopPost } from "#session/shop";

export const ORDER_STATES = {
  // ours
  saved: "待提交",
  toPay: "待付款",
  toDeliver: "待发货",
  toReceive: "待收货",
  finished: "已完成",
};

const TONES: Partial<Record<string, Tone>> = { saved: "grey", finished: "green" };

export const stateTag = (state: Maybe<string>) =>
  state && tag((ORDER_STATES as Partial<Record<string, string>>)[state] ?? state, TONES[state] ?? "orange");

export type StoredOrder = NewOrder &
  Nullable<{
    /** A key of `ORDER_STATES`. */
    cStatus: string; // ours
    /** What the dealer has reported as paid. */
    fPaidMoney: Numeric; // ours
    cRemark: string;
    oAttachments: OrderAttachment[];
  }>;

const PAGE_SIZE = 10;

/** Newest first. */
export const listOrders = (cStatus?: string): Listing<StoredOrder> => ({
  size: PAGE_SIZE,
  async fetchPage(index) {
    const params = { cStatus, currentPage: index + 1, pageSize: PAGE_SIZE };
    return readShopPage("HTTP_ORDER_GETORDERS", await shopGet("HTTP_ORDER_GETORDERS", params));
  },
});

export async function getStoredOrder(cOrderNo: string): Promise<LoadedOrder<StoredOrder>> {
  const { order, cloneOrder } = await orderFrom<StoredOrder>(() => get("HTTP_ORDER_GETORDER", { cOrderNo }));
  const ways = await chosenWays(cloneOrder);
  return { order: { ...order, ...ways }, cloneOrder: { ...cloneOrder, ...ways } };
}

/** The ways by whose codes the order was saved. The service may return the dealer's usual ways beside these codes. */
async function chosenWays(order: StoredOrder): Promise<Partial<StoredOrder>> {
  const isOf = (way: Maybe<object>, key: string, code: unknown) =>
    String((way as Maybe<Fields>)?.[key]) === String(code);
  const ways = [
    { field: "oPayWayCode", kind: "payway", key: "cCode", code: order.cOrderPayType },
    { field: "oShippingChoice", kind: "shipping", key: "cCode", code: order.cShippingChoiceCode },
    { field: "oSettlementWay", kind: "settlement", key: "id", code: order.iSettlementId },
  ] as const;
  const others = ways.filter(({ field, key, code }) => code && !isOf(order[field], key, code));
  if (!others.length) return {};
  // If the names can't be loaded, the ways still go out as they were saved.
  const all = await getOrderWays().catch(() => undefined);
  const records = others.map(({ field, kind, key, code }) => [
    field,
    rowsOf(all?.[kind]).find((way) => isOf(way, key, code)) ?? { [key]: code },
  ]);
  return Object.fromEntries(records);
}

export const maySeeOrders = (): boolean => may("agentOrderShow");

/** Whether the dealer may report payments at all. */
export const mayPay = (): boolean => !isHidePrice() && may("agentOrderPay");

/** What is left to pay, exactly; 0 while the order isn't submitted. */
export const dueOf = ({ cStatus, fPayMoney, fPaidMoney }: StoredOrder): Numeric =>
  cStatus === "saved" ? 0 : FloatCalc.sub(fPayMoney ?? 0, fPaidMoney ?? 0);

export type PayType = Nullable<{ value: Numeric; cName: string }>;

export const getPayTypes = async () => rowsOf(await shopGet<PayType[]>("HTTP_PAYMENT_GETPAYTYPES"));

export interface Payment {
  cOrderNo?: string;
  fPayAmount?: Numeric; // ours
  iPayType?: Numeric; // ours
  dPayDate?: string; // ours
  cRemark?: string;
}

export const reportPayment = (payment: Payment) => shopPost("HTTP_PAYMENT_REPORT", payment, { adds: true });
