import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { actTerminal } from "#areas/analysis/subjects";

export default class ActTerminalPerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = actTerminal;
}
