/** The summary of a visit to a dealer, to read. */
import { cardReader } from "#visits/cardReader";

export default cardReader("dealer", "SUMMARY", "scheduleCustomerVisitSummaryDetail");
