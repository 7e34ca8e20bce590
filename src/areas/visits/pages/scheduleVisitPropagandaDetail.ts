/** The publicity materials card, to read. */
import type { TemplateResult } from "lit-html";
import { type CardVisit, readerView } from "#areas/visits/fixed/photoCard";
import { PUBLICITY, type PublicityMaterial, publicityView } from "#areas/visits/fixed/publicity";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { emptytip } from "#screen/views";

export default class ScheduleVisitPropagandaDetailPage extends Page<
  CardVisit & { publicityMaterial?: PublicityMaterial }
> {
  view(): TemplateResult {
    const { publicityMaterial, isMySchedule = false } = this.query;
    const edit = () =>
      openPage("pages/scheduleVisitAddPropaganda", { ...this.query, fromPageUrl: this.page.url });
    return readerView(
      PUBLICITY,
      publicityMaterial ? publicityView(publicityMaterial) : emptytip(),
      isMySchedule && edit,
    );
  }
}
