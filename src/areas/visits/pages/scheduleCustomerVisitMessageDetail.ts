/** A visit to a dealer, to read. */
import { getVisitBySubject } from "#areas/visits/heldVisit";
import { openDealer } from "#areas/visits/moreEntries";
import { ReadVisitPage } from "#areas/visits/readPage";
import type { Side, VisitRecord } from "#areas/visits/visit";

export default class ScheduleCustomerVisitMessageDetailPage extends ReadVisitPage {
  static override side: Side = "dealer";
  static override readVisit = getVisitBySubject;
  protected override readonly failureToast = "";

  protected override openCustomer(record: VisitRecord): void {
    void openDealer(record);
  }
}
