import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { inspectBehavior } from "#areas/analysis/subjects";

export default class InspectBehaviorDetail extends AnalysisDetailCommon {
  protected readonly subject = inspectBehavior;
  protected override readonly isEntry = true;
}
