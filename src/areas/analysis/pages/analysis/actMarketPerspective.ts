import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { actMarket } from "#areas/analysis/subjects";

export default class ActMarketPerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = actMarket;
}
