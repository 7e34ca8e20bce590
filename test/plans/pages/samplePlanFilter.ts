/** Opens the panel that filters the accuracy page below. */
import { html } from "lit-html";
import { planFilter } from "#areas/plans/planFilter";
import { filterButton } from "#blocks/list/listBar";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export default class SamplePlanFilterPage extends Page {
  private readonly filter = planFilter(this, "PlancommonClientType");

  view() {
    return html`${navbar({ title: "商品", right: [filterButton(this.filter)] })}${content("")}`;
  }
}
