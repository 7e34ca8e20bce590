/** The prints of the group photo that were ordered for an activity. */
import { type Arrangement, GROUP_PHOTO } from "#areas/activities/arrangement";
import { ArrangementDetailPage } from "#areas/activities/arrangementDetailPage";
import { actualTotals } from "#areas/activities/arrangementView";
import type { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";

export default class ActivityPhotoListController extends ArrangementDetailPage {
  protected get kind() {
    return GROUP_PHOTO;
  }

  protected override onFailure({ text }: ServiceError): void {
    void toast(text, "tips");
  }

  protected override totals(rows: Arrangement[]) {
    const { actualNum, actualFee } = actualTotals(rows, GROUP_PHOTO.figures);
    return { actualQuantity: actualNum, actualTotalFee: actualFee };
  }
}
