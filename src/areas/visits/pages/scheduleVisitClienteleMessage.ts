/** A visit to a dealer, while it is in progress. */
import { DealerLivePage } from "#areas/visits/dealerLivePage";

export default class ScheduleVisitClienteleMessagePage extends DealerLivePage {}
