/** The indicators of a detail page: a tab each, and below them the chosen one's breakdowns. */
import { html, nothing } from "lit-html";
import { breakdownPie, THEME } from "#areas/analysis/charts";
import { type Figure, readable } from "#areas/analysis/replies";
import { card, gridClass } from "#areas/analysis/views";
import { chart } from "#blocks/chart/chart";
import { sliceColours, swatch } from "#blocks/chart/slices";
import { rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";
import { emptytip, type Part } from "#screen/views";

/**
 * Draws a list of indicators as tabs and the groups of the active one as cards. The data nests,
 * since the values of a group are indicators that may have groups of their own; `breakdown` calls
 * itself for these deeper levels. The choice is kept by the caller, who passes in the chosen name
 * and learns of a tap through `choose`.
 */
export interface IndicatorDetail {
  name?: Maybe<string>;
  value?: Maybe<Figure>;
  groups?: Maybe<Group[]>;
}

interface Group {
  name?: Maybe<string>;
  groupValues?: Maybe<IndicatorDetail[]>;
}

interface Choice {
  /** The first indicator stands in for a name that isn't in the list. */
  chosen: Maybe<string>;
  choose: (name: Maybe<string>) => void;
  legend: "scroll" | "plain";
}

export function indicatorDetails(list: IndicatorDetail[], { chosen, choose, legend }: Choice): Part {
  const active = list.find(({ name }) => name === chosen) ?? list[0];
  // Only an empty list gets here without an active indicator.
  if (!active) return emptytip();
  // The selected tab is found by object, not by name, so two indicators with the same name aren't
  // both marked.
  const tab = (indicator: IndicatorDetail) => html`
    <button type="button" role="tab" class="analysis-figure" aria-selected=${indicator === active}
      @click=${() => choose(indicator.name)}><b>${readable(indicator.value)}</b><span class="analysis-figure-name">${indicator.name}</span></button>`;
  const groupCard = ({ name, groupValues }: Group, index: number) => {
    const values = rowsOf(groupValues);
    // Only the first group can have a pie. `breakdownPie` gives none for an empty group or when
    // the first value is a percentage, such as "35%"; the list then stands alone.
    const pie = index === 0 && breakdownPie(values, legend);
    return card(name, [
      pie ? chart(pie, { theme: THEME, height: 230 }) : nothing,
      values.length > 0 ? breakdown(values, "", pie ? sliceColours(values) : []) : emptytip(),
    ]);
  };
  return html`
    ${card("", html`<div class="${gridClass(list)} analysis-indicators" role="tablist">${list.map(tab)}</div>`)}
    ${rowsOf(active.groups).map(groupCard)}`;
}

/**
 * Nested calls pass no colours, because the pie shows only the top level. The recursion ends at
 * values without groups.
 */
const breakdown = (values: IndicatorDetail[], className = "", colours: string[] = []): Part => html`
  <ul class="analysis-breakdown ${className}">
    ${values.map(
      ({ name, value, groups }, index) => html`<li>
        <div class="analysis-line"><span>${swatch(colours[index])}${name}</span><b>${readable(value)}</b></div>
        ${rowsOf(groups).map((group) => breakdown(rowsOf(group.groupValues), "analysis-nested"))}
      </li>`,
    )}
  </ul>`;
