/*
 * Supplies the title for a placeholder page about area rankings.
 */
import { PlaceholderPage } from "#areas/analysis/placeholderPage";

export default class AreaRankingController extends PlaceholderPage {
  protected readonly title = "区域排名";
}
