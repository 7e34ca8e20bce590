/** Chooses goods from a base's template: for a new plan, which it opens, or more of them for the form that asks. */
import { html, type TemplateResult } from "lit-html";
import { lineFilter } from "#areas/plans/filters";
import { baseName } from "#areas/plans/level";
import type { DemandPlan, DemandPlanLine } from "#areas/plans/plan";
import { templateRow } from "#areas/plans/planViews";
import {
  createPlan,
  filterTemplate,
  getTemplate,
  type PlanTemplate,
  type PlanTemplateLine,
} from "#areas/plans/template";
import { listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { tickAll, tickCount } from "#blocks/list/row";
import { rowsOf, unpaged } from "#blocks/list/source";
import { PickerPage, pick } from "#blocks/optionPicker/pick";
import { isOn } from "#core/nullable";
import { reloadPage } from "#screen/stack";
import { bottomBar, content, navbar, type Part } from "#screen/views";

interface Query {
  /** The base's id. */
  jidi?: string;
  /** The plan being entered, whose goods aren't offered again. */
  oldPlanTable?: DemandPlan;
}

/** The whole template, what the filter finds, or these very lines. */
type Source = "template" | "filter" | PlanTemplateLine[];

export default class SelectProductPage extends PickerPage<Query, { lines: DemandPlanLine[] }> {
  static override pageName = "SelectProduct";

  private template?: PlanTemplate;
  private source: Source = "template";
  private readonly planned = new Set(
    rowsOf(this.query.oldPlanTable?.planmaintainSalesmanB).map(({ cmaterialId }) => String(cmaterialId)),
  );

  private readonly filter = listFilter(this, lineFilter, () => this.show("filter"));

  private readonly list: PagedList<PlanTemplateLine> = pagedList(this, {
    load: () =>
      unpaged(async () => (await this.lines()).filter((line) => !this.planned.has(String(line.cmaterialId)))),
    row: templateRow,
    selecting: true,
    keepsSelection: true,
    onLoad: (lines) => this.preselect(lines),
    pull: () => {
      this.source = "template";
      this.filter.set({});
    },
  });

  /** Keeps the ticks when a push opens another page or the session ends. */
  override get isInUse(): boolean {
    return super.isInUse || this.list.selection.count > 0;
  }

  private async lines(): Promise<PlanTemplateLine[]> {
    const { source, query } = this;
    if (Array.isArray(source)) return source;
    if (source === "template" || !this.template) this.template = await getTemplate(query.jidi);
    if (source === "template") return rowsOf(this.template.deliveryplanTemplateB);
    return filterTemplate({
      page: 0,
      pkOrg: query.jidi,
      headId: this.template.id,
      ...this.filter.getFilterData(),
    });
  }

  private show(source: Source): Promise<void> {
    this.source = source;
    return this.list.reloadFromTop();
  }

  /** The goods of the user's last plan start ticked, except when adding to a plan. */
  private preselect(lines: readonly PlanTemplateLine[]): void {
    const { selection } = this.list;
    if (this.source === "template" && this.query.oldPlanTable) selection.clear();
    else if (!Array.isArray(this.source))
      selection.set(
        lines.filter(({ isFollow }) => isOn(isFollow)),
        true,
      );
  }

  /** Loading the list again would lose the ticks. */
  override refresh(): void {}

  view(): TemplateResult {
    const search = { text: "搜索商品", onClick: () => this.search() };
    const base = baseName(this.query.jidi);
    return html`
      ${navbar({ title: base ? `选择商品（${base}）` : "选择商品" })}
      ${listBar({ search, filter: this.filter })}
      ${content(this.list.view())}
      ${this.template && this.bar(this.template)}`;
  }

  /** Ticks on rows that the filter hides are neither counted nor sent, and "全选" drops them. */
  private bar(template: PlanTemplate): Part {
    const { selection, rows, chosen } = this.list;
    const listed = {
      hasAll: () => selection.hasAll(rows),
      set(lines: readonly PlanTemplateLine[], ticked: boolean) {
        selection.clear();
        selection.set(lines, ticked);
      },
    };
    return bottomBar(
      [{ text: "确定", onClick: () => this.confirm(template) }],
      html`${tickAll(listed, rows)}${tickCount({ count: chosen.length })}`,
    );
  }

  private async search(): Promise<void> {
    if (!this.template) return;
    const query = { listType: "SelectProduct", Messageid: this.template.id ?? "" };
    const ticked = (await pick("pages/deliveryPlanSearch", query))?.templateLines ?? [];
    const { selection, rows } = this.list;
    selection.set(ticked, true);
    const hidden = ticked.filter((line) => !rows.some(({ id }) => id === line.id));
    if (hidden.length > 0) await this.show([...hidden, ...rows]);
  }

  /** Not a write, as nothing is stored yet. */
  private async confirm(template: PlanTemplate): Promise<void> {
    const deliveryPlan = await createPlan(template, this.list.chosen);
    if (this.isPicking) this.handBack({ lines: rowsOf(deliveryPlan.planmaintainSalesmanB) });
    else await reloadPage("pages/deliveryplanadd", { deliveryPlan });
  }
}
