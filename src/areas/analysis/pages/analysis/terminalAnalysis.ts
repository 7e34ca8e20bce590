/** Terminal expansion level by level from a given range, with no way up. */
import { html, type TemplateResult } from "lit-html";
import { dateRanges } from "#areas/analysis/dateRanges";
import type { ManageRange } from "#areas/analysis/manageRange";
import { type ChildSummary, rangeCards } from "#areas/analysis/rangeCards";
import { PERIODS, type Period, periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { post } from "#core/service";
import { navbar } from "#screen/views";

export default class TerminalAnalysis extends DatedPage<{ manageRange?: ManageRange }> {
  private dateType: Period = "day";
  private readonly dateRangeCache = dateRanges();

  private readonly cards = rangeCards(this, {
    load: (manageRange) =>
      post<ChildSummary[]>("HTTP_ANALYSIS_TERMINALEXPAND_SUBSUMMARY", {
        manageRange,
        dateRange: this.dateRangeCache[this.dateType],
      }),
    top: this.query.manageRange,
    isOneWay: true,
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "终端分析" })}
      ${periodTabs(PERIODS, this.dateType, (dateType) => {
        this.dateType = dateType;
        this.cards.reload();
      })}
      ${this.cards.view()}`;
  }
}
