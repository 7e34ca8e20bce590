import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { terminalExpand } from "#areas/analysis/subjects";

export default class TerminalExpandPerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = terminalExpand;
}
