import { PlaceholderPage } from "#areas/analysis/placeholderPage";

export default class CupNumAnalysis extends PlaceholderPage {
  protected readonly title = "瓶盖数量分析";
}
