import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { terminalSale } from "#areas/analysis/subjects";

export default class TerminalSaleDetail extends AnalysisDetailCommon {
  protected readonly subject = terminalSale;
}
