/** What the analysis tab and the analysis home share: a fresh management range, and blocks that each load on their own. */
import { html, nothing } from "lit-html";
import { THEME, trendChart } from "#areas/analysis/charts";
import { dateRanges } from "#areas/analysis/dateRanges";
import { type ManageRange, refreshManageRange } from "#areas/analysis/manageRange";
import type { Figure, Indicator } from "#areas/analysis/replies";
import { card, figures } from "#areas/analysis/views";
import { chart } from "#blocks/chart/chart";
import { DatedPage } from "#blocks/datedPage";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import type { DateRange } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { type Endpoint, post } from "#core/service";
import type { PageUrl } from "#screen/links";
import { openPage } from "#screen/stack";
import type { Part } from "#screen/views";

type Summary = Nullable<{ analysisIndexs: Indicator[] }>;
type DayTrend = Nullable<{ key: string[]; val: Figure[] }>;

export abstract class OverviewPage extends DatedPage {
  protected readonly dateRanges = dateRanges();
  protected readonly range = loadedRecord(this, { load: refreshManageRange });
  private readonly expansion = this.todays("HTTP_ANALYSIS_TERMINALEXPAND_SUMMARY");
  private readonly trend = this.block(() =>
    this.ask<DayTrend>("HTTP_ANALYSIS_TERMINALEXPAND_DAYTREND", this.dateRanges.month),
  );

  /** Loads when it is first rendered, so render it once the range has come. */
  protected block<R extends object>(load: () => Promise<Maybe<R>>): LoadedRecord<R> {
    return loadedRecord(this, { load, lines: 1 });
  }

  protected todays(endpoint: Endpoint): LoadedRecord<Summary> {
    return this.block(() => this.ask<Summary>(endpoint, this.dateRanges.day));
  }

  private ask<R>(endpoint: Endpoint, dateRange: DateRange) {
    return post<R>(endpoint, { manageRange: this.range.value, dateRange });
  }

  /** Before the range has come, the opened page fetches it itself. */
  protected openDetail(url: PageUrl): void {
    const manageRange: ManageRange | undefined = this.range.value;
    void openPage(url, { manageRange, isFromIndexPage: true });
  }

  protected summaryCard(title: string, summary: LoadedRecord<Summary>, link?: Part): Part {
    return card(
      title,
      summary.view(({ analysisIndexs }) => figures(analysisIndexs)),
      link,
    );
  }

  protected expansionCards({ link = nothing as Part, showsValues = false } = {}): Part {
    const line = ({ key, val }: DayTrend) => {
      const points = { labels: key ?? [], values: val ?? [] };
      const option = trendChart({
        title: "拜访终端店数(家)",
        unit: "个",
        zoom: ["slider"],
        showsValues,
        ...points,
      });
      return chart(option, { theme: THEME, height: 250 });
    };
    return html`${this.summaryCard("今日终端拓展", this.expansion, link)}${card("本月趋势", this.trend.view(line))}`;
  }
}
