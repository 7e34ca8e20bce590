/** A salesman's plan while it is being entered. */
import { type DemandPlan, type DemandPlanLine, isOutsourced, zeroFilled } from "#areas/plans/plan";
import { rowsOf } from "#blocks/list/source";

export type Draft = DemandPlan & { planmaintainSalesmanB: DemandPlanLine[] };

/** Only a month's first week sets the quantities of the month and the season. */
export const isWeekOnly = ({ weekCode }: DemandPlan): boolean => Number(weekCode) > 1;

export const draftLine = (line: DemandPlanLine, plan: DemandPlan): DemandPlanLine => ({
  ...zeroFilled(line),
  isOEM: isOutsourced(line) ? 1 : 0,
  producebaseName: line.producebaseName || "请选择",
  cmaterialIdrandom: `${line.cmaterialId ?? ""}${Math.floor(100 + Math.random() * 900)}`,
  ...(isWeekOnly(plan) && { Monthdisdisabled: true, Seasondisdisabled: true }),
});

export const draftOf = (plan: DemandPlan): Draft => ({
  ...plan,
  xsmingcheng: plan.producebaseName,
  planmaintainSalesmanB: rowsOf(plan.planmaintainSalesmanB).map((line) => draftLine(line, plan)),
});

/**
 * An emptied quantity shows 0 and is sent so. A stored plan marks its lines, and lists the removed ones behind the
 * others.
 */
export function toSave(draft: Draft, removed: readonly DemandPlanLine[]): DemandPlan {
  const lines = draft.planmaintainSalesmanB.map(zeroFilled);
  if (!draft.id) return { ...draft, planmaintainSalesmanB: lines };
  const kept = lines.map((line) => ({ ...line, persistStatus: line.id ? "upd" : "new" }));
  const gone = removed.filter(({ id }) => id).map((line) => ({ ...line, persistStatus: "fdel" }));
  return { ...draft, planmaintainSalesmanB: [...kept, ...gone] };
}
