/*
 * Binds the shared arrangement detail page to conferences through its kind.
 */
import { CONFERENCE } from "#areas/activities/arrangement";
import { ArrangementDetailPage } from "#areas/activities/arrangementDetailPage";

export default class ActivityMeetingDetailPage extends ArrangementDetailPage {
  /**
   * As a getter it is already available while the base class is being constructed.
   */
  protected get kind() {
    return CONFERENCE;
  }
}
