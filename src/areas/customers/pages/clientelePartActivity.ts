/** The activities that a customer takes part in. */
import { listJoinedActivities } from "#areas/customers/activity";
import { ActivityListPage } from "#areas/customers/activityListPage";

export default class ClientelePartActivityPage extends ActivityListPage {
  static override pageName = "ClientelePartActivity";
  protected readonly title = "参与的活动";
  protected readonly activities = listJoinedActivities;
}
