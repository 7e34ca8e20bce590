/** The strip above a list: search link, filter button, sort order and record count. */
import { html, nothing, type TemplateResult } from "lit-html";
import { icon } from "#screen/icons";
import type { BarButton } from "#screen/views";

/** What the filter button needs of a `Filter`. */
export interface FilterControl {
  readonly isSet: boolean;
  show(): void;
}

/** The filter button, for a page that has it in the top bar: `navbar({ title, right: [filterButton(this.filter)] })`. */
export const filterButton = (filter: FilterControl): BarButton => ({
  icon: "filter",
  text: "筛选",
  label: filter.isSet ? "筛选（已设置）" : "筛选",
  className: `filter-link ${filter.isSet ? "filter-set" : ""}`,
  onClick: () => filter.show(),
});

function inListBar({ text, label, className, onClick }: BarButton): TemplateResult {
  return html`<button type="button" class=${className ?? ""} aria-label=${label ?? nothing} @click=${onClick}>${icon("filter")}${text}</button>`;
}

export interface ListBarOptions {
  /** Looks like a search field and leads to the search page. */
  search?: { text: string; onClick: () => void; id?: string };
  filter?: FilterControl;
  /** Reverses the order. */
  sort?: { text: string; isDescending: boolean; onClick: () => void; id?: string };
  /** Texts like "共 23 位客户". */
  count?: string;
}

export const listBar = ({ search, filter, sort, count }: ListBarOptions): TemplateResult => html`
  <div class="list-bar ${search ? "" : "list-bar-slim"}">
    ${
      search
        ? html`<button type="button" class="search-link" id=${search.id ?? nothing} @click=${search.onClick}>
            ${icon("search")}<span>${search.text}</span>
          </button>`
        : nothing
    }
    ${filter ? inListBar(filterButton(filter)) : nothing}
    ${
      sort
        ? html`<button type="button" class="filter-link" id=${sort.id ?? nothing} @click=${sort.onClick}>
            ${sort.text}${icon(sort.isDescending ? "arrow_down" : "arrow_up")}
          </button>`
        : nothing
    }
    ${count ? html`<p class="list-count num" role="status">${count}</p>` : nothing}
  </div>`;
