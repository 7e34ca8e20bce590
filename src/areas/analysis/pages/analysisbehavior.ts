/** Visits and visited customers by channel type, market area by market area. A salesman sees only his own. */
import { html, type TemplateResult } from "lit-html";
import { BLUE, channelBars, channelBarsHeight, THEME } from "#areas/analysis/charts";
import { DrillPath } from "#areas/analysis/drillPath";
import type { Figure } from "#areas/analysis/replies";
import { card, cardLink, orEmpty } from "#areas/analysis/views";
import { chart } from "#blocks/chart/chart";
import { periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { rowsOf } from "#blocks/list/source";
import { rest } from "#core/config";
import { constant } from "#core/constant";
import type { Nullable } from "#core/nullable";
import { get, isRefusal } from "#core/service";
import { currentRole } from "#core/user";
import { toast } from "#screen/dialogs";
import { emptytip, navbar, type Part } from "#screen/views";

/**
 * Every field may be missing, which is why the code below falls back on rowsOf for the content and
 * on an empty string for the id.
 */
type ChannelVisitStat = Nullable<{
  marketAreaId: string;
  marketAreaName: string;
  content: { channelTypeName: string; count: Figure; customerCount: Figure }[];
}>;

/** To this service "day" is yesterday. */
const PERIODS = { day: "昨日", week: "本周", month: "本月" };

function bars(stat: ChannelVisitStat): Part {
  const rows = rowsOf(stat.content);
  if (rows.length === 0) return emptytip();
  // The names and both series are taken from the same rows in the same order, so position ties
  // each value to its channel type.
  const names = rows.map((row) => row.channelTypeName);
  const option = channelBars(names, [
    { name: "拜访次数", unit: "次", colour: BLUE, values: rows.map((row) => row.count) },
    { name: "拜访客户数", unit: "家", colour: "#9FD563", values: rows.map((row) => row.customerCount) },
  ]);
  // The height is worked out from the names, so it has to follow any change to the channels drawn.
  return chart(option, { theme: THEME, height: channelBarsHeight(names) });
}

export default class Analysisbehavio extends DatedPage {
  /**
   * A change of period alters the request itself, so it must be set before the reload.
   */
  private dateType: keyof typeof PERIODS = "day";
  /**
   * The test is for a part of the role code, not equality. A user without a role code counts as a
   * market area user and gets the links.
   */
  private readonly isMarketArea = !currentRole().roleCode?.includes(constant.ROLECODE.SALESMAN);

  private readonly drill = new DrillPath<ChannelVisitStat, ChannelVisitStat[]>(this, {
    load: (stat) => this.load(stat),
    nameOf: ({ marketAreaName }) => marketAreaName,
    // The service refuses a market area of the last level.
    isDeadEnd: isRefusal,
    // A failure of kind "session" raises no toast here. For other kinds the failure's own text is
    // shown, or the general network message if that text is empty.
    onTopFailure: ({ kind, text }) =>
      kind !== "session" && toast(`系统异常:${text || rest.runtime.netError}`, "tips"),
  });

  /**
   * Two requests serve the two cases. The top one returns a single record for the user, wrapped in
   * a list to match the rows that come back for a market area.
   */
  private async load(stat: ChannelVisitStat | undefined): Promise<ChannelVisitStat[]> {
    const { dateType } = this;
    if (!stat) return rowsOf([await get<ChannelVisitStat>("HTTP_VISIT_CHANNELTYPESTAT", { dateType })]);
    // A record without an id still sends the parameter, as an empty string.
    const query = { dateType, marketAreaId: stat.marketAreaId ?? "" };
    return rowsOf(await get<ChannelVisitStat[]>("HTTP_VISIT_CHANNELTYPESTAT_MARKETAREA", query));
  }

  private group(stat: ChannelVisitStat): Part {
    // A salesman has no link. Others have one on every card, even at the last level, because that
    // level is known only once the service refuses; isRefusal then marks the dead end.
    const link = this.isMarketArea ? cardLink("下级", () => this.drill.enter(stat)) : undefined;
    return card(stat.marketAreaName, bars(stat), link);
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "渠道拜访分析" })}
      ${periodTabs(PERIODS, this.dateType, (dateType) => {
        this.dateType = dateType;
        this.drill.reload();
      })}
      ${this.drill.view((stats) => orEmpty(stats, (stat) => this.group(stat)))}`;
  }
}
