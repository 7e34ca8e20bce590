/**
 * The frame of the seven target reports: a head with name, period and totals that stays in view, the products, and
 * one or two lists. Each part loads and fails by itself. The page has one period, the confirmed one, for its figures,
 * the pages it opens and publishing.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { textColor, total } from "#areas/targets/figures";
import {
  listMonths,
  listRanges,
  openingPeriod,
  type Period,
  type PeriodQuery,
  periodText,
  type SaleTargetRange,
} from "#areas/targets/period";
import { pickPeriod } from "#areas/targets/periodPicker";
import type { RowSum, Sum } from "#areas/targets/report/sums";
import { productTable, sumRows, withUnit } from "#areas/targets/report/views";
import { isBranchManager } from "#areas/targets/roles";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import { isPresent } from "#core/nullable";
import { reportFailure, whileWaiting } from "#core/service";
import { userMarketArea } from "#core/user";
import { icon } from "#screen/icons";
import { type BackRule, Page } from "#screen/page";
import { goBack, previousPage, refreshPage } from "#screen/stack";
import { content, emptytip, navbar, type Part, type RowOptions, section, tabStrip } from "#screen/views";

export interface ReportQuery extends PeriodQuery {
  /** The market shown and its name; the user's own by default. */
  pid?: string;
  title?: string;
}

interface LoadedSums {
  readonly value?: readonly Sum[];
  view(show: (sums: readonly Sum[]) => Part): Part;
}

export interface ReportList {
  title: string;
  sums: LoadedSums;
  view(): Part;
}

export interface Report {
  title: string;
  unit: string;
  /** In place of the market's name. */
  heading?: string;
  /** The total is theirs. Without products it is the first list's. */
  products?: LoadedSums;
  /** Shows the issued values beside the reported ones. */
  compares?: boolean;
  /** Several lists stand on tabs. */
  lists: ReportList[];
  /** Beside the totals. */
  status?: () => Part;
  /** Below the page. */
  bar?: () => Part;
  /** Further parameters of the range and month requests. */
  periodParams?: object;
}

/** Some reports send this flag when they ask for the years and months. */
export const NOT_ASYNC = { async: false };

export abstract class ReportPage<Q extends object = object> extends Page<Q & ReportQuery> {
  protected abstract readonly report: Report;
  protected readonly marketId = this.query.pid || userMarketArea().id || "";
  /** Set once the ranges have loaded; nothing that needs it is shown or requested before. */
  period!: Period;
  protected tab = 0;
  private months?: string[];
  private readonly parts: { load(): unknown }[] = [];

  private readonly ranges = loadedRecord(this, {
    load: () => listRanges(this.report.periodParams),
    onLoad: (ranges) => {
      this.show(openingPeriod(ranges, this.query));
      this.loadMonths().catch(reportFailure);
    },
  });

  /** A part of the page that is loaded again for each period. */
  part<R extends object>(load: (period: Period) => Promise<R>): LoadedRecord<R> {
    const part = loadedRecord(this, { load: () => load(this.period), skeletonOnReload: true, lines: 2 });
    this.parts.push(part);
    return part;
  }

  protected list<R extends RowSum>(
    title: string,
    load: (period: Period) => Promise<R[]>,
    actions: (sum: R) => Partial<RowOptions>,
  ): ReportList {
    const sums = this.part(load);
    return { title, sums, view: () => sums.view((found) => sumRows(found, this.report.unit, actions)) };
  }

  /** Runs after a save on a page above. A report that was opened from here hands back its period. */
  override refresh(period?: Period): void {
    if (this.period) this.show(period ?? this.period);
  }

  /** For the last report of a drill: a branch manager's back button takes its period along to the opener. */
  protected backWithPeriod(): BackRule {
    const action = () => {
      const opener = previousPage();
      if (opener) refreshPage(opener.url, this.period);
      return goBack();
    };
    return isBranchManager() ? { button: { action } } : {};
  }

  private show(period: Period): void {
    this.period = period;
    for (const part of this.parts) part.load();
    this.render();
  }

  /** The months of the range that the page opened with serve every year. */
  private async loadMonths(): Promise<string[]> {
    this.months ??= await listMonths(this.period.range.id, this.report.periodParams);
    return this.months;
  }

  private async choosePeriod(ranges: SaleTargetRange[]): Promise<void> {
    // The indicator keeps a second tap from asking twice.
    const months = await whileWaiting(() => this.loadMonths());
    const period = await pickPeriod(ranges, months, this.period);
    if (period) this.show(period);
  }

  view(): TemplateResult {
    const ranges = this.ranges.value;
    return html`
      ${navbar({ title: this.report.title })}
      ${ranges ? this.head(ranges) : nothing}
      ${content(
        this.ranges.view(() => this.body()),
        "target-report",
      )}
      ${ranges ? this.report.bar?.() : nothing}`;
  }

  private head(ranges: SaleTargetRange[]): TemplateResult {
    const heading = this.report.heading ?? (this.query.title || userMarketArea().name);
    return html`
      <div class="target-head">
        <h2>${heading}</h2>
        <button type="button" class="target-period" @click=${() => this.choosePeriod(ranges)}>${periodText(this.period)}${icon("icon-dropdown")}</button>
        <div class="target-totals">${this.totals()}${this.report.status?.()}</div>
      </div>`;
  }

  private totals(): Part {
    const { products, lists, compares, unit } = this.report;
    const sums = (products ?? lists[0]?.sums)?.value;
    const reported = sums && total(sums.map(({ value }) => value));
    // The issued values may have failed to load; that isn't a total of 0.
    const hasIssued = sums?.some((sum) => isPresent(sum.issued));
    const issued = hasIssued ? total(sums!.map((sum) => sum.issued)) : undefined;
    const figure = (label: string, className: string, value: Part) =>
      html`<div class=${className}><span class="target-total-label">${label}</span>${value}</div>`;
    if (!compares) return figure("目标合计", "targresum", withUnit(reported, unit));
    return [
      figure("下达合计", "downsum", withUnit(issued, unit)),
      figure("上报合计", "targresum", withUnit(reported, unit, sums && textColor(reported, issued))),
    ];
  }

  private body(): Part {
    const { products, lists, unit, compares = false } = this.report;
    const list = lists[this.tab] ?? lists[0];
    if (!list) return emptytip({ text: "当前角色没有可查看的目标" });
    const tabs = lists.map(({ title }, key) => ({ key, text: title }));
    const showTab = (tab: number) => {
      this.tab = tab;
      this.render();
    };
    return [
      products &&
        section(
          "",
          products.view((sums) => productTable(sums, unit, compares)),
        ),
      lists.length > 1
        ? section("", [tabStrip(tabs, this.tab, showTab), list.view()])
        : section(list.title, list.view()),
    ];
  }
}
