/** What was ordered at an activity: one line for each product, with a detail for each customer. */
import type { Product } from "#areas/activities/orders/product";
import { allRows, listService, rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { get, post } from "#core/service";

export type SumOrderDetail = Nullable<{
  id: string;
  customerId: string;
  customerCode: string;
  customerName: string;
  orderSum: Numeric;
  persistStatus: string;
}>;

export type SumOrderProduct = Product &
  Nullable<{
    id: string;
    /** The server sums it from the details. */
    orderSum: Numeric;
    sumOrderDetails: SumOrderDetail[];
    persistStatus: string;
  }>;

/** The same details, seen from one customer. */
export type CustomerOrderDetail = Product &
  Nullable<{
    sumOrderProductId: string;
    orderDetailId: string;
    sumApplyId: string;
    customerId: string;
    customerName: string;
    orginalQuantity: Numeric;
    adjustedQuantity: Numeric;
    persistStatus: string;
  }>;

const ORDERS = "reze-act/mer/sum-order-products";

export const listOrderLines = (sumApplyId?: string): Promise<SumOrderProduct[]> =>
  get<SumOrderProduct[]>(`${ORDERS}/find-sum-product-list`, { sumApplyId }).then(rowsOf);

const orderLinePages = listService<SumOrderProduct>(ORDERS, { size: 100 });

export const searchOrderLines = (
  sumApplyId: string | undefined,
  filter: object,
): Promise<SumOrderProduct[]> => allRows(orderLinePages({ "search_EQ_sumApply.id": sumApplyId, ...filter }));

export const listOrderDetails = (line: SumOrderProduct): Promise<SumOrderDetail[]> =>
  get<SumOrderDetail[]>("HTTP_ACT_SUM_PRODUCTDETAIL", { sumOrderProductId: line.id }).then(rowsOf);

export const saveOrderLine = (line: SumOrderProduct, sumOrderDetails: SumOrderDetail[]) =>
  post("HTTP_ACT_SUM_PRODUCTEDIT", { ...line, persistStatus: "upd", sumOrderDetails });

export const listCustomerOrders = (
  customerId?: string,
  sumApplyId?: string,
): Promise<CustomerOrderDetail[]> =>
  get<CustomerOrderDetail[]>(`${ORDERS}/get-customer-order-details`, { customerId, sumApplyId }).then(rowsOf);

export const saveCustomerOrders = (details: CustomerOrderDetail[]) =>
  post("HTTP_ACT_UPDATECUSTOMERDETAIL", details);
