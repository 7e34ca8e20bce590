import { LevelPage } from "#areas/analysis/levelPage";
import { inspectAnalysis } from "#areas/analysis/levelPairs";

export default class InspectAnalysis extends LevelPage {
  protected readonly pair = inspectAnalysis;
}
