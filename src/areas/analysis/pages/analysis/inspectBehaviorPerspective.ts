import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { inspectBehavior } from "#areas/analysis/subjects";

export default class InspectBehaviorPerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = inspectBehavior;
}
