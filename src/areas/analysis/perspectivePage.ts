/** One subject for the scopes below the user's range. A card leads one level down, or to the subject's detail page. */
import { html, type TemplateResult } from "lit-html";
import { dateRanges } from "#areas/analysis/dateRanges";
import type { ManageRange } from "#areas/analysis/manageRange";
import { type ChildSummary, rangeCards } from "#areas/analysis/rangeCards";
import type { Subject } from "#areas/analysis/subjects";
import { PERIODS, type Period, periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { dateUtil } from "#core/dates";
import { post } from "#core/service";
import { openPage } from "#screen/stack";
import { navbar } from "#screen/views";

export abstract class AnalysisPerspectiveCommon extends DatedPage<{ busiProperty?: object }> {
  /**
   * Set by the subclass, whose fields are initialised after those of this class. It must therefore
   * be read only in callbacks and methods: in a field initialiser here it would still be
   * undefined.
   */
  protected abstract readonly subject: Subject;
  private dateType: Period = "day";
  /**
   * One range for each period, made when the page is created and read by load under the current
   * period.
   */
  private readonly dateRangeCache = dateRanges();

  /**
   * A behaviour subject sends no busiProperty, even if the page was opened with one.
   */
  private readonly cards = rangeCards(this, {
    load: (manageRange) =>
      post<ChildSummary[]>(this.subject.perspectiveRequestUrl, {
        manageRange,
        dateRange: this.dateRangeCache[this.dateType],
        busiProperty: this.subject.isBehavior ? undefined : this.query.busiProperty,
      }),
    openDetail: (manageRange) => this.openDetail(manageRange),
  });

  private openDetail(manageRange: ManageRange): void {
    const { detailPageUrl, isBehavior } = this.subject;
    // The detail page of a behaviour subject is not told the period chosen here.
    void openPage(detailPageUrl, isBehavior ? { manageRange } : { manageRange, dateType: this.dateType });
  }

  private choose(dateType: Period): void {
    this.dateType = dateType;
    // Behaviour subjects get a fresh range at each choice, so a page left open past midnight does
    // not send the old day; other subjects keep the ranges made at the start. This must come
    // before the reload, which reads the cache.
    if (this.subject.isBehavior) this.dateRangeCache[dateType] = dateUtil.getDateRange(dateType);
    this.cards.reload();
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.subject.pageTitle })}
      ${periodTabs(PERIODS, this.dateType, (dateType) => this.choose(dateType))}
      ${this.cards.view()}`;
  }
}
