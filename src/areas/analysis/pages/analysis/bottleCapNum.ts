import { LevelPage } from "#areas/analysis/levelPage";
import { bottleCapNum } from "#areas/analysis/levelPairs";

export default class BottleCapNum extends LevelPage {
  protected readonly pair = bottleCapNum;
}
