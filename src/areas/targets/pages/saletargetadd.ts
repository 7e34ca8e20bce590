/** The sales targets of one customer or blank market, month by month. One save sends all months. */
import { html, nothing, type TemplateResult } from "lit-html";
import { keyed } from "lit-html/directives/keyed.js";
import { salesAccess } from "#areas/targets/entry/access";
import { type Cell, EntryPage } from "#areas/targets/entry/entryPage";
import type { Holder } from "#areas/targets/entry/holder";
import {
  getSalesLines,
  type SaleStandardContent,
  type SalesMonths,
  saveBlankMarketLines,
  saveCustomerLines,
} from "#areas/targets/entry/salesLines";
import { listMonths } from "#areas/targets/period";
import { salesRelease } from "#areas/targets/release";
import { openTargetPanel } from "#areas/targets/targetPanel";
import { reportFailure } from "#core/service";
import { toast } from "#screen/dialogs";
import { content, emptytip, navbar, type Part, section, tabStrip } from "#screen/views";

const VALUES = { saleRangeValue: "考核目标", agreeValue: "协议目标" } as const;
type ValueField = keyof typeof VALUES;

export default class SaleTargetAddController extends EntryPage<
  { type?: string },
  SalesMonths,
  SaleStandardContent
> {
  protected readonly holder = this.holderOf(this.query.type);
  protected readonly releaseServices = salesRelease;
  protected readonly accessRule = salesAccess;

  protected readonly fields: ValueField[] =
    this.holder?.kind === "blankMarket" ? ["saleRangeValue"] : ["saleRangeValue", "agreeValue"];
  private months: string[] = [];
  private month = String(new Date().getMonth() + 1);

  protected async load(holder: Holder): Promise<SalesMonths> {
    const [months, targets] = await Promise.all([
      this.months.length ? this.months : listMonths(holder.saleTargetRangeId).catch(reportFailure),
      getSalesLines(holder),
    ]);
    // Without the sales year's order the lines still tell their months.
    this.months = months?.length ? months : [...targets.keys()];
    const hasLines = (month: string) => Boolean(targets.get(month)?.size);
    this.month = [this.month, ...this.months].find(hasLines) ?? this.month;
    requestAnimationFrame(() => this.centerMonth());
    return targets;
  }

  private centerMonth(): void {
    const tab = this.root.querySelector<HTMLElement>(".ui-tab-link.active");
    const strip = tab?.parentElement;
    if (tab && strip) strip.scrollLeft = tab.offsetLeft - (strip.clientWidth - tab.offsetWidth) / 2;
  }

  protected cellsOf(targets: SalesMonths): Cell<SaleStandardContent>[] {
    return [...targets].flatMap(([month, groups]) =>
      [...groups].flatMap(([groupId, lines]) =>
        lines.map((line) => ({
          line,
          key: `${month} ${groupId} ${line.productBrandId}`,
          names: this.fields.map((field) => `${month}月${line.productBrandName ?? ""}${VALUES[field]}`),
        })),
      ),
    );
  }

  protected async send(holder: Holder, lines: SaleStandardContent[]): Promise<void> {
    if (holder.kind === "blankMarket") {
      await saveBlankMarketLines(holder, lines);
      return void toast("已保存", "success");
    }
    const codes = await saveCustomerLines(lines);
    if (codes.includes("0")) await toast("该用户指标已被制定过了", "tips");
    if (codes.includes("1")) void toast("保存成功", "success");
  }

  view(): TemplateResult {
    const title = this.access.mode === "locked" ? "销量目标" : "编辑销量目标";
    const tabs = this.months.map((key) => ({ key, text: `${key}月` }));
    return html`
      ${navbar({ title, right: [{ icon: "icon-newly", label: "新增目标", onClick: openTargetPanel }] })}
      ${this.head()}
      ${tabs.length ? tabStrip(tabs, this.month, (month) => this.showMonth(month)) : nothing}
      ${content(
        this.targets.view(
          (targets) =>
            html`${keyed(this.month, this.monthView([...(targets.get(this.month)?.values() ?? [])]))}`,
        ),
        "target-entry",
      )}
      ${this.bar()}`;
  }

  private showMonth(month: string): void {
    this.month = month;
    this.showTip();
    this.render();
  }

  private monthView(groups: SaleStandardContent[][]): Part {
    if (groups.length === 0) return emptytip();
    const isEditable = this.access.mode === "edit";
    return groups.map((lines) =>
      section(
        lines[0]?.productGroupName,
        html`
          <div class="target-line target-columns">
            <span class="target-name">品牌</span>${this.fields.map((field) => html`<span class="target-cell">${VALUES[field]}</span>`)}
          </div>
          ${lines.map((line) => this.lineView(line, lines, isEditable))}`,
      ),
    );
  }

  /** A brand that is listed twice in its group has one value. */
  private lineView(
    line: SaleStandardContent,
    group: SaleStandardContent[],
    isEditable: boolean,
  ): TemplateResult {
    const { productBrandId: brandId, productBrandName: name } = line;
    const twins = brandId ? group.filter(({ productBrandId }) => productBrandId === brandId) : [line];
    const input = (field: ValueField) =>
      this.valueField(isEditable, `${name ?? ""}${VALUES[field]}`, line[field], (text) => {
        for (const twin of twins) twin[field] = text;
      });
    return html`<div class="target-line"><span class="target-name">${name}</span>${this.fields.map(input)}</div>`;
  }
}
