/** One demand plan at the user's level: submit, withdraw or edit it, and drill into a line. */
import { html, type TemplateResult } from "lit-html";
import { lineFilter } from "#areas/plans/filters";
import { lineFilterPath, type PlanLevel, SALESMAN, userLevel } from "#areas/plans/level";
import { backToPlanList } from "#areas/plans/navigation";
import {
  changePlanState,
  type DemandPlan,
  type DemandPlanLine,
  filterLines,
  getPlan,
  isSameMaterial,
  isSubmitted,
  wantsSame,
} from "#areas/plans/plan";
import { lineRow, narrowedNote, planHead, stateTag } from "#areas/plans/planViews";
import { changeState } from "#blocks/approval/changeState";
import { listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { loadedRecord } from "#blocks/loadedRecord";
import { pick } from "#blocks/optionPicker/pick";
import { reportFailure, ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, emptytip, listRow, navbar, type Part, rows, section } from "#screen/views";

const LOAD_FAILED = "要货计划详情显示列表失败";

export default class DeliveryPlanMessagePage extends Page<{ id?: string }> {
  private readonly level = userLevel();
  /** What the filter or the search found, shown in place of the plan's lines. */
  private found?: readonly DemandPlanLine[];

  private readonly filter = listFilter(this, lineFilter, () => this.applyFilter());

  private readonly plan = loadedRecord(this, {
    load: async () => {
      if (!this.level) throw new ServiceError("business", { message: LOAD_FAILED });
      return getPlan(this.level, this.query.id);
    },
    onFailure: () => toast(LOAD_FAILED, "error"),
  });

  override afterFromPageBack(): void {
    void this.plan.load();
  }

  view(): TemplateResult {
    const { level } = this;
    const plan = this.plan.value;
    const search = { text: "搜索商品", onClick: () => level && this.search(level) };
    return html`
      ${navbar({ title: "要货计划详情" })}
      ${plan && listBar({ search, filter: this.filter })}
      ${plan && this.found && narrowedNote(`只显示符合条件的 ${this.found.length} 个商品`, () => this.showAll())}
      ${content(this.plan.view((loaded) => level && this.planView(loaded, level)))}
      ${plan && level && this.bar(plan, level)}`;
  }

  private planView(plan: DemandPlan, level: PlanLevel): Part {
    const all = plan[level.lines] ?? [];
    // The plan may have been reloaded since the search, with other quantities.
    const latest = (line: DemandPlanLine) => all.find((one) => isSameMaterial(one, line)) ?? line;
    const lines = this.found?.map(latest) ?? all;
    const row = (line: DemandPlanLine) =>
      listRow({ ...lineRow(line), arrow: Boolean(level.drill), onClick: () => this.drill(line, level) });
    return [
      planHead(plan, stateTag(plan)),
      lines.length > 0 ? section("", rows(lines.map(row))) : emptytip(),
    ];
  }

  private bar(plan: DemandPlan, level: PlanLevel): Part {
    const isFree = (latest: DemandPlan) => !isSubmitted(latest);
    if (!isFree(plan)) {
      const withdraw = () => this.write(() => this.change("unsubmit", plan, level));
      return bottomBar([{ text: "收回", kind: "plain", onClick: withdraw }]);
    }
    const openForm = (deliveryPlan: DemandPlan) => openPage("pages/deliveryplanadd", { deliveryPlan });
    const edit = () => this.plan.withLatest(openForm, isFree);
    const submit = (latest: DemandPlan) => this.change("submit", latest, level);
    // A manager's plan sums those below it, which may have changed since, and the whole plan is sent.
    const submitSum = () => this.plan.withLatest(submit, (latest) => wantsSame(level, plan, latest));
    return bottomBar([
      { text: "编辑", kind: "plain", hidden: level !== SALESMAN, onClick: edit },
      { text: "提交", onClick: () => (level === SALESMAN ? this.write(() => submit(plan)) : submitSum()) },
    ]);
  }

  private async change(step: "submit" | "unsubmit", plan: DemandPlan, level: PlanLevel): Promise<void> {
    const reload = () => this.plan.load();
    await changeState(
      () => changePlanState(level, step, plan),
      reload,
      () => this.plan.value && isSubmitted(this.plan.value),
    );
    await reload();
  }

  private applyFilter(): Promise<unknown> {
    return this.write(async () => {
      const { level, filter } = this;
      const plan = this.plan.value;
      if (!level || !plan) return;
      try {
        const lines = await filterLines(level, {
          ...filter.getFilterData(),
          pkOrg: plan.pkOrgCode,
          headId: plan.id,
        });
        this.show(filter.isSet ? lines : undefined);
      } catch (failure) {
        reportFailure(failure, `${LOAD_FAILED}:`);
      }
    });
  }

  private async search(level: PlanLevel): Promise<void> {
    const query = {
      listType: "PlanMessageSearch",
      Messageid: this.query.id,
      SearchUrl: lineFilterPath(level),
    };
    const answer = await pick("pages/deliveryPlanSearch", query);
    if (answer) this.show(answer.planMessageSearch);
  }

  private show(found?: readonly DemandPlanLine[]): void {
    this.found = found;
    this.render();
  }

  private showAll(): void {
    this.filter.set({});
    this.show();
  }

  private drill(chlid: DemandPlanLine, { drill: url }: PlanLevel): unknown {
    return url ? openPage("pages/deliveryPlanMessDetail", { url, chlid }) : toast("已经查询到最根源", "tips");
  }

  override backRule(): BackRule {
    return { action: backToPlanList };
  }
}
