/** The older summary card, to read. */
import type { TemplateResult } from "lit-html";
import { readerView } from "#areas/visits/fixed/photoCard";
import { openSummaryEditor, SUMMARY, summaryView, type VisitSummaryForm } from "#areas/visits/fixed/summary";
import { samePage } from "#screen/address";
import { type BackRule, Page } from "#screen/page";
import { goBack, previousPage } from "#screen/stack";
import { section } from "#screen/views";

export default class ScheduleVisitSummaryDetailPage extends Page<VisitSummaryForm> {
  static override pageName = "ScheduleVisitSummaryDetail";

  override backRule(): BackRule {
    // A forced back would put the terminal visit in place of the activity visit.
    if (samePage(previousPage()?.url, "pages/activityVisitMessage")) return {};
    const { scheduleId, customerId } = this.query;
    const action = () =>
      goBack({ url: "pages/scheduleVisitMessage", force: true, query: { scheduleId, customerId } });
    return { button: { action } };
  }

  view(): TemplateResult {
    const edit = () => openSummaryEditor(this.query, this.page.url);
    const inner = section("", summaryView(this.query), undefined, "fixed-card");
    return readerView(SUMMARY, inner, this.query.isMySchedule === true && edit);
  }
}
