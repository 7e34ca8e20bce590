/** A demand plan says how much of each material is wanted from one production base in one week. */
import { lineFilterPath, type PlanLevel, SALESMAN } from "#areas/plans/level";
import { getRows, type Listing, rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { checkSavedId } from "#core/saveReply";
import { getRecord, post, put } from "#core/service";
import { asText } from "#core/texts";

export type Material = Nullable<{
  cmaterialId: string;
  cmaterialFullName: string;
  cmaterialSpecification: string;
  cmaterialModel: string;
}>;

export type DemandPlanLine = Material &
  Nullable<{
    id: string;
    /** Typed quantities travel as text. */
    plannumWeek: Numeric;
    plannumMonth: Numeric;
    plannumSeason: Numeric;
    /** 1 for outsourced production. */
    isOEM: Numeric;
    producebaseName: string;
    dr: number;
    persistStatus: string;
    /** The app adds these four, and the services get them back. */
    weiwai: string;
    Monthdisdisabled: boolean;
    Seasondisdisabled: boolean;
    cmaterialIdrandom: string;
  }>;

/** A line of the level below, with its owner. */
export type DrilledLine = DemandPlanLine &
  Nullable<{ submanName: string; creator: string; bedeptName: string }>;

export type DemandPlan = Nullable<
  {
    id: string;
    code: string;
    producebaseCode: string;
    producebaseName: string;
    pkOrgCode: string;
    planPeriodName: string;
    planWeekName: string;
    /** The week within its month, from "1". */
    weekCode: Numeric;
    /** "0" until it is submitted. */
    substateCode: Numeric;
    creator: string;
    /** The base's name again, added by the form. */
    xsmingcheng: string;
  } & Record<PlanLevel["lines"], DemandPlanLine[]>
>;

export const isSubmitted = ({ substateCode }: DemandPlan): boolean => String(substateCode) !== "0";

export const isOutsourced = ({ isOEM }: DemandPlanLine): boolean => Boolean(Number(isOEM));

/** One service may send the ids as numbers, another as text. */
export const isSameMaterial = (one: Material, other: Material): boolean =>
  asText(one.cmaterialId) === asText(other.cmaterialId);

export const zeroFilled = (line: DemandPlanLine): DemandPlanLine => ({
  ...line,
  plannumWeek: line.plannumWeek || 0,
  plannumMonth: line.plannumMonth || 0,
  plannumSeason: line.plannumSeason || 0,
});

/** Whether a plan has the same quantities at both readings. The service may write and sort them differently. */
export function wantsSame({ lines }: PlanLevel, one: DemandPlan, other: DemandPlan): boolean {
  const wantedIn = (plan: DemandPlan) =>
    rowsOf(plan[lines])
      .map((line) => {
        const { cmaterialId, plannumWeek, plannumMonth, plannumSeason, isOEM } = line;
        return [cmaterialId, ...[plannumWeek, plannumMonth, plannumSeason, isOEM].map(Number)].join();
      })
      .sort()
      .join(";");
  return wantedIn(one) === wantedIn(other);
}

const shownLines = (lines: Maybe<DemandPlanLine[]>): DemandPlanLine[] =>
  rowsOf(lines).map((line) => ({ ...zeroFilled(line), weiwai: isOutsourced(line) ? "委外" : "" }));

/** The service chooses its own page size, so the list must end by an empty page. */
export const listPlans = ({ family }: PlanLevel, conditions: object): Listing<DemandPlan> => ({
  size: 10,
  fetchPage: async (page) => ({ rows: await getRows(`${family}/app/get-all`, { page, ...conditions }) }),
});

export async function getPlan({ family, lines }: PlanLevel, id: Maybe<string>): Promise<DemandPlan> {
  const plan = await getRecord<DemandPlan>(`${family}/detail`, { id });
  return { ...plan, [lines]: shownLines(plan[lines]) };
}

export const filterLines = async (level: PlanLevel, conditions: object): Promise<DemandPlanLine[]> =>
  shownLines(await post<DemandPlanLine[]>(lineFilterPath(level), conditions));

export const drillLine = async ({ drill }: PlanLevel, line: DemandPlanLine): Promise<DrilledLine[]> =>
  drill ? rowsOf(await post<DrilledLine[]>(drill, line)).map(zeroFilled) : [];

const WAITING = { showPreloader: true };

export const changePlanState = ({ family }: PlanLevel, step: "submit" | "unsubmit", plan: DemandPlan) =>
  post(`${family}/${step}`, plan, WAITING);

/** The services that write are addressed with a leading slash. */
export const WRITE_PATH = `/${SALESMAN.family}` as const;

/** The service deletes the lines that have `dr` 1. */
export async function savePlan(plan: DemandPlan): Promise<{ id: string }> {
  if (!plan.id) return checkSavedId(await post<DemandPlan>(WRITE_PATH, plan, { ...WAITING, adds: true }));
  const lines = rowsOf(plan.planmaintainSalesmanB).map((line) =>
    line.persistStatus === "fdel" ? { ...line, dr: 1 } : line,
  );
  const body = { ...plan, planmaintainSalesmanB: lines };
  return { id: (await put<DemandPlan>(WRITE_PATH, body, WAITING))?.id || plan.id };
}
