/** A visit's plan, to read. */
import { html, type TemplateResult } from "lit-html";
import { type CustomerPlan, getCustomerPlan } from "#areas/schedule/customerPlan";
import { loadedRecord } from "#blocks/loadedRecord";
import { format } from "#core/dates";
import { standdatefmt } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { content, fact, navbar, section } from "#screen/views";

export default class ScheduleVisitDetailMessagePage extends Page<{ scheduleId: string }> {
  private readonly plan = loadedRecord(this, { load: () => getCustomerPlan(this.query.scheduleId) });

  view(): TemplateResult {
    return html`${navbar({ title: "计划详情" })}${content(this.plan.view(planView))}`;
  }
}

const planView = ({ customerName, subjectName, personName, plannedTime, visitTime, remark }: CustomerPlan) =>
  section(customerName, [
    fact("拜访主题", subjectName),
    fact("拜访人", personName),
    fact("计划日期", standdatefmt(plannedTime)),
    fact("拜访日期", visitTime ? format(visitTime, "yyyy-MM-dd") : "尚未拜访"),
    fact("备注", remark),
  ]);
