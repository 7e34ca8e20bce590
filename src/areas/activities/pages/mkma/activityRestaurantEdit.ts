import { CATERING } from "#areas/activities/arrangement";
import { ArrangementEditPage } from "#areas/activities/arrangementEditPage";

export default class ActivityRestaurantEditPage extends ArrangementEditPage {
  protected get kind() {
    return CATERING;
  }
}
