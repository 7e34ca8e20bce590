/** The tables and lists of the target reports. */
import { html, nothing, type TemplateResult } from "lit-html";
import { cellText, type Figure, inUnit, numberOf, textColor } from "#areas/targets/figures";
import type { GroupSum, RowSum, Sum } from "#areas/targets/report/sums";
import { icon } from "#screen/icons";
import { emptytip, listRow, type Part, type RowOptions, rows, tag } from "#screen/views";

export function withUnit(value: Figure, unit: string, className = ""): TemplateResult {
  const hasUnit = unit && numberOf(value) !== undefined;
  return html`<span class="target-figure num ${className}"><b>${cellText(value)}</b>${hasUnit ? html` <small>${unit}</small>` : nothing}</span>`;
}

/** With `compares`, the issued value stands beside the reported one, which is coloured against it. */
const cells = ({ value, issued }: Sum, compares: boolean): TemplateResult => html`
  ${compares ? html`<span class="target-cell num">${cellText(issued)}</span>` : nothing}
  <span class="target-cell num ${compares ? textColor(value, issued) : ""}">${cellText(value)}</span>`;

const sumLine = (sum: Sum, compares: boolean): TemplateResult =>
  html`<div class="target-line"><span class="target-name">${sum.name}</span>${cells(sum, compares)}</div>`;

const group = (sum: GroupSum, compares: boolean, isOpen: boolean): TemplateResult => html`
  <details class="target-group" ?open=${isOpen}>
    <summary class="target-line">${icon("forward")}<span class="target-name">${sum.name}</span>${cells(sum, compares)}</summary>
    ${sum.brands.map((brand) => sumLine(brand, compares))}
  </details>`;

/** Product lines, or product groups that unfold into their brands. */
export function productTable(sums: readonly (Sum | GroupSum)[], unit: string, compares: boolean): Part {
  if (sums.length === 0) return emptytip();
  const columns = compares ? ["下达", "上报"] : ["目标"];
  return html`
    <div class="target-line target-columns">
      <span class="target-name">产品</span>${columns.map((name) => html`<span class="target-cell">${inUnit(name, unit)}</span>`)}
    </div>
    ${sums.map((sum, index) => ("brands" in sum ? group(sum, compares, index === 0) : sumLine(sum, compares)))}`;
}

export function sumRows<R extends RowSum>(
  sums: readonly R[],
  unit: string,
  actions: (sum: R) => Partial<RowOptions>,
): Part {
  if (sums.length === 0) return emptytip();
  const row = (sum: R) => {
    const tags = [
      sum.kind === "blankMarket" && tag("空白市场", "orange"),
      sum.isPublished && tag("已上报", "green"),
    ];
    const shown = tags.filter((one) => one !== false && one !== undefined);
    return listRow({
      title: sum.name,
      after: withUnit(sum.value, unit),
      footer: shown.length ? shown : undefined,
      ...actions(sum),
    });
  };
  return rows(sums.map(row));
}
