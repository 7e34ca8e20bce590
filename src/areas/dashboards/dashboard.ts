/** What a business unit's dashboard consists of, and the analysis services behind it. */
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, post } from "#core/service";
import type { Part } from "#screen/views";

/** Kestrin, Moravin, Sundrel. */
export type Unit = "ks" | "mrv" | "sdl";
export type Period = "week" | "month" | "year";
export type PeriodFlags = { isWeek?: boolean; isMonth?: boolean; isYear?: boolean };
/** An empty `marketId` is the user's whole scope. */
export type DashboardQuery = PeriodFlags & { marketId: string };

export type MarketChip = Nullable<{ id: string; name: string; organizationType: number | string }>;
export type Figure = Nullable<{ name: string; numberVal: number | string }>;
export type DashboardSection = Figure & Nullable<{ childData: Figure[] }>;
export type Totals = Nullable<Record<string, number | string>>;

export interface Indicator {
  /** The tab's text. */
  text: string;
  /** The end of the service's path. */
  tail: string;
  sentence?: string;
  /** Renders a reply that has sections. */
  view: (sections: DashboardSection[]) => Part;
  /** Always asks for this period. */
  fixedPeriod?: Period;
  /** The period means nothing to this indicator, though it is still sent. */
  hidesPeriod?: boolean;
}

export interface Overview {
  tail: string;
  /** Labels by the reply's field. */
  figures: Record<string, string>;
  /** For a service that takes other flags than the indicators. */
  flags?: (usual: PeriodFlags) => PeriodFlags;
}

export interface Dashboard {
  title: string;
  unit: Unit;
  /** What the user can choose from; week and month by default. */
  periods?: readonly Period[];
  /** The month by default. */
  startPeriod?: Period;
  /** Where there is no choice: the period that is asked for after a tab or the reset was tapped. */
  laterPeriod?: Period;
  overview?: Overview;
  /** The page opens on the first. A single one has no tab. */
  indicators: readonly [Indicator, ...Indicator[]];
}

export const periodsOf = ({ periods = ["week", "month"] }: Dashboard): readonly Period[] => periods;

/** Only the dashboards that know the year send `isYear`. */
export function periodFlags(dashboard: Dashboard, period: Period): PeriodFlags {
  const knowsYear = [...periodsOf(dashboard), ...dashboard.indicators.map((one) => one.fixedPeriod)].includes(
    "year",
  );
  return {
    isWeek: period === "week",
    isMonth: period === "month",
    ...(knowsYear && { isYear: period === "year" }),
  };
}

const pathOf = (unit: Unit, tail: string) => `reze-analysis/terminal-analysis-${unit}/${tail}` as const;
const SLOW = { timeout: 30_000 };

/** One service answers the markets of all three units. */
export const getMarketChildren = async (marketId: string): Promise<MarketChip[]> =>
  rowsOf(await get<MarketChip[]>(pathOf("sdl", "market-children"), { marketId }));

export const getTotals = async (unit: Unit, tail: string, query: DashboardQuery): Promise<Totals> =>
  (await post<Totals>(pathOf(unit, tail), query, SLOW)) ?? {};

/** Sections are read by position, so a null keeps its place. */
export async function getSections(
  unit: Unit,
  tail: string,
  query: DashboardQuery,
): Promise<DashboardSection[]> {
  const reply = await post<DashboardSection[]>(pathOf(unit, tail), query, SLOW);
  return Array.isArray(reply) ? reply.map((section) => section ?? {}) : [];
}
