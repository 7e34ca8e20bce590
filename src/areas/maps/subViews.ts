/**
 * The customer map's controls. The map shows them as its own views; at their own addresses they stand alone, and
 * hand what the user does to the map beneath.
 */
import { html, type TemplateResult } from "lit-html";
import { mapCard } from "#areas/maps/card";
import type { FilterValues } from "#blocks/filter/field";
import { type ListSearch, listSearch } from "#blocks/search/listSearch";
import { type Host, Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export interface MapOperations {
  visit(): unknown;
  navigateWithMap(): unknown;
  goCustomerDetail(): unknown;
  resetMap(): unknown;
  searchMap(keyword: string): unknown;
  applyFilter(values: FilterValues): unknown;
}

export type MapOperation = (map: MapOperations) => unknown;

export async function tellMap(operation: MapOperation): Promise<void> {
  await goBack();
  refreshPage("pages/customerMap", operation);
}

export const customerSearch = (host: Host, searchMap: (keyword: string) => unknown): ListSearch => {
  const search: ListSearch = listSearch(host, { placeholder: "请输入客户名称", inputId: "tipinput" }, () =>
    searchMap(search.keyword),
  );
  return search;
};

export class ResultCardPage extends Page<{ name?: string; addr?: string; phone?: string }> {
  view(): TemplateResult {
    const { name, addr, phone } = this.query;
    return html`${navbar({ title: "客户" })}${content(
      mapCard({
        name,
        addr,
        phone,
        visit: () => tellMap((map) => map.visit()),
        navigate: () => tellMap((map) => map.navigateWithMap()),
        openDetail: () => tellMap((map) => map.goCustomerDetail()),
      }),
    )}`;
  }
}
