/** How plans, their lines and their accuracy look. */
import { html, type TemplateResult } from "lit-html";
import type { AccuracyRow } from "#areas/plans/accuracy";
import {
  type DemandPlan,
  type DemandPlanLine,
  isOutsourced,
  isSubmitted,
  type Material,
} from "#areas/plans/plan";
import type { PlanTemplateLine } from "#areas/plans/template";
import { dotted } from "#core/texts";
import { fact, figureStrip, type Part, type RowOptions, section, tag } from "#screen/views";

export const specOf = (material: Material): string =>
  dotted(material.cmaterialSpecification, material.cmaterialModel);

export const weekOf = ({ planPeriodName, planWeekName, weekCode }: DemandPlan): string =>
  dotted(planPeriodName, planWeekName || (weekCode ? `第${weekCode}周` : ""));

export const stateTag = (plan: DemandPlan): Part =>
  isSubmitted(plan) ? tag("已提交", "green") : tag("未提交", "grey");

const outsourcedTag = (line: DemandPlanLine): Part => (isOutsourced(line) ? tag("委外") : "");

export const planHead = (plan: DemandPlan, after?: Part): TemplateResult =>
  section(
    plan.producebaseName,
    [
      fact("计划期间", weekOf(plan)),
      plan.code && fact("单据号", plan.code),
      plan.creator && fact("提报人", plan.creator),
    ],
    after,
  );

export const quantities = (line: DemandPlanLine): TemplateResult =>
  figureStrip({
    周计划: line.plannumWeek,
    月计划: line.plannumMonth,
    季计划: line.plannumSeason,
  });

export const lineRow = (line: DemandPlanLine): RowOptions => ({
  title: line.cmaterialFullName,
  after: outsourcedTag(line),
  lines: [specOf(line)],
  footer: quantities(line),
});

export const templateRow = (line: PlanTemplateLine): RowOptions => ({
  title: line.cmaterialFullName,
  lines: [dotted(line.cmaterialcode, specOf(line), line.cmaterialBasicUnit)],
});

export const accuracyFigures = ({ planNum, orderNum, accuracy }: AccuracyRow): TemplateResult =>
  figureStrip({
    计划数量: planNum,
    订货数量: orderNum,
    准确率: accuracy,
  });

/** Says that only some rows are shown, and offers all of them again. */
export const narrowedNote = (text: string, showAll: () => void): TemplateResult =>
  html`<p class="plan-narrowed"><span role="status">${text}</span><button type="button" @click=${showAll}>显示全部</button></p>`;
