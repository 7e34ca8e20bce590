import { CATERING } from "#areas/activities/arrangement";
import { ArrangementDetailPage } from "#areas/activities/arrangementDetailPage";

export default class ActivityRestaurantDetailPage extends ArrangementDetailPage {
  protected get kind() {
    return CATERING;
  }
}
