/** Sales against their targets by product group and brand, from the user's own scope down to the customers. */

import { html, nothing, type TemplateResult } from "lit-html";
import { DrillPath } from "#areas/analysis/drillPath";
import { asSent, inPercent } from "#areas/analysis/replies";
import { isWiderThanCard, SALES_PERIODS, salesChart, salesChartWidth } from "#areas/analysis/salesChart";
import {
  firstLevel,
  getSalesLevel,
  levelBelow,
  type ProductGroupEntry,
  type SalesCompletionReport,
  type SalesGroup,
  type SalesLevel,
  unitName,
} from "#areas/analysis/salesReport";
import { card, cardLink, orEmpty, subheading, TARGET_PERIODS } from "#areas/analysis/views";
import { chart } from "#blocks/chart/chart";
import { periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { rowsOf } from "#blocks/list/source";
import { isPresent } from "#core/nullable";
import { dotted } from "#core/texts";
import { currentRole, person, userMarketArea } from "#core/user";
import { emptytip, navbar, type Part, tabStrip } from "#screen/views";

/**
 * The keys are values of a level's lists field; a level whose value is not among them gets no
 * tabs.
 */
const MODES: { key: SalesLevel["lists"]; text: string }[] = [
  { key: "markets", text: "市场" },
  { key: "salesmen", text: "业务员" },
];

export default class AnalysisSale extends DatedPage {
  /**
   * Selects which fields of a loaded entry are shown, so a new period needs only a render.
   */
  private period: keyof typeof SALES_PERIODS = "month";
  private readonly role = currentRole();
  /**
   * Reads this.role, so it must stay below that field: initialisers run in order. It may be
   * undefined, and then the page offers no way down from the top.
   */
  private readonly firstLevel = firstLevel(this.role, person(), userMarketArea());
  /**
   * Kept on the page because the navbar button is built outside the drill's view, where the report
   * is not at hand.
   */
  private isVoid = false;

  private readonly drill = new DrillPath<SalesLevel, SalesCompletionReport>(this, {
    // The level is undefined at the top; the role is passed at every level.
    load: (level) => getSalesLevel(this.role, level),
    nameOf: ({ name }) => name,
    topName: () => "总览",
    onShow: ({ isVoid }) => {
      this.isVoid = isVoid;
    },
  });

  private entry(entry: ProductGroupEntry): Part {
    // Holds the names of the entry's fields for this period: period.target and period.ratio are
    // used as keys just below.
    const period = SALES_PERIODS[this.period];
    const brands = rowsOf(entry.list);
    const [target, percent] = [entry[period.target], inPercent(entry[period.ratio])];
    // A fact that does not apply yields false here and is left for dotted to drop. The sliding
    // hint is tied to the chart's width, so it depends on the number of brands and the period.
    const facts = [
      isPresent(target) && `目标 ${asSent(target, " 吨")}`,
      isPresent(percent) && `完成 ${percent}%`,
      isWiderThanCard(brands, period) && "可左右滑动",
    ];
    // The minimum width is worked out from the same brands and period as the chart, and the hint
    // above uses them too; the three must stay in step. An entry without brands shows a tip in
    // place of a chart.
    return html`
      ${subheading(entry.productGroupName, dotted(...facts))}
      ${
        brands.length === 0
          ? emptytip()
          : html`<div class="analysis-wide-chart"><div style="min-width: ${salesChartWidth(brands, period)}px">
              ${chart(salesChart(brands, period), { height: 250 })}</div></div>`
      }`;
  }

  private group(group: SalesGroup): Part {
    // At the top there is no node, so cards carry no link and the navbar button is the way down.
    // Deeper, a card has a link only if levelBelow returns a level for its group.
    const below = this.drill.node && levelBelow(this.drill.node, group);
    return card(
      unitName(group),
      orEmpty(rowsOf(group.list), (entry) => this.entry(entry)),
      below && cardLink("下级", () => this.drill.enter(below)),
    );
  }

  private modeTabs(): Part {
    const level = this.drill.node;
    // Hides the tabs at the top and on levels that list something other than markets or salesmen.
    if (!level || !MODES.some(({ key }) => key === level.lists)) return nothing;
    return tabStrip(MODES, level.lists, (lists) => {
      // The level is changed in place before the reload, since load hands this same object to
      // getSalesLevel. Unlike the period, the list mode changes what is requested.
      level.lists = lists;
      this.drill.reload();
    });
  }

  view(): TemplateResult {
    const { firstLevel, drill } = this;
    // Offered only at the top, when a first level exists and the report shown there is not void.
    const drillButton = {
      text: "查看下级",
      hidden: !firstLevel || Boolean(drill.node) || this.isVoid,
      // A copy, so that the list mode starts at the markets each time.
      onClick: () => firstLevel && drill.enter({ ...firstLevel }),
    };
    return html`
      ${navbar({ title: "销售分析", right: [drillButton] })}
      ${periodTabs(TARGET_PERIODS, this.period, (period) => {
        this.period = period;
        this.render();
      })}
      ${this.modeTabs()}
      ${drill.view(({ groups }) => orEmpty(groups, (group) => this.group(group)))}`;
  }
}
