/** The distribution card, to read. */
import type { TemplateResult } from "lit-html";
import { DISTRIBUTION, type Distribution, distributionView } from "#areas/visits/fixed/distribution";
import { type CardVisit, readerView } from "#areas/visits/fixed/photoCard";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { emptytip, section } from "#screen/views";

export default class ScheduleVisitShopDetailPage extends Page<CardVisit & { distribution?: Distribution }> {
  view(): TemplateResult {
    const { distribution, isMySchedule = true } = this.query;
    const edit = () => openPage("pages/scheduleVisitAddShop", { ...this.query, fromPageUrl: this.page.url });
    const inner = distribution
      ? section("", distributionView(distribution), undefined, "fixed-card")
      : emptytip();
    return readerView(DISTRIBUTION, inner, isMySchedule && edit);
  }
}
