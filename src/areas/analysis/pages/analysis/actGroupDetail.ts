import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { actGroup } from "#areas/analysis/subjects";

export default class ActGroupDetail extends AnalysisDetailCommon {
  protected readonly subject = actGroup;
}
