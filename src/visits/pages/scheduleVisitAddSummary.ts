/** The summary of a visit to an outlet, to fill in. */
import { cardEditor } from "#visits/cardEditor";

export default cardEditor("terminal", "SUMMARY", "scheduleVisitAddSummary");
