/** The activities of one application type, to choose one to inspect. Its type codes are not the class codes. */
import { type ActivityClass, listActivitiesOfType, listClasses } from "#areas/execution/activity";
import { ActivityListPage, FROM_HOME } from "#areas/execution/activityListPage";
import { inspectionFilter, offerTerminalTypes, TERMINAL_TYPE } from "#areas/execution/filters";
import type { Activity } from "#areas/patrols/activity";
import type { FilterDefinition } from "#blocks/filter/filter";
import type { Listing } from "#blocks/list/source";
import { constant } from "#core/constant";
import type { BackRule } from "#screen/page";

export default class VHActivityInspectPage extends ActivityListPage {
  static override pageName = "VHActivityInspectController";

  protected readonly isHomeMode = this.junpPath === FROM_HOME || !this.query.activityTypeId;
  protected readonly title = this.query.activityTypeName || "活动检查";

  override pageInit(): void {
    void offerTerminalTypes(this.filter, TERMINAL_TYPE);
  }

  override backRule(): BackRule {
    return { button: super.backRule() };
  }

  protected override filterDefinition(): FilterDefinition {
    return inspectionFilter(this.query.activityTypeCode);
  }

  protected override listing({ id }: ActivityClass, conditions: object): Listing<Activity> {
    return listActivitiesOfType({ "search_EQ_applyType.id": id, ...conditions });
  }

  protected override async offeredClasses(): Promise<[ActivityClass[], string]> {
    return [await listClasses(), constant.ACTIVITYTYPE.SECOND_CONFERENCE];
  }

  /** This filter's choices don't depend on the chosen type. */
  protected override async loadTypes(): Promise<void> {}
}
