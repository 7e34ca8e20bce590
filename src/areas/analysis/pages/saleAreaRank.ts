/** The ranking of the market areas; a row opens that of its salesmen. */
import { type RankingItem, RankingPage } from "#areas/analysis/rankingPage";
import { constant } from "#core/constant";
import type { Maybe } from "#core/nullable";
import { get } from "#core/service";
import { currentRole, userMarketArea } from "#core/user";
import type { Query } from "#screen/page";
import { openPage } from "#screen/stack";
import type { BarButton, RowOptions } from "#screen/views";

export default class SaleAreaRankController extends RankingPage<Query> {
  protected readonly title = "区域排名";

  protected load(): Promise<Maybe<RankingItem[]>> {
    // No market area is sent; the product group comes from the page's own field.
    return get<RankingItem[]>("HTTP_SALESTARGETS_MARKETRANGINGS", { prodGroupId: this.prodGroupId });
  }

  protected override buttons(): BarButton[] {
    const { roleCode, roleType } = currentRole();
    // Either condition is enough to hide the button.
    const hidden = roleCode === constant.ROLECODE.SALES_MANAGER || roleType === "05";
    // Opened without a query, so the salesmen's page sends an empty market id and product group.
    return [{ text: "业务员", hidden, onClick: () => void openPage("pages/saleBussRank") }];
  }

  /** A region manager sees the arrow only on his own area, though every row opens. */
  protected row({ marketTargetId, marketTargetName }: RankingItem): RowOptions {
    // Ids are compared as strings, so 12 matches "12". The first test is needed because two
    // missing ids would both read "undefined" and count as equal.
    const isOwn = Boolean(marketTargetId) && String(marketTargetId) === String(userMarketArea().id);
    // For other roles the arrow is on every row.
    const arrow = isOwn || currentRole().roleCode !== constant.ROLECODE.REGION_MANAGER;
    // The class marks rows without an arrow, while the click handler is set on all of them and
    // hands on the product group being ranked.
    return {
      title: marketTargetName,
      arrow,
      className: arrow ? "" : "ranking-unmarked",
      onClick: () =>
        void openPage("pages/saleBussRank", { marketId: marketTargetId, prodGroupId: this.prodGroupId }),
    };
  }
}
