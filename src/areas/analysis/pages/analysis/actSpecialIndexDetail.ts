import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { actSpecial } from "#areas/analysis/subjects";

export default class ActSpecialIndexDetail extends AnalysisDetailCommon {
  protected readonly subject = actSpecial;
  protected override readonly isEntry = true;
}
