/*
 * Supplies the title for a placeholder page about market rankings.
 */
import { PlaceholderPage } from "#areas/analysis/placeholderPage";

export default class MarketRankingController extends PlaceholderPage {
  protected readonly title = "市场排名";
}
