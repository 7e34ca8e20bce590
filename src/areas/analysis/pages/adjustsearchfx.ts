/** The tab 分析: today's figures within the user's range, this month's trend, and the entries to five analyses. */
import { html, type TemplateResult } from "lit-html";
import { OverviewPage } from "#areas/analysis/overviewPage";
import { card } from "#areas/analysis/views";
import { zkFormatDate } from "#core/dates";
import { manageRangeName } from "#screen/helpers";
import { openPage } from "#screen/stack";
import { type TileGlyph, tile } from "#screen/tiles";
import { content, navbar, type Part } from "#screen/views";

const entry = (text: string, glyph: TileGlyph, open: () => void) =>
  html`<button type="button" @click=${open}>${tile(glyph)}<span>${text}</span></button>`;

export default class AnalysisTab extends OverviewPage {
  private readonly bottleCaps = this.todays("HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPNUM");
  private readonly activities = this.todays("HTTP_ANALYSIS_TERMINALSALE_ACTIVITYINSPECT");

  private entries(): Part {
    const openPerPerson = () =>
      void openPage("pages/analysis/perBehaviorPerspective", { manageRange: this.range.value });
    return html`<nav class="analysis-entries">
      ${entry("人均行为", "icon-workbench_bussrank", openPerPerson)}
      ${entry("拜访行为", "icon-workbench_visit", () => this.openDetail("pages/analysis/visitBehaviorDetail"))}
      ${entry("巡查行为", "icon-workbench_patrol", () => this.openDetail("pages/analysis/inspectBehaviorDetail"))}
      ${entry("终端活动", "icon-workbench_zhongduan", () => this.openDetail("pages/analysis/actTerminalIndexDetail"))}
      ${entry("市场活动", "icon-workbench_zhuanxiang", () => this.openDetail("pages/analysis/actMarketIndexDetail"))}
    </nav>`;
  }

  protected blocks(): Part {
    return [
      this.expansionCards(),
      this.summaryCard("今日瓶盖回收", this.bottleCaps),
      this.summaryCard("今日活动执行", this.activities),
    ];
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "分析", back: false })}
      <div class="analysis-trail">
        <span>${manageRangeName(this.range.value ?? {})}</span>
        <time>${zkFormatDate(new Date(this.dateRanges.day.endDate), "yyyy-MM-dd")}</time>
      </div>
      ${content([card("", this.entries()), this.range.view(() => this.blocks())])}`;
  }
}
