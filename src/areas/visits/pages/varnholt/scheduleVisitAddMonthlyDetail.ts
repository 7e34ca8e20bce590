/** The monthly inventory of a visit to an outlet, to read. */
import { cardReader } from "#areas/visits/cardReader";

export default cardReader("terminal", "MONTHLY_CHECK", "ScheduleVisitAddMonthlyDetail");
