/** How well the plans of a week matched what was ordered. The servers work out every figure. */
import { BRANCH, type PlanLevel, REGION, SALESMAN } from "#areas/plans/level";
import { splitWeek } from "#areas/plans/period";
import type { Material } from "#areas/plans/plan";
import { type FilterValues, joined, namesOf } from "#blocks/filter/field";
import { rowsOf } from "#blocks/list/source";
import { asReply } from "#core/envelope";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { type Endpoint, isRefusal, post, ServiceError } from "#core/service";

export type AccuracyRow = Material &
  Nullable<{
    planPeriodId: string;
    planPeriodName: string;
    planWeekCode: string;
    planWeekName: string;
    weekBeginDate: string;
    weekEndDate: string;
    baseCode: string;
    cmaterialCode: string;
    planNum: Numeric; // ours
    orderNum: Numeric; // ours
    /** Shown as it is sent, such as "92.5%". */
    accuracy: Numeric; // ours
    /** Only in the rows of a drill-down. */
    personName: string;
    deptName: string;
  }>;

export type Side = "in" | "out";

export type AccuracyParams = Nullable<
  Record<
    | ("planPeriodId" | "planWeekCode" | "inOrOut" | "baseCode" | "cmaterialCode")
    | ("deptId" | "deptIdName" | "personId" | "personIdName")
    | ("prodlineId" | "brandId" | "categoryId"),
    string
  >
>;

/** These services also refuse with a negative `code`. The message of a status 500 is a technical one. */
export async function getAccuracy(path: Endpoint, params: AccuracyParams): Promise<AccuracyRow[]> {
  const received = await post<{ detail: AccuracyRow[] }>(path, params).catch((failure) => {
    const isCrash = isRefusal(failure) && String(failure.reply.status) === "500";
    throw isCrash ? new ServiceError("business", failure.reply, "服务器异常!") : failure;
  });
  const reply = asReply(received);
  if (Number(reply.code) < 0) throw new ServiceError("business", reply);
  return rowsOf(received?.detail);
}

/** The accuracy page's query. Week and base stay as they are until the filter or a reply names others. */
export class AccuracyQuery {
  params: AccuracyParams;
  /** The level of the rows asked for: a region manager may narrow them to a department or a salesman. */
  level?: PlanLevel;
  private isFirst = true;

  constructor(private readonly userLevel?: PlanLevel) {
    this.params = {
      planPeriodId: "",
      planWeekCode: "",
      inOrOut: "",
      ...(userLevel !== SALESMAN && { deptId: "" }),
    };
  }

  /** `searchedGoods` counts only where the filter names no goods. */
  read(filter: FilterValues, searchedGoods = ""): void {
    const ids = (key: string) => joined(filter[key]);
    const [planPeriodId, planWeekCode] = splitWeek(ids("week"));
    const cmaterialCode = ids("cmaterialCode") || searchedGoods;
    const [deptIdName, personIdName] = [namesOf(filter["deptId"]), namesOf(filter["personId"])];
    this.params = {
      ...this.params,
      prodlineId: ids("prodlineId"),
      brandId: ids("brandId"),
      categoryId: ids("categoryId"),
      ...(ids("baseCode") && { baseCode: ids("baseCode") }),
      ...(planPeriodId && { planPeriodId, planWeekCode }),
      ...((cmaterialCode || !this.isFirst) && { cmaterialCode }),
      ...((ids("deptId") || this.params.deptIdName) && { deptId: ids("deptId"), deptIdName }),
      ...((ids("personId") || this.params.personId) && { personId: ids("personId"), personIdName }),
    };
    this.isFirst = false;
    const narrowed = ids("personId") ? SALESMAN : ids("deptId") ? BRANCH : REGION;
    this.level = this.userLevel === REGION ? narrowed : this.userLevel;
  }

  /** Later queries stay with the week and base that the server chose for this row. */
  pin({ planPeriodId, planWeekCode, baseCode }: AccuracyRow, ownDepartment?: string): void {
    const { inOrOut, deptId } = this.params;
    const own = { inOrOut: inOrOut || "in", deptId: deptId || ownDepartment };
    this.params = { ...this.params, planPeriodId, planWeekCode, baseCode, ...own };
  }
}
