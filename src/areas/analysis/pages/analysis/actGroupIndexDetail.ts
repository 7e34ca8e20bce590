import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { actGroup } from "#areas/analysis/subjects";

export default class ActGroupIndexDetail extends AnalysisDetailCommon {
  protected readonly subject = actGroup;
  protected override readonly isEntry = true;
}
