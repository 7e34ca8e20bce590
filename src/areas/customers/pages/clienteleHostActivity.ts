/** The activities that a customer hosts. */
import { listHostedActivities } from "#areas/customers/activity";
import { ActivityListPage } from "#areas/customers/activityListPage";

export default class ClienteleHostActivityPage extends ActivityListPage {
  static override pageName = "ClienteleHostActivity";
  protected readonly title = "主办的活动";
  protected readonly activities = listHostedActivities;
}
