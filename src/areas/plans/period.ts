/** A plan period is one month of one production base, divided into weeks. */
import { TRADE } from "#areas/plans/level";
import type { Choices } from "#blocks/filter/field";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { get } from "#core/service";

type PlanPeriodWeek = Nullable<{ id: string; monthweekName: string; monthweekCode: string }>;

type PlanPeriod = Nullable<{
  id: string;
  yearName: string;
  monthCode: string;
  deliveryplanPeriodB: PlanPeriodWeek[];
}>;

export const recentPeriods = async (pkOrg: Maybe<string>, count: number): Promise<PlanPeriod[]> =>
  rowsOf(await get<PlanPeriod[]>(`${TRADE}/deliveryplan-periods/find-more`, { pkOrg, count }));

/** One period, or none. */
export async function currentPeriod(pkOrg: Maybe<string>): Promise<PlanPeriod[]> {
  const period = await get<PlanPeriod>(`${TRADE}/deliveryplan-periods/current`, { pkOrg, count: 12 });
  return period?.id ? [period] : [];
}

/** One choice for each week, with the value "<period id>,<week>". Plans know a week by its id, accuracy by its code. */
export const weekChoices = (periods: PlanPeriod[], by: "id" | "monthweekCode"): Choices =>
  periods.flatMap(({ id, yearName, monthCode, deliveryplanPeriodB }) =>
    rowsOf(deliveryplanPeriodB).map((week) => ({
      name: `${yearName ?? ""}年${monthCode ?? ""}月计划 ${week.monthweekName ?? ""}`,
      value: `${id},${week[by] ?? ""}`,
    })),
  );

export function splitWeek(value: unknown): [period: string, week: string] {
  const [period = "", week = ""] = String(value ?? "").split(",");
  return [period, week];
}
