import { LevelPage } from "#areas/analysis/levelPage";
import { purcharSaleAnalysis } from "#areas/analysis/levelPairs";

export default class PurcharSaleAnalysisNext extends LevelPage {
  protected readonly pair = purcharSaleAnalysis;
  protected override readonly isChildPage = true;
}
