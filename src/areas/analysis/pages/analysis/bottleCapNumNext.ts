import { LevelPage } from "#areas/analysis/levelPage";
import { bottleCapNum } from "#areas/analysis/levelPairs";

export default class BottleCapNumNext extends LevelPage {
  protected readonly pair = bottleCapNum;
  protected override readonly isChildPage = true;
}
