import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { terminalExpand } from "#areas/analysis/subjects";

export default class TerminalExpandIndexDetail extends AnalysisDetailCommon {
  protected readonly subject = terminalExpand;
  protected override readonly isEntry = true;
}
