/** The summary of a visit to an outlet, to fill in: the template card, or the older one when it is handed `summary`. */
import { cardEditor } from "#areas/visits/cardEditor";
import { SummaryEditorPage } from "#areas/visits/fixed/summaryEditor";
import type { Query } from "#screen/page";

export default class ScheduleVisitAddSummaryPage extends cardEditor(
  "terminal",
  "SUMMARY",
  "scheduleVisitAddSummary",
) {
  static variantFor = (query: Query) => (query["summary"] ? SummaryEditorPage : undefined);
}
