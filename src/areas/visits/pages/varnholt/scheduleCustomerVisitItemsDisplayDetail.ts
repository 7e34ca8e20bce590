/** The display check of a visit to a dealer, to read. */
import { cardReader } from "#areas/visits/cardReader";

export default cardReader("dealer", "DISPLAY_CHECK", "scheduleCustomerVisitItemsDisplayDetail");
