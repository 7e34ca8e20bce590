import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { terminalActive } from "#areas/analysis/subjects";

export default class TerminalActiveDetail extends AnalysisDetailCommon {
  protected readonly subject = terminalActive;
}
