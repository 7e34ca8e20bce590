/** What the guests of an activity ordered: a line for each product, with a detail for each customer. */

import { applyIdOf, ofSummary, product, productFilters } from "#standin/areas/activities/components/shared";
import { customers } from "#standin/data/customers";
import { type Call, list, type Row, save, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import { totalOf } from "#standin/totals";

/**
 * Stored lines keep quantities only in `sumOrderDetails`, one entry for each customer.
 */
declare module "#standin/engine" {
  interface Tables {
    activityOrderLines: Row[];
  }
}

/** Three products; the first customers have ordered these quantities of each. */
export const sampleOrders = (applyId: string, quantities: number[][] = [[], [], []]): Row[] =>
  quantities.map((ordered, line) => ({
    id: `${applyId}-order${line + 1}`,
    applyId,
    ...product(line),
    sumOrderDetails: ordered.map((orderSum, index) => ({
      id: `${applyId}-order${line + 1}-${index + 1}`,
      customerId: customers[index]!.id,
      customerCode: customers[index]!.code,
      customerName: customers[index]!.name,
      orderSum,
    })),
  }));

/**
 * Returns the stored array itself, not a copy; `adjust` relies on this to change details in place.
 */
const detailsOf = (line: Row): Row[] => line["sumOrderDetails"];

/**
 * The total of one product over its customers, for example 120 + 60.5 = 180.5, and 0 is what sales
 * tracking takes as no orders.
 */
export const orderSumOf = (line: Row): number => totalOf(detailsOf(line), "orderSum");

/**
 * The sum is added on reading and placed after the stored fields, so it follows an adjustment even
 * if an older sum was saved with the line.
 */
const row = (line: Row): Row => ({ ...line, orderSum: orderSumOf(line) });
const ORDERS = "reze-act/mer/sum-order-products";

provide({
  tables: { activityOrderLines: [] },
  services: [
    list(`${ORDERS}/find-sum-product-list`, "activityOrderLines", {
      paged: false,
      only: ofSummary("sumApplyId"),
      row,
    }),
    list(ORDERS, "activityOrderLines", {
      filters: productFilters,
      only: ofSummary("search_EQ_sumApply.id"),
      row,
    }),
    save("HTTP_ACT_SUM_PRODUCTEDIT", "activityOrderLines", { row }),
    service("HTTP_ACT_SUM_PRODUCTDETAIL", ({ params, tables }) =>
      tables.activityOrderLines.filter(({ id }) => id === params["sumOrderProductId"]).flatMap(detailsOf),
    ),
    service(`${ORDERS}/get-customer-order-details`, customerOrders),
    service("POST HTTP_ACT_UPDATECUSTOMERDETAIL", adjust),
  ],
});

/**
 * Gives one row for each product that the customer ordered, joining the line's product names with
 * the customer's detail. Products without a detail for this customer are left out.
 */
function customerOrders({ params: { customerId, sumApplyId }, tables }: Call): Row[] {
  // Order lines carry the application's id, so the summary's id has to be translated before they
  // can be matched.
  const lines = tables.activityOrderLines.filter(({ applyId }) => applyId === applyIdOf(tables, sumApplyId));
  return lines.flatMap((line) =>
    detailsOf(line)
      .filter((detail) => detail["customerId"] === customerId)
      .map(({ id, customerName, orderSum, orginalQuantity = orderSum }) => ({
        sumOrderProductId: line["id"],
        orderDetailId: id,
        sumApplyId,
        customerId,
        customerName,
        productLineName: line["productLineName"],
        productBrandName: line["productBrandName"],
        productCategoryName: line["productCategoryName"],
        orginalQuantity,
        adjustedQuantity: orderSum,
      })),
  );
}

/**
 * Keeps the first quantity beside the new one. If 120 is adjusted to 100, the detail holds
 * `orginalQuantity` 120 and `orderSum` 100, and `customerOrders` shows both. Before an adjustment
 * `orginalQuantity` is undefined there and defaults to `orderSum`, so both quantities read 120.
 */
function adjust({ body, tables }: Call) {
  // The details of all lines are gathered in a new array, but they are the stored objects, so the
  // assignment below reaches the table.
  const details = tables.activityOrderLines.flatMap(detailsOf);
  for (const { orderDetailId, persistStatus, orginalQuantity, adjustedQuantity } of Object.values<Row>(
    body,
  )) {
    const detail = details.find(({ id }) => id === orderDetailId);
    // Rows not marked "upd" and unknown ids are passed over. Sales tracking that ran earlier keeps
    // its old figures until it is run again.
    if (detail && persistStatus === "upd")
      Object.assign(detail, { orginalQuantity, orderSum: adjustedQuantity });
  }
  return ok(null);
}
