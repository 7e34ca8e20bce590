import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { terminalActive } from "#areas/analysis/subjects";

export default class TerminalActivePerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = terminalActive;
}
