/** The sponsored products of each activity. Sales tracking takes the actual sales from the activity's orders. */
import { FloatCalc } from "#core/numbers";
import { orderSumOf } from "#standin/areas/activities/components/orders";
import {
  applyIdOf,
  ofApplication,
  ofSummary,
  product,
  productFilters,
} from "#standin/areas/activities/components/shared";
import { type Call, list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

/**
 * The rows of policies and activities live here together, told apart by `applyId` alone.
 */
declare module "#standin/engine" {
  interface Tables {
    activitySponsorships: Row[];
  }
}

/**
 * The number of prices sets the number of sponsored products: two, for the first two brands. The
 * third product that can be ordered has no row here.
 */
const PRICES = [20, 8.5];

/**
 * `targets` must have a value for each price. With 200 and 150 the fees are 200 × 20 = 4000 and
 * 150 × 8.5 = 1275. The actual figures stay null until `trackSales` fills them.
 */
export const sampleSponsorships = (applyId: string, targets = [0, 0]): Row[] =>
  PRICES.map((price, index) => ({
    id: `${applyId}-sponsorship${index + 1}`,
    applyId,
    ...product(index),
    price,
    estimateSaleTarget: targets[index],
    estimateTotalFee: FloatCalc.mult(targets[index]!, price),
    actualAmount: null,
    actualLibraryFee: null,
  }));

provide({
  tables: { activitySponsorships: [] },
  services: [
    list("HTTP_ACT_PRODUCTSPONSORSHIP", "activitySponsorships", {
      paged: false,
      only: ofApplication("applyId"),
    }),
    list("HTTP_ACT_INVESTPRODUCT", "activitySponsorships", {
      paged: false,
      filters: productFilters,
      only: ofSummary("search_EQ_sumApply.id"),
    }),
    service("POST HTTP_ACT_SAVESPONSORSHIP", savePlan),
    service("HTTP_ACT_TRACKFROMKQ", trackSales),
    list("HTTP_SALESTARGETS_BRANDS", "brands", { paged: false }),
  ],
});

/** A changed row arrives as "new", but is stored once, by its id. */
function savePlan({ body, tables }: Call) {
  // Only the two estimates are taken from the client, so price and product can't be changed this
  // way. The fee is stored as sent and not worked out again from target and price.
  for (const { id, persistStatus, estimateSaleTarget, estimateTotalFee } of Object.values<Row>(body)) {
    const stored = tables.activitySponsorships.find((row) => row["id"] === id);
    if (stored && persistStatus === "new") Object.assign(stored, { estimateSaleTarget, estimateTotalFee });
  }
  return ok(null);
}

/**
 * Writes the results into the stored rows, which is where the summary's totals read them. It can
 * be run again after orders change, as it overwrites the earlier figures.
 */
function trackSales({ params, tables }: Call) {
  const applyId = applyIdOf(tables, params["sumApplyId"]);
  const orders = tables.activityOrderLines.filter((line) => line["applyId"] === applyId);
  // A sum of 0 counts as false, so lines without quantities end here and leave earlier figures
  // alone. In this service "1" means that nothing was tracked and "0" that it worked, the reverse
  // of the sign-in answers.
  if (!orders.some(orderSumOf)) return { success: "1", message: "暂无可跟踪的订单" };
  const data = tables.activitySponsorships.filter((row) => row["applyId"] === applyId);
  for (const row of data) {
    // Orders and sponsored products are matched by brand. For a seeded activity the first brand
    // has 180.5 ordered, giving a fee of 180.5 × 20 = 3610, and the second 80, giving 680.
    const line = orders.find(({ productBrand }) => productBrand === row["productBrand"]);
    row["actualAmount"] = line ? orderSumOf(line) : 0;
    row["actualLibraryFee"] = FloatCalc.mult(row["actualAmount"], row["price"]);
  }
  return { success: "0", message: "销量跟踪已完成", data };
}
