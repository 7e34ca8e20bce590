/** A visit to a dealer, to read. */
import { getVisitBySubject } from "#areas/visits/heldVisit";
import { ReadVisitPage } from "#areas/visits/readPage";
import type { Side, VisitRecord } from "#areas/visits/visit";
import { openPage } from "#screen/stack";

export default class ScheduleCustomerVisitMessageDetailPage extends ReadVisitPage {
  static override side: Side = "dealer";
  static override readVisit = getVisitBySubject;
  protected override readonly failureToast = "";

  protected override openCustomer({ distributorId, officeId }: VisitRecord): void {
    void openPage("pages/clienteleAddMessage", {
      ...{ posId: distributorId, customerId: this.query.customerId, organzationId: officeId },
      ...{ fromPageUrl: this.page.url, isvisit: true },
    });
  }
}
