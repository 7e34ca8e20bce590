/**
 * The one page behind all dashboards: market chips, overview, indicator tabs, period and chart. A page only names its
 * `dashboard`. Chips, overview and indicator load side by side, and each fails and is retried by itself.
 */
import { html, nothing } from "lit-html";
import {
  type Dashboard,
  type DashboardQuery,
  getSections,
  getTotals,
  type Indicator,
  type Overview,
  type Period,
  type PeriodFlags,
  periodFlags,
  periodsOf,
  type Totals,
} from "#areas/dashboards/dashboard";
import { labelledFigures, sentence } from "#areas/dashboards/indicatorViews";
import { MarketBar } from "#areas/dashboards/marketBar";
import { PERIODS, periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { loadedRecord } from "#blocks/loadedRecord";
import type { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { content, emptytip, navbar, type Part, section, tabStrip } from "#screen/views";

/** Tabs with more text than this stand in three columns, so that their rows line up. */
const LETTERS_IN_TAB_ROW = 20;

export abstract class DashboardPage extends DatedPage {
  protected abstract readonly dashboard: Dashboard;

  private tab = 0;
  private chosenPeriod?: Period;
  /** The overview follows the period only when the market changes, so it keeps the flags it was asked with. */
  private overviewFlags?: PeriodFlags;

  private readonly markets = new MarketBar(this, {
    onChoose: () => {
      this.reloadOverview();
      void this.sections.load();
    },
    onReset: () => {
      this.reloadOverview();
      this.show(this.tab);
    },
    isLoading: (): boolean => this.sections.isLoading,
  });

  private readonly totals = loadedRecord(this, {
    load: () => this.loadTotals(),
    onFailure: (failure) => tell(failure, "概览连接超时"),
    skeletonOnReload: true,
    lines: 1,
  });

  private readonly sections = loadedRecord(this, {
    load: () => getSections(this.dashboard.unit, this.indicator.tail, this.queryWith(this.flags)),
    onFailure: (failure) => tell(failure, "指标连接超时"),
    skeletonOnReload: true,
  });

  private get indicator(): Indicator {
    return this.dashboard.indicators[this.tab]!;
  }

  private get period(): Period {
    return this.indicator.fixedPeriod ?? this.chosenPeriod ?? this.dashboard.startPeriod ?? "month";
  }

  private get flags(): PeriodFlags {
    return periodFlags(this.dashboard, this.period);
  }

  private queryWith(flags: PeriodFlags): DashboardQuery {
    return { marketId: this.markets.chosen.id, ...flags };
  }

  private async loadTotals(): Promise<Totals | undefined> {
    const { unit, overview } = this.dashboard;
    if (!overview) return undefined;
    this.overviewFlags ??= overview.flags?.(this.flags) ?? this.flags;
    return getTotals(unit, overview.tail, this.queryWith(this.overviewFlags));
  }

  private reloadOverview(): void {
    this.overviewFlags = undefined;
    void this.totals.load();
  }

  private show(tab: number, period = this.dashboard.laterPeriod ?? this.chosenPeriod): void {
    this.tab = tab;
    this.chosenPeriod = period;
    void this.sections.load();
  }

  view() {
    const { title, overview } = this.dashboard;
    return html`
      ${navbar({ title })}
      ${content([this.markets.view(), overview && this.overviewView(overview), this.indicatorView()], "dashboard")}`;
  }

  private overviewView({ figures }: Overview): Part {
    const { isWeek, isYear } = this.overviewFlags ?? {};
    const period = periodsOf(this.dashboard).length
      ? PERIODS[isWeek ? "week" : isYear ? "year" : "month"]
      : "";
    const strip = (totals: Totals) =>
      labelledFigures(Object.entries(figures).map(([field, name]) => ({ name, numberVal: totals[field] })));
    return section("概览", this.totals.view(strip), period, "dashboard-overview");
  }

  private indicatorView(): Part {
    const { indicator } = this;
    const tabs = this.dashboard.indicators.map(({ text }, key) => ({ key, text }));
    const letters = tabs.map(({ text }) => text).join("").length;
    const tabsClass = `dashboard-tabs ${letters > LETTERS_IN_TAB_ROW ? "in-columns" : ""}`;
    return html`<section class="block dashboard-indicator">
      ${tabs.length > 1 ? tabStrip(tabs, this.tab, (tab) => this.show(tab), tabsClass) : nothing}
      ${this.periodView()}
      ${sentence(indicator.sentence)}
      ${this.sections.view((sections) => (sections.length ? indicator.view(sections) : emptytip()))}
    </section>`;
  }

  private periodView(): Part {
    const { fixedPeriod, hidesPeriod } = this.indicator;
    const periods = fixedPeriod ? [fixedPeriod] : periodsOf(this.dashboard);
    if (hidesPeriod || periods.length === 0) return nothing;
    const texts = Object.fromEntries(periods.map((period) => [period, PERIODS[period]]));
    return periodTabs<Period>(texts, this.period, (period) => this.show(this.tab, period));
  }
}

function tell({ kind, text }: ServiceError, onTimeout: string): void {
  const message = kind === "timeout" ? onTimeout : text;
  if (message) void toast(message, "error");
}
