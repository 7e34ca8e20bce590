/** The monthly inventory of a visit to a dealer, to read. */
import { cardReader } from "#areas/visits/cardReader";

export default cardReader("dealer", "MONTHLY_CHECK", "ScheduleCustomerVisitAddMonthlyDetail");
