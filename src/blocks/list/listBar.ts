/** The strip above a list: the way to its search, the filter, the order, and how many records there are. */
import { html, nothing, type TemplateResult } from "lit-html";
import { icon } from "#screen/icons";

export interface ListBarOptions {
  /** Looks like a search field and leads to the search page. */
  search?: { text: string; onClick: () => void; id?: string };
  filter?: { isSet: boolean; onClick: () => void; id?: string };
  /** Turns the order round. */
  sort?: { text: string; isDescending: boolean; onClick: () => void; id?: string };
  /** Texts like "共 23 位客户". */
  count?: string;
}

export const listBar = ({ search, filter, sort, count }: ListBarOptions): TemplateResult => html`
  <div class="list-bar">
    ${
      search
        ? html`<button type="button" class="search-link" id=${search.id ?? nothing} @click=${search.onClick}>
            ${icon("search")}${search.text}
          </button>`
        : nothing
    }
    ${
      filter
        ? html`<button type="button" class="filter-link ${filter.isSet ? "filter-set" : ""}" id=${filter.id ?? nothing} @click=${filter.onClick}>
            ${icon("filter")}筛选
          </button>`
        : nothing
    }
    ${
      sort
        ? html`<button type="button" class="filter-link" id=${sort.id ?? nothing} @click=${sort.onClick}>
            ${sort.text}${icon(sort.isDescending ? "arrow_down" : "arrow_up")}
          </button>`
        : nothing
    }
    ${count ? html`<p class="list-count num" role="status">${count}</p>` : nothing}
  </div>`;
