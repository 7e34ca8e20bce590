/** The customer map's filter, by itself. */
import { html, type TemplateResult } from "lit-html";
import { customerFilter } from "#areas/maps/customerFilter";
import { tellMap } from "#areas/maps/subViews";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class MapFilterPage extends Page {
  private readonly filter: Filter = listFilter(this, customerFilter, () =>
    tellMap((map) => map.applyFilter(this.filter.values)),
  );

  view(): TemplateResult {
    const action = { text: "筛选", onClick: () => this.filter.show() };
    return html`${navbar({ title: "筛选客户" })}${content(emptytip({ text: "按距离、类型和负责人筛选地图上的客户", action }))}`;
  }
}
