import { type Arrangement, GROUP_PHOTO } from "#areas/activities/arrangement";
import { ArrangementEditPage } from "#areas/activities/arrangementEditPage";

export default class ActivityPhotoEditController extends ArrangementEditPage {
  protected get kind() {
    return GROUP_PHOTO;
  }

  /** This service wants the position and the summary on every row, changed or not. */
  protected override get givenRows(): Arrangement[] | undefined {
    return this.query.photoData?.map((row, d) => ({ ...row, d, sumId: this.query.sumApplyId }));
  }
}
