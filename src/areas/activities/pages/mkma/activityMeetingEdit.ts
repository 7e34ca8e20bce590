/*
 * Binds the shared arrangement editor to conferences through its kind.
 */
import { CONFERENCE } from "#areas/activities/arrangement";
import { ArrangementEditPage } from "#areas/activities/arrangementEditPage";

export default class ActivityMeetingEditPage extends ArrangementEditPage {
  /**
   * A subclass field would be set only after the base constructor had run; a getter is there from
   * the start.
   */
  protected get kind() {
    return CONFERENCE;
  }
}
