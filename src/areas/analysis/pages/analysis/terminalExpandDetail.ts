import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { terminalExpand } from "#areas/analysis/subjects";

export default class TerminalExpandDetail extends AnalysisDetailCommon {
  protected readonly subject = terminalExpand;
}
