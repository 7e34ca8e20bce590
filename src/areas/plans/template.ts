/** The goods that a production base offers, from which a salesman's plan is made. */
import { SALESMAN, TRADE } from "#areas/plans/level";
import { type DemandPlan, type Material, WRITE_PATH } from "#areas/plans/plan";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { getRecord, post, ServiceError } from "#core/service";

export type PlanTemplateLine = Material &
  Nullable<{
    id: string;
    dr: number;
    deliveryplanTemplateId: string;
    cmaterialcode: string;
    cmaterialBasicUnit: string;
    /** The material was in the user's last plan. */
    isFollow: boolean;
  }>;

export type PlanTemplate = Nullable<{
  id: string;
  pkOrgCode: string;
  deliveryplanTemplateB: PlanTemplateLine[];
}>;

export const getTemplate = (pkOrg: Maybe<string>): Promise<PlanTemplate> =>
  getRecord<PlanTemplate>(`${SALESMAN.family}/productdetail`, { pkOrg });

export async function filterTemplate(conditions: object): Promise<PlanTemplateLine[]> {
  const found = await post<PlanTemplate>(`${TRADE}/deliveryplan-templates/filter-in-template`, conditions);
  return rowsOf(found?.deliveryplanTemplateB);
}

/** As the create service expects a line: the code with a capital C, and a placeholder for each missing value. */
const chosenLine = (line: PlanTemplateLine) => ({
  id: line.id,
  dr: line.dr,
  deliveryplanTemplateId: line.deliveryplanTemplateId || "主表",
  cmaterialId: line.cmaterialId || "id",
  cmaterialCode: line.cmaterialcode || "code",
  cmaterialFullName: line.cmaterialFullName || "name",
  cmaterialSpecification: line.cmaterialSpecification || "规格",
  cmaterialModel: line.cmaterialModel,
  cmaterialBasicUnit: line.cmaterialBasicUnit || "单位",
  selected: true,
});

/** Has the server make a plan with one line for each of these. Nothing is stored yet. */
export async function createPlan(
  template: PlanTemplate,
  lines: readonly PlanTemplateLine[],
): Promise<DemandPlan> {
  const body = { ...template, deliveryplanTemplateB: lines.map(chosenLine) };
  const plan = await post<DemandPlan>(`${WRITE_PATH}/create`, body, { showPreloader: true });
  if (!plan || Object.keys(plan).length === 0) throw new ServiceError("server");
  return plan;
}
