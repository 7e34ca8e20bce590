/** The purchase report of a visit to a dealer, to fill in. */
import { cardEditor } from "#areas/visits/cardEditor";

export default cardEditor("dealer", "PURCHASE_REPORT", "scheduleCustomerVisitAddStockReport");
