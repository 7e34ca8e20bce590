/** The summary of a visit to an outlet, to fill in. */
import { cardEditor } from "#areas/visits/cardEditor";

export default cardEditor("terminal", "SUMMARY", "scheduleVisitAddSummary");
