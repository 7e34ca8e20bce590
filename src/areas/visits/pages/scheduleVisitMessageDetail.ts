/** A visit to an outlet, to look at. */
import { ReadVisitPage } from "#areas/visits/readPage";

export default class ScheduleVisitMessageDetailPage extends ReadVisitPage {}
