import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { actMarket } from "#areas/analysis/subjects";

export default class ActMarketIndexDetail extends AnalysisDetailCommon {
  protected readonly subject = actMarket;
  protected override readonly isEntry = true;
}
