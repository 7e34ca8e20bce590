/** What the analysis pages are put together from. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type Figure, type Indicator, readable } from "#areas/analysis/replies";
import { rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";
import { isNumeric } from "#core/numbers";
import { icon } from "#screen/icons";
import { emptytip, type Part, section } from "#screen/views";

export const orEmpty = <Row>(list: readonly Row[], show: (row: Row, index: number) => Part): Part =>
  list.length > 0 ? list.map(show) : emptytip();

export interface FigureCell extends Indicator {
  onClick?: () => void;
  className?: string;
}

function cell({ name, value, onClick, className = "" }: FigureCell): TemplateResult {
  const inner = html`<b class=${className}>${readable(value)}</b><span class="analysis-figure-name">${name}${onClick ? icon("forward") : nothing}</span>`;
  return onClick
    ? html`<button type="button" class="analysis-figure" @click=${onClick}>${inner}</button>`
    : html`<div class="analysis-figure">${inner}</div>`;
}

/** Three to a line, or two where that fills the lines or the figures are long. */
export function gridClass(cells: readonly Indicator[]): string {
  const isLong = cells.some(({ value }) => readable(value).length > 7);
  return `analysis-figures ${isLong || [2, 4].includes(cells.length) ? "analysis-pairs" : ""}`;
}

export function figures(cells: Maybe<readonly FigureCell[]>): Part {
  const list = rowsOf(cells);
  return list.length > 0 ? html`<div class=${gridClass(list)}>${list.map(cell)}</div>` : emptytip();
}

/** A button in the head of a card. */
export const cardLink = (text: string, onClick: () => void, hasMark = true): TemplateResult =>
  html`<button type="button" class="analysis-link" @click=${onClick}>${text}${hasMark ? icon("forward") : nothing}</button>`;

export const card = (title: Part, inner: Part, links?: Part): TemplateResult =>
  section(title, inner, links || undefined, "analysis-card");

export const subheading = (text: Part, after?: Part): Part =>
  text || after ? html`<h3 class="analysis-subheading">${text}<small>${after}</small></h3>` : nothing;

/** How far a target has been reached, in percent. */
export const progress = (percent: Maybe<Figure>, tone = "blue"): TemplateResult =>
  html`<span class="analysis-progress analysis-${tone}">
    <i style="width: ${isNumeric(percent) ? Math.max(0, Math.min(100, Number(percent))) : 0}%"></i></span>`;

/** The periods of sales and payback. One reply holds all three. */
export const TARGET_PERIODS = { month: "本月", current: "累计", year: "本年" };
