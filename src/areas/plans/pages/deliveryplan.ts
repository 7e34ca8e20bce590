/** The demand plans of the user's level. A salesman starts a new one here. */

import { html, type TemplateResult } from "lit-html";
import { planListFilter } from "#areas/plans/filters";
import { ProductionBaseList, userLevel } from "#areas/plans/level";
import { splitWeek } from "#areas/plans/period";
import { type DemandPlan, listPlans } from "#areas/plans/plan";
import { stateTag, weekOf } from "#areas/plans/planViews";
import type { FilterValues } from "#blocks/filter/field";
import { listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { type Listing, unpaged } from "#blocks/list/source";
import { dotted } from "#core/texts";
import { toast } from "#screen/dialogs";
import { askMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class DeliveryPlanPage extends Page {
  private readonly level = userLevel();
  private readonly filter = listFilter(this, planListFilter(), (): unknown => this.list.reloadFromTop());

  private readonly list = pagedList(this, {
    load: () => this.plans(),
    end: "empty",
    row: (plan) => ({
      title: weekOf(plan),
      after: stateTag(plan),
      lines: [plan.producebaseName, dotted(plan.code, plan.creator)],
      onClick: () => openPage("pages/deliveryPlanMessage", { id: plan.id ?? "" }),
    }),
    onFailure: () => toast("要货计划显示列表失败", "error"),
  });

  private plans(): Listing<DemandPlan> {
    if (!this.level) return unpaged(async () => []);
    const { baseCode = "", week } = this.filter.getFilterData();
    const [periodId, weekId] = splitWeek(week);
    return listPlans(this.level, {
      search_EQ_producebase: baseCode,
      "search_EQ_planPeriod.id": periodId,
      search_EQ_planWeek: weekId,
    });
  }

  override afterFromPageBack(): void {
    void this.list.reload();
  }

  /** `planFilter` hands over its choices. */
  override refresh(values?: FilterValues): void {
    if (values) this.filter.set(values);
    void (values ? this.list.reloadFromTop() : this.list.reload());
  }

  view(): TemplateResult {
    // The plans of branches and regions are sums that the server makes.
    const add = {
      icon: "icon-newly",
      label: "新增要货计划",
      hidden: Boolean(this.level?.drill),
      onClick: () => this.add(),
    };
    const search = { text: "搜索要货计划", onClick: () => toast("敬请期待", "tips") };
    return html`
      ${navbar({ title: "要货计划", right: [add] })}
      ${listBar({ search, filter: this.filter })}
      ${content(this.list.view())}`;
  }

  private async add(): Promise<void> {
    const jidi = await askMenu(
      ProductionBaseList.map(({ id, name }) => [id, name] as const),
      "请选择生产基地",
    );
    if (jidi) await openPage("pages/selectproduct", { jidi });
  }
}
