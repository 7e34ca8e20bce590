/** One subject for one management range: its indicators by period, and from an entry page the way to the next level. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type IndicatorDetail, indicatorDetails } from "#areas/analysis/indicatorDetails";
import { isLeaf, type ManageRange, myManageRange } from "#areas/analysis/manageRange";
import type { Subject } from "#areas/analysis/subjects";
import { cardLink } from "#areas/analysis/views";
import { PERIODS, type Period, periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { dateUtil } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { post } from "#core/service";
import { manageRangeName } from "#screen/helpers";
import { openPage } from "#screen/stack";
import { content, navbar, type Part } from "#screen/views";

/**
 * Shows the figures of one subject for a management range and a period. A tap on a period tab sets
 * `chosenPeriod` and calls `reload`, which runs `load`; that answers from the cache or asks the
 * service, and `view` draws the result through `body`. Subclasses supply `subject`, may set
 * `busiProperty` before a reload to filter the requests, and can override `body` and `reload` to
 * put their own parts around the figures.
 */
export interface DetailQuery {
  /** The user's own range by default. */
  manageRange?: ManageRange;
  dateType?: Period;
  isFromIndexPage?: boolean;
}

export abstract class AnalysisDetailCommon extends DatedPage<DetailQuery> {
  protected abstract readonly subject: Subject;
  /** A page that the tab, the home or a menu opens, rather than a card of the perspective. */
  protected readonly isEntry: boolean = false;
  /** A filter that goes with every request. Filtered figures aren't cached. */
  protected busiProperty?: object;

  /**
   * Without a range in the query this stays empty until the first `load` has fetched the user's
   * own, and the scope bar stays hidden as long.
   */
  private manageRange = this.query.manageRange;
  private chosenPeriod?: Period;
  /**
   * Kept by name, so the same indicator stays chosen in another period if the new list has it too.
   */
  private activedAnalysisIndex: Maybe<string>;
  /**
   * The period is enough as a key, because the range is never replaced once it is set.
   */
  private readonly analysisIndexCache = new Map<Period, IndicatorDetail[]>();
  private readonly details = loadedRecord(this, { load: () => this.load(), skeletonOnReload: true });

  private get dateType(): Period {
    const { dateType = "day" } = this.query;
    // A tapped tab wins over the query. A query period that `PERIODS` doesn't know, or any for a
    // subject with `noDateType`, falls back to "day".
    return this.chosenPeriod ?? (dateType in PERIODS && !this.subject.noDateType ? dateType : "day");
  }

  private async load(): Promise<IndicatorDetail[]> {
    // Read before the first wait, so that a tab tapped meanwhile can't file this reply under
    // another period.
    const { dateType, busiProperty } = this;
    const cached = this.analysisIndexCache.get(dateType);
    // With a filter the cache is passed over, since its key doesn't tell one filter from another.
    if (cached && !busiProperty) return cached;
    this.manageRange ??= await myManageRange();
    const reply = await post<{ analysisiIndexDetails: IndicatorDetail[] }>(this.subject.detailRequestUrl, {
      manageRange: this.manageRange,
      dateRange: dateUtil.getDateRange(dateType),
      busiProperty,
    });
    const list = rowsOf(reply?.analysisiIndexDetails);
    this.analysisIndexCache.set(dateType, list);
    return list;
  }

  protected reload(): void {
    void this.details.load();
  }

  private scopeBar(): Part {
    const { manageRange, busiProperty, query } = this;
    if (!manageRange) return nothing;
    // An entry page offers the next level only while it shows the user's own range; a range in the
    // query needs the explicit flag.
    const isFromIndexPage = query.isFromIndexPage || (this.isEntry && !query.manageRange);
    const openNextLevel = () =>
      void openPage(this.subject.perspectivePageUrl, busiProperty ? { busiProperty } : {});
    return html`<div class="analysis-trail">
      <span>${manageRangeName(manageRange)}</span>
      ${isFromIndexPage && !isLeaf(manageRange) ? cardLink("查看下级", openNextLevel) : nothing}
    </div>`;
  }

  protected body(): Part {
    return this.details.view((list) =>
      indicatorDetails(list, {
        chosen: this.activedAnalysisIndex,
        choose: (name) => {
          // Choosing loads nothing: the list at hand is drawn again with another tab active.
          this.activedAnalysisIndex = name;
          this.render();
        },
        legend: this.subject.isBehavior ? "plain" : "scroll",
      }),
    );
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.subject.pageTitle })}
      ${periodTabs(PERIODS, this.dateType, (dateType) => {
        this.chosenPeriod = dateType;
        this.reload();
      })}
      ${this.scopeBar()}
      ${content(this.body())}`;
  }
}
