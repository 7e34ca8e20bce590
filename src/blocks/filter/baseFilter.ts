/** A plain filter panel of lists to tick and a period, for the schedule and the daily reports. */
import { chips } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import { type Choices, joined, type PanelItem, type PanelValues } from "#blocks/filter/field";
import { openPanel } from "#blocks/filter/openPanel";

export type BaseOption =
  | { type: "checklist"; key: string; label: string; dataSource: Choices }
  | { type: "dailyList"; key: string; label: string };

export interface DayRange {
  /** The first day's midnight in UTC; not a number while no day is chosen. */
  fromdate: number;
  /** The midnight in UTC after the last day. */
  todate: number;
}

/** The ticked ids joined by ","; a period without any day has no entry. */
export type BaseFilterData = Record<string, string | DayRange>;

const DAY = 86_400_000;

/** Answers nothing when the panel was closed without its button. */
export async function baseFilter(
  options: readonly BaseOption[],
  initFilterData: Readonly<Record<string, string>> = {},
): Promise<BaseFilterData | undefined> {
  const ticked = Object.entries(initFilterData).map(([key, ids]): [string, Choices] => [
    key,
    ids.split(",").map((value) => ({ name: "", value })),
  ]);
  const values = await openPanel(options.map(itemOf), Object.fromEntries(ticked));
  return values && Object.assign({}, ...options.map((option) => answer(option, values)));
}

function itemOf(option: BaseOption): PanelItem {
  const { key, label } = option;
  if (option.type === "dailyList") return range({ startKey: `${key}From`, endKey: `${key}To`, label });
  return chips({ key, label, chips: option.dataSource, starts: (given) => given });
}

function answer({ type, key }: BaseOption, values: PanelValues): BaseFilterData {
  if (type === "checklist") return { [key]: joined(values[key]) };
  const [from, to] = [joined(values[`${key}From`]), joined(values[`${key}To`])];
  return from || to ? { [key]: { fromdate: Date.parse(from), todate: Date.parse(to) + DAY } } : {};
}
