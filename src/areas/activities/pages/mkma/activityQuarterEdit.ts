import { ACCOMMODATION } from "#areas/activities/arrangement";
import { ArrangementEditPage } from "#areas/activities/arrangementEditPage";

export default class ActivityQuarterEditPage extends ArrangementEditPage {
  protected get kind() {
    return ACCOMMODATION;
  }
}
