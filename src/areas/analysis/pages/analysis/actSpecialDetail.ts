import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { actSpecial } from "#areas/analysis/subjects";

export default class ActSpecialDetail extends AnalysisDetailCommon {
  protected readonly subject = actSpecial;
}
