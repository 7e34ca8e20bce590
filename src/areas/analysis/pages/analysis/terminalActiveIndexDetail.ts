import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { terminalActive } from "#areas/analysis/subjects";

export default class TerminalActiveIndexDetail extends AnalysisDetailCommon {
  protected readonly subject = terminalActive;
  protected override readonly isEntry = true;
}
