/** What the pages of one order line share. */
import type { ComponentQuery } from "#areas/activities/componentPages";
import type { SumOrderDetail, SumOrderProduct } from "#areas/activities/orders/order";
import { productKind, productTitle } from "#areas/activities/orders/product";
import { pick } from "#blocks/optionPicker/pick";
import { asFigure, fact, type Part, section } from "#screen/views";

export type OrderLineQuery = ComponentQuery & { listData?: SumOrderProduct };

export const orderHead = (line: SumOrderProduct, total: Part): Part =>
  section(productTitle(line), [fact("产品", productKind(line)), fact("订货数量", asFigure(total))]);

/** A detail for each customer that the user picks; nothing if the picker is left. */
export const pickDetails = async (listData: SumOrderProduct): Promise<SumOrderDetail[] | undefined> =>
  (await pick("pages/mkma/analysisMtsumclient", { listData }))?.details;
