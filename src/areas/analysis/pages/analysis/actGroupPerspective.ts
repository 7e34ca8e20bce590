import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { actGroup } from "#areas/analysis/subjects";

export default class ActGroupPerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = actGroup;
}
