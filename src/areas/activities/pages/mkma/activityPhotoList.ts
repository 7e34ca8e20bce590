/** The prints of the group photo that were ordered for an activity. */
import { GROUP_PHOTO } from "#areas/activities/arrangement";
import { ArrangementDetailPage } from "#areas/activities/arrangementDetailPage";
import type { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";

export default class ActivityPhotoListController extends ArrangementDetailPage {
  protected get kind() {
    return GROUP_PHOTO;
  }

  protected override onFailure({ text }: ServiceError): void {
    void toast(text, "tips");
  }
}
