/** The activities of the class that the opener names or, from the home page, of the one the user chooses. */
import { type ActivityClass, CLASS_NAMES, listEnabledClasses, SPECIAL } from "#areas/execution/activity";
import { ActivityListPage, FROM_HOME } from "#areas/execution/activityListPage";

export default class VHActivityListPage extends ActivityListPage {
  static override pageName = "VHActivityListController";

  protected readonly isHomeMode = this.junpPath === FROM_HOME || !this.query.activityTypeCode;
  protected readonly title =
    CLASS_NAMES[this.query.activityTypeCode ?? ""] ?? this.query.activityTypeName ?? "活动列表";

  protected override async offeredClasses(): Promise<[ActivityClass[], string]> {
    return [await listEnabledClasses(), this.query.activityTypeCode || SPECIAL];
  }
}
