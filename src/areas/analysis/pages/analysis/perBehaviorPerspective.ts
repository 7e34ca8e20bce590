/** Visits per person. The service takes the bare range and chooses the period itself. */
import { html, type TemplateResult } from "lit-html";
import type { ManageRange } from "#areas/analysis/manageRange";
import { type ChildSummary, rangeCards } from "#areas/analysis/rangeCards";
import { DatedPage } from "#blocks/datedPage";
import { post } from "#core/service";
import { navbar } from "#screen/views";

export default class PerBehaviorPerspective extends DatedPage<{ manageRange?: ManageRange }> {
  private readonly cards = rangeCards(this, {
    load: (manageRange) => post<ChildSummary[]>("HTTP_ANALYSIS_AVERAGEVISIT_SUBSUMMARY", manageRange),
  });

  view(): TemplateResult {
    return html`${navbar({ title: "人均行为分析" })}${this.cards.view()}`;
  }
}
