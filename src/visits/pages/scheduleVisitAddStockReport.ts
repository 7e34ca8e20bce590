/** The purchase report of a visit to an outlet, to fill in. */
import { cardEditor } from "#visits/cardEditor";

export default cardEditor("terminal", "PURCHASE_REPORT", "scheduleVisitAddStockReport");
