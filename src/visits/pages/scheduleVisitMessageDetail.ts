/** A visit to an outlet, to look at. */
import { ReadVisitPage } from "#visits/readPage";

export default class ScheduleVisitMessageDetailPage extends ReadVisitPage {
  static override pageName = "scheduleVisitMessageDetail";
}
