/** Plans a visit to a dealer by one tap on its subject, or gives a planned visit another subject. */
import { html, type TemplateResult } from "lit-html";
import {
  findSamePlan,
  listDealerSubjects,
  type Plan,
  type Subject,
  savePlan,
  subjectOf,
} from "#areas/schedule/plan";
import { PlanPage, saying } from "#areas/schedule/planPage";
import { getVisit, updateVisit, type VisitRecord } from "#areas/visits/visit";
import { pagedList } from "#blocks/list/pagedList";
import type { DateInput } from "#core/dates";
import { content, navbar, section } from "#screen/views";

interface DealerPlanQuery {
  plannedTime?: DateInput;
  /** The dealer's id; openers spell it in lower case. */
  customerid?: string;
  customerCode?: string;
  customerName?: string;
  address?: string;
  organizationId?: string;
  /** The visit to change, in place of a new plan. */
  record?: VisitRecord;
  homePageUrl?: string;
}

export default class ScheduleVisitClienteleAddPage extends PlanPage<DealerPlanQuery> {
  protected readonly side = "dealer";

  private readonly subjects = pagedList<Subject>(this, {
    ...this.listSettings("暂无拜访主题"),
    load: () => listDealerSubjects({ distributorId: this.query.customerid ?? "" }),
    row: (subject) => this.row(subject, () => this.planVisit(subject)),
  });

  private async planVisit(subject: Subject): Promise<void> {
    const id = this.query.record?.id;
    // The visit may have been signed in since it was handed over, so it is read again.
    const base: Plan = id ? (await getVisit("dealer", id)).record : this.newPlan();
    const visitDate = base.visitDate ?? this.plannedAt();
    const plan = {
      ...base,
      visitDate,
      ...subjectOf(base, subject),
      marketAreaId: subject.marketAreaId ?? base["marketAreaId"] ?? null,
      organizationId: subject.organizationId ?? this.query.organizationId ?? null,
    };
    const same = await findSamePlan(plan, "dealer");
    if (same) return this.openVisit(same, visitDate);
    if (id) await updateVisit("dealer", plan);
    const saved = id ? plan : await savePlan(plan, "dealer").catch(saying("拜访记录已存在！", "business"));
    await this.showSaved(saved.id, visitDate);
  }

  private newPlan(): Plan {
    const { customerid, customerCode, customerName } = this.query;
    return { distributorId: customerid, distributorCode: customerCode, distributorName: customerName };
  }

  view(): TemplateResult {
    const { customerName, address, record } = this.query;
    const dealer = html`<div class="plan-terminal"><h2>${customerName}</h2><p>${address}</p></div>`;
    return html`
      ${navbar({ title: record ? "编辑客户拜访" : "新增客户拜访" })}
      ${content(
        [
          section("", [dealer, this.dayRow(record?.visitDate)]),
          section("拜访主题", this.subjects.view(), "点选即可安排"),
        ],
        "plan-form",
      )}`;
  }
}
