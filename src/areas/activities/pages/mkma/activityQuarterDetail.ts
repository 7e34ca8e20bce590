import { ACCOMMODATION } from "#areas/activities/arrangement";
import { ArrangementDetailPage } from "#areas/activities/arrangementDetailPage";

export default class ActivityQuarterDetailPage extends ArrangementDetailPage {
  protected get kind() {
    return ACCOMMODATION;
  }
}
