/** A salesman enters the quantities of a new or a stored demand plan. */
import { html, type TemplateResult } from "lit-html";
import { type Draft, draftLine, draftOf, isWeekOnly, toSave } from "#areas/plans/draft";
import { SALESMAN } from "#areas/plans/level";
import { backToPlanList } from "#areas/plans/navigation";
import { type DemandPlan, type DemandPlanLine, getPlan, isSameMaterial, savePlan } from "#areas/plans/plan";
import { planHead, specOf } from "#areas/plans/planViews";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { removeRowButton } from "#blocks/pickerForm/rowButtons";
import { Saving } from "#core/saving";
import { toast } from "#screen/dialogs";
import { isNoNumber, numberField } from "#screen/numberField";
import { type BackRule, Page } from "#screen/page";
import { goBack, reloadPage } from "#screen/stack";
import { bottomBar, content, emptytip, navbar } from "#screen/views";

const DETAIL = "pages/deliveryPlanMessage";

const QUANTITIES = { plannumWeek: "周计划", plannumMonth: "月计划", plannumSeason: "季计划" } as const;
type Quantity = keyof typeof QUANTITIES;

function unreadable(line: DemandPlanLine): string | undefined {
  const field = (Object.keys(QUANTITIES) as Quantity[]).find((key) => isNoNumber(line[key]));
  return field && `${line.cmaterialFullName ?? ""}${QUANTITIES[field]}不是数值`;
}

export default class DeliveryPlanAddPage extends Page<{ deliveryPlan?: DemandPlan }> {
  static override pageName = "deliveryplanAdd";

  private removed: DemandPlanLine[] = [];
  private readonly isNew = !this.query.deliveryPlan?.id;
  private readonly saving = new Saving<DemandPlan>({
    read: (id) => getPlan(SALESMAN, id),
    rowKey: ({ cmaterialId }: DemandPlanLine) => cmaterialId,
  });

  private readonly form: PickerForm<Draft> = new PickerForm<Draft>(this, {
    record: draftOf(this.query.deliveryPlan ?? {}),
    sections: (row, plan) =>
      plan.planmaintainSalesmanB.map((line) => ({
        title: line.cmaterialFullName ?? "",
        after: removeRowButton(`删除${line.cmaterialFullName ?? ""}`, () => this.remove(line)),
        keyPrefix: line.cmaterialIdrandom ?? "",
        rows: [
          row.custom("", this.quantities(line), { error: unreadable(line) }),
          row.switch({ get: () => line.isOEM, set: (isOEM) => Object.assign(line, { isOEM }) }, "委外"),
        ],
      })),
  });

  view(): TemplateResult {
    const plan = this.form.record;
    const bar = navbar({ title: plan.id ? "编辑要货计划" : "新增要货计划" });
    if (!this.query.deliveryPlan) return html`${bar}${content(emptytip())}`;
    return html`
      ${bar}
      ${content(
        [
          planHead(plan, isWeekOnly(plan) ? "月、季计划在每月第1周填写" : ""),
          plan.planmaintainSalesmanB.length > 0 ? this.form.view() : emptytip({ text: "请添加商品" }),
        ],
        "plan-form",
      )}
      ${bottomBar([
        { text: "添加商品", kind: "plain", onClick: () => this.addGoods() },
        { text: "保存", onClick: () => this.save() },
      ])}`;
  }

  private quantities(line: DemandPlanLine): TemplateResult {
    const isLocked = isWeekOnly(this.form.record);
    const field = (key: Quantity, disabled = false) => html`
      <label>${QUANTITIES[key]}<input class="num" inputmode="decimal" placeholder="0" ?disabled=${disabled}
        ${numberField({ value: line[key], onInput: (text) => Object.assign(line, { [key]: text }), hidesZero: true })} /></label>`;
    return html`
      <p class="plan-spec">${specOf(line)}</p>
      <div class="plan-inputs">
        ${field("plannumWeek")}${field("plannumMonth", isLocked)}${field("plannumSeason", isLocked)}
      </div>`;
  }

  private remove(line: DemandPlanLine): void {
    const plan = this.form.record;
    plan.planmaintainSalesmanB = plan.planmaintainSalesmanB.filter((one) => one !== line);
    this.removed.push(line);
    void toast("已删除该条目标", "tips");
    this.render();
  }

  private async addGoods(): Promise<void> {
    const plan = this.form.record;
    const added = await pick("pages/selectproduct", { jidi: plan.producebaseCode ?? "", oldPlanTable: plan });
    const lines = (added?.lines ?? []).map((line) => draftLine(this.withEarlierQuantities(line), plan));
    plan.planmaintainSalesmanB.unshift(...lines);
    this.render();
  }

  /** Goods that are removed and added again keep their quantities, as those for month and season may be locked. */
  private withEarlierQuantities(line: DemandPlanLine): DemandPlanLine {
    const removed = this.removed.findLast((one) => isSameMaterial(one, line));
    if (!removed) return line;
    const { plannumWeek, plannumMonth, plannumSeason, isOEM } = removed;
    return { ...line, plannumWeek, plannumMonth, plannumSeason, isOEM };
  }

  private save(): Promise<void> {
    return this.form.save(async (plan) => {
      const { id } = await this.saving.send(toSave(plan, this.removed), savePlan);
      if (!this.isNew) await goBack({ url: DETAIL, query: { id }, force: true });
      else await reloadPage(DETAIL, { id });
    });
  }

  override backRule(): BackRule {
    const { id } = this.form.record;
    return { action: id ? () => goBack({ url: DETAIL, query: { id }, force: true }) : backToPlanList };
  }
}
