/** The monthly inventory of a visit to an outlet, to fill in. */
import { cardEditor } from "#areas/visits/cardEditor";

export default cardEditor("terminal", "MONTHLY_CHECK", "ScheduleVisitAddMonthlyInventory");
