/** The display check of a visit to a dealer, to fill in. */
import { cardEditor } from "#areas/visits/cardEditor";

export default cardEditor("dealer", "DISPLAY_CHECK", "scheduleCustomerVisitAddItemsDisplay");
