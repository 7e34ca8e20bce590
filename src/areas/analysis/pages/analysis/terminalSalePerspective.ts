import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { terminalSale } from "#areas/analysis/subjects";

export default class TerminalSalePerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = terminalSale;
}
