/** The ranking of the salesmen, of one market area when it is given one. */
import { type RankingItem, RankingPage, type RankingQuery } from "#areas/analysis/rankingPage";
import type { Maybe } from "#core/nullable";
import { get } from "#core/service";
import type { RowOptions } from "#screen/views";

export default class SaleBussRankController extends RankingPage<RankingQuery> {
  protected readonly title = "业务员排名";
  /**
   * A missing or empty date type becomes "0", and a number becomes a string.
   */
  protected override dateType = String(this.query.dateType || "0");
  /**
   * Starts from the product group the area ranking was showing; without one it is empty.
   */
  protected override prodGroupId = this.query.prodGroupId ?? "";

  protected load(): Promise<Maybe<RankingItem[]>> {
    // Without a market id the parameter is sent as an empty string.
    const query = { marketId: this.query.marketId ?? "", prodGroupId: this.prodGroupId };
    return get<RankingItem[]>("HTTP_SALESTARGETS_STAFFRANGINGS", query);
  }

  protected row({ staffName, marketTargetName }: RankingItem): RowOptions {
    // The market area's name tells apart salesmen from different areas in one list.
    return { title: staffName, lines: [marketTargetName] };
  }
}
