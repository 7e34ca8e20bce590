/** The monthly inventory of a visit to a dealer, to read. */
import { cardReader } from "#visits/cardReader";

export default cardReader("dealer", "MONTHLY_CHECK", "ScheduleCustomerVisitAddMonthlyDetail");
