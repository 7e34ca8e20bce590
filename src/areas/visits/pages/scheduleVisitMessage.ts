/** A visit to an outlet, while it is being paid. */
import { LiveVisitPage } from "#areas/visits/livePage";

export default class ScheduleVisitMessagePage extends LiveVisitPage {}
