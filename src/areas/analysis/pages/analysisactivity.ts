/** The activities of the user's organisation or market and, one step down, of those below it. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type ActivityStat, activityTypes, getActivityStat } from "#areas/analysis/activityStat";
import { DrillPath } from "#areas/analysis/drillPath";
import { card, cardLink, orEmpty } from "#areas/analysis/views";
import { periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { rowsOf } from "#blocks/list/source";
import { getRecord } from "#core/service";
import { icon } from "#screen/icons";
import { navbar, type Part } from "#screen/views";

const PERIODS = { week: "本周", month: "本月", year: "本年" };
/**
 * An empty market name counts as missing too, so the organisation's name is used.
 */
const nameOf = ({ marketName, organizationName }: ActivityStat) => marketName || organizationName;

export default class AnalysisActivity extends DatedPage {
  private dateType: keyof typeof PERIODS = "month";
  /**
   * Holds the open card's record itself, so one card at most is open.
   */
  private expanded?: ActivityStat;

  /**
   * The top request returns one record, which is wrapped in a list so that both levels share one
   * shape and one view.
   */
  private readonly drill = new DrillPath<ActivityStat, ActivityStat[]>(this, {
    // The service answers for the signed-in user, whichever node was tapped.
    load: async (node) =>
      node
        ? rowsOf(
            await getRecord<ActivityStat[]>("HTTP_ACT_CHILDSTAT", { dateType: this.dateType, marketId: "" }),
          )
        : rowsOf([await getActivityStat(this.dateType)]),
    nameOf,
    // Each level shown opens its first card; an empty list leaves none open.
    onShow: ([first]) => {
      this.expanded = first;
    },
    forgetsScroll: true,
  });

  private statCard(stat: ActivityStat): Part {
    // Compared by identity, so records must reach the view as the same objects that onShow
    // received.
    const isExpanded = stat === this.expanded;
    // The link appears only at the top and only for a record with an organisation id. A user whose
    // top record is a market therefore cannot go down, and nobody gets further than one step.
    const canToChild = !this.drill.node && stat.organizationId;
    // Tapping the open card closes it; tapping another moves the mark there, which closes the
    // first.
    const toggle = () => {
      this.expanded = isExpanded ? undefined : stat;
      this.render();
    };
    // The activity types are built only for the open card; the others show just their heading.
    return card(
      html`<button type="button" class="analysis-toggle" aria-expanded=${isExpanded} @click=${toggle}>
        ${nameOf(stat)}${icon(isExpanded ? "icon-dropup" : "icon-dropdown")}</button>`,
      isExpanded ? activityTypes(stat) : nothing,
      canToChild ? cardLink("下级", () => this.drill.enter(stat)) : undefined,
    );
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "活动分析" })}
      ${periodTabs(PERIODS, this.dateType, (dateType) => {
        this.dateType = dateType;
        this.drill.reload();
      })}
      ${this.drill.view((stats) => orEmpty(stats, (stat) => this.statCard(stat)))}`;
  }
}
