/** One kind of an activity's arrangements, to read. */
import { html, nothing, type TemplateResult } from "lit-html";
import { ACCOMMODATION, CATERING, CONFERENCE, listArrangements } from "#areas/activities/arrangement";
import { arrangementCards } from "#areas/activities/arrangementView";
import { loadedRecord } from "#blocks/loadedRecord";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

const KINDS = new Map([
  ["Caterings", CATERING],
  ["AccommodationsContent", ACCOMMODATION],
  ["ConferencesContent", CONFERENCE],
]);

export default class ActivityApplyRepastController extends Page<{ id?: string; listType?: string }> {
  private readonly kind = KINDS.get(this.query.listType ?? "");
  private readonly list = loadedRecord(this, {
    load: async () => this.kind && listArrangements(this.kind, this.query.id),
  });

  view(): TemplateResult {
    const { kind } = this;
    return html`
      ${navbar({ title: kind?.name ?? "活动安排" })}
      ${content(this.list.view((rows) => (kind ? arrangementCards(kind, rows) : nothing)))}`;
  }
}
