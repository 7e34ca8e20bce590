/** The activities that a customer hosts. */
import { listHostedActivities } from "#customers/activity";
import { ActivityListPage } from "#customers/activityListPage";

export default class ClienteleHostActivityPage extends ActivityListPage {
  static override pageName = "ClienteleHostActivity";
  protected readonly title = "主办的活动";
  protected readonly activities = listHostedActivities;
}
