import { LevelPage } from "#areas/analysis/levelPage";
import { purcharSaleAnalysis } from "#areas/analysis/levelPairs";

export default class PurcharSaleAnalysis extends LevelPage {
  protected readonly pair = purcharSaleAnalysis;
}
