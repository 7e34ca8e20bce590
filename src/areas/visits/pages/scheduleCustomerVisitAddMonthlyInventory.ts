/** The monthly inventory of a visit to a dealer, to fill in. */
import { cardEditor } from "#areas/visits/cardEditor";

export default cardEditor("dealer", "MONTHLY_CHECK", "ScheduleCustomerVisitAddMonthlyInventory");
