import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { terminalDistribution } from "#areas/analysis/subjects";

export default class TerminalSaleIndexDetail extends AnalysisDetailCommon {
  protected readonly subject = terminalDistribution;
  protected override readonly isEntry = true;
}
