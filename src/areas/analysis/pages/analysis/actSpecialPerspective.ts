import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { actSpecial } from "#areas/analysis/subjects";

export default class ActSpecialPerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = actSpecial;
}
