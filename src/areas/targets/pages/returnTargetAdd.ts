/** The payback targets of one customer or blank market: all months of each product line, with their sum. */
import { html, type TemplateResult } from "lit-html";
import { guard } from "lit-html/directives/guard.js";
import { paybackAccess } from "#areas/targets/entry/access";
import { type Cell, EntryPage } from "#areas/targets/entry/entryPage";
import {
  getPaybackLines,
  type ProductLineTargets,
  type ReturnmoyStandardContent,
  savePaybackLines,
} from "#areas/targets/entry/paybackLines";
import { PAYBACK_UNIT, total } from "#areas/targets/figures";
import { paybackRelease } from "#areas/targets/release";
import { withUnit } from "#areas/targets/report/views";
import { content, emptytip, navbar, type Part, section } from "#screen/views";

interface Query {
  type?: "editType" | "detailType";
  targetType?: string;
}

const valuesOf = ({ lines }: ProductLineTargets) => lines.map((line) => line.returnmoyRangeValue);

export default class ReturnTargetAddController extends EntryPage<
  Query,
  ProductLineTargets[],
  ReturnmoyStandardContent
> {
  protected readonly holder = this.holderOf(this.query.targetType);
  protected readonly releaseServices = paybackRelease;
  protected readonly accessRule = paybackAccess;
  protected readonly fields = ["returnmoyRangeValue"];
  protected override wantsEdit = this.query.type === "editType";
  protected readonly load = getPaybackLines;
  protected readonly send = savePaybackLines;

  protected cellsOf(products: ProductLineTargets[]): Cell<ReturnmoyStandardContent>[] {
    return products.flatMap(({ name, lines }) =>
      lines.map((line) => ({
        line,
        key: `${line.month} ${name}`,
        names: [`${name}${line.month ?? ""}月`],
      })),
    );
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "回款目标" })}
      ${this.head()}
      ${content(
        this.targets.view((products) => this.productsView(products)),
        "target-entry",
      )}
      ${this.bar()}`;
  }

  /** A keystroke renders only its own product line again. */
  private productsView(products: ProductLineTargets[]): Part {
    if (products.length === 0) return emptytip();
    const isEditable = this.access.mode === "edit";
    return html`${products.map((product) => guard([product, isEditable, ...valuesOf(product)], () => this.productView(product, isEditable)))}`;
  }

  private productView(product: ProductLineTargets, isEditable: boolean): TemplateResult {
    const cell = (line: ReturnmoyStandardContent, index: number) => {
      // Only their order is certain.
      const month = line.month ? `${line.month}月` : `第${index + 1}个月`;
      const set = (text: string) => {
        line.returnmoyRangeValue = text;
      };
      return html`<label><span>${month}</span>${this.valueField(isEditable, product.name + month, line.returnmoyRangeValue, set)}</label>`;
    };
    return section(
      product.name,
      html`<div class="target-months">${product.lines.map(cell)}</div>`,
      withUnit(total(valuesOf(product)), PAYBACK_UNIT),
    );
  }
}
