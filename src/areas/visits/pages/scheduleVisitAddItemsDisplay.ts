/** The display check of a visit to an outlet, to fill in. */
import { cardEditor } from "#areas/visits/cardEditor";

export default cardEditor("terminal", "DISPLAY_CHECK", "scheduleVisitAddItemsDisplay");
