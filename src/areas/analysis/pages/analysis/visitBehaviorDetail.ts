import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { visitBehavior } from "#areas/analysis/subjects";

export default class VisitBehaviorDetail extends AnalysisDetailCommon {
  protected readonly subject = visitBehavior;
  protected override readonly isEntry = true;
}
