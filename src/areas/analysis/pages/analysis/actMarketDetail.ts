import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { actMarket } from "#areas/analysis/subjects";

export default class ActMarketDetail extends AnalysisDetailCommon {
  protected readonly subject = actMarket;
}
