/** Sales orders of the ERP system, with their deliveries and outbound records. The app only reads them. */
import { endOfDay, startOfDay } from "#areas/erp/values";
import { erpListing, erpQuery, erpRows, erpUser } from "#blocks/erpGateway";
import type { FilterData } from "#blocks/filter/field";
import { getRows, type Listing, rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { isDecimal } from "#core/numbers";
import { get } from "#core/service";
import { salesOrganization } from "#core/user";

/** A row of the list. */
export type OrderSummary = Nullable<{
  csaleorderId: string;
  vbillcode: string;
  dbilldate: string;
  ccustomer_name: string;
  cmaterialid: string;
  cmaterialid_name: string;
  fstatusflag: Numeric;
  /** "已出库" once its goods are out. */
  state: string;
  nnum: Numeric;
  ntotaloutnum: Numeric;
}>;

/** An order of several goods may come as a row for each. */
export const orderKey = ({ csaleorderId, cmaterialid, cmaterialid_name, nnum }: OrderSummary): string =>
  String([csaleorderId, cmaterialid, cmaterialid_name, nnum]);

export type OrderItem = Nullable<{
  cmaterialid: string;
  cmaterialid_name: string;
  cmaterialid_code: string;
  materialspec: string;
  materialtype: string;
  nnum: Numeric;
  /** What is still to be delivered. */
  orderrest_num: Numeric;
  /** The ex-factory price. */
  vbdef7: Numeric;
  nqtorigtaxprice: Numeric;
  norigtaxmny: Numeric;
}>;

export type Order = Nullable<{
  vbillcode: string;
  dbilldate: string;
  ccustomer_name: string;
  ccustomer_code: string;
  ctrantype_name: string;
  ctrantypeid: string;
  fstatusflag: Numeric;
  flagname: string;
  /** A custom field of the head, which is shown with every item. */
  vdef1: string;
  vdef1_name: string;
}> & { items: OrderItem[] };

/** A delivery or an outbound record. */
export type Shipment = Nullable<{
  vbillcode: string;
  dbilldate: string;
  cmaterialid_name: string;
  nnum: Numeric;
  /** Deliveries: "1" if the customer collects the goods. */
  vdef7: Numeric;
  /** Outbound records. */
  cwarehouse_name: string; // ours
}>;

/** Of all orders that the query finds, not of one page. */
export type OrderTotals = Nullable<{ totalordernum: number; totaloutnum: number; totalnotoutnum: number }>;

type OrderPage = OrderTotals & Nullable<{ orders: OrderSummary[]; totalPages: number }>;

/** What the list shows when no filter is set. */
export interface OrderScope {
  /** The sales-target year. */
  startYearDate?: string;
  endYearDate?: string;
  /** Passed on as the service sends them. */
  customers: unknown[];
}

export async function getOrderScope(): Promise<OrderScope> {
  const year = await get<{ startYearDate: string; endYearDate: string }>(
    "reze-cooperation-trade/trade/getSaleTargetRange",
    { saleOrganization: salesOrganization().code },
  );
  const customers = await getRows("zeb-base/api/base/ext/customer-area/findallcustomer", {
    page: 0,
    size: 10000,
    search_type: 1,
  });
  return {
    startYearDate: year?.startYearDate || undefined,
    endYearDate: year?.endYearDate || undefined,
    customers,
  };
}

export const plainConditions = ({ startYearDate, endYearDate, customers }: OrderScope) => ({
  vbillcode: "",
  fstatusflag: [],
  ntotaloutnum: "",
  dbilldate: startOfDay(startYearDate ?? `${new Date().getFullYear()}-01-01`),
  dbilldate_end: endOfDay(endYearDate),
  cmaterialid: [],
  ctransporttypeid: [],
  ccustomerid: customers,
});

const listOf = (joined: unknown): string[] => (joined ? String(joined).split(",") : []);

export const filteredConditions = (filter: FilterData, { customers }: OrderScope) => ({
  vbillcode: "",
  fstatusflag: listOf(filter["applyStatus"]),
  ntotaloutnum: filter["ntotaloutnum"],
  dbilldate: startOfDay(filter["applyDate"]),
  dbilldate_end: endOfDay(filter["applytoDate"]),
  cmaterialid: listOf(filter["material"]),
  ctransporttypeid: listOf(filter["pk_sendtype"]),
  ccustomerid: filter["indentCutomer"] ? [filter["indentCutomer"]] : customers,
  prodline: listOf(filter["prodline"]),
  identifier: filter["identifier"],
  sendplace: filter["sendplace"],
});

const PAGE_SIZE = 15;

/** Each row carries the totals of its reply, so that they come and go with the rows. */
export const listOrders = (conditions: object): Listing<OrderSummary & { totals: OrderTotals }> => ({
  size: PAGE_SIZE,
  async fetchPage(index) {
    const data = { ...conditions, page: index + 1, size: PAGE_SIZE, usercode: erpUser() };
    const { orders, totalPages, ...totals } = (await erpQuery<OrderPage>("salorderquery", data)) || {};
    return {
      rows: rowsOf(orders).map((order) => ({ ...order, totals })),
      total: totalPages ? totalPages * PAGE_SIZE : undefined,
    };
  },
});

export const searchOrders = (keyword: string): Listing<OrderSummary> =>
  erpListing(
    "salorderquery",
    { usercode: erpUser(), keyword },
    { size: 20, rows: (page: OrderPage) => page.orders },
  );

export const isAllOut = ({ nnum, ntotaloutnum }: OrderSummary): boolean =>
  isDecimal(nnum) && isDecimal(ntotaloutnum) && Number(nnum) === Number(ntotaloutnum);

/** Nothing for an order that the ERP system doesn't know, or that has no items. */
export async function getOrder(csaleorderid: string | undefined): Promise<Order | undefined> {
  const order = await erpQuery<Order>("soorderdetail", { csaleorderid });
  const items = rowsOf(order?.items);
  return items.length > 0 ? { ...order, items } : undefined;
}

export const getShipments = (
  method: "SOOrderQueryDelivery" | "SOOrderQueryM4C",
  orderId: string | undefined,
): Promise<Shipment[]> =>
  erpRows<Shipment>(method, { cfirstbillbid: [], vfirstbillcode: [], cfirstbillhid: [orderId] });

/** The id of the refund application that was raised for an order, if there is one. */
export async function findRefundId(orderCode: string): Promise<Maybe<string>> {
  const path = "reze-cooperation-trade/trade/refundapplys/getRefundApplyId";
  return (await get<{ id: string }>(path, { saleorderCode: orderCode }))?.id;
}
