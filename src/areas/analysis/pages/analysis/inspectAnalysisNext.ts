import { LevelPage } from "#areas/analysis/levelPage";
import { inspectAnalysis } from "#areas/analysis/levelPairs";

export default class InspectAnalysisNext extends LevelPage {
  protected readonly pair = inspectAnalysis;
  protected override readonly isChildPage = true;
}
