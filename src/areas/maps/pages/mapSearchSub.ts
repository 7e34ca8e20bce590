/** The customer map's search box, by itself. */
import { html, type TemplateResult } from "lit-html";
import { customerSearch, tellMap } from "#areas/maps/subViews";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class MapSearchSubPage extends Page {
  private readonly search = customerSearch(this, (keyword) => tellMap((map) => map.searchMap(keyword)));

  view(): TemplateResult {
    return html`${navbar({ title: "搜索客户" })}${this.search.view()}${content(emptytip({ text: "按名称查找地图上的客户" }))}`;
  }
}
