/** The older summary card: a text about the visit or, for a prospective customer, an intention and a content. */
import type { Nullable } from "#core/nullable";
import { type PageUrl, unchecked } from "#screen/links";
import { openPage } from "#screen/stack";
import { fact, type Part } from "#screen/views";

export type VisitSummaryForm = { scheduleId: string; isMySchedule?: boolean } & Nullable<{
  customerId: string;
  ispotential: number | string;
  /** For a prospect, the content. */
  visitSummary: string;
  intention: string;
  /** The content as it came with the card; it is sent back unchanged. */
  contents: string;
}>;

export const SUMMARY = "拜访小结";

export const isProspect = ({ ispotential }: VisitSummaryForm): boolean => Number(ispotential) === 1;

export const textOf = (form: VisitSummaryForm): string =>
  form.visitSummary || (isProspect(form) && form.contents) || "";

export const summaryView = (form: VisitSummaryForm): Part =>
  isProspect(form)
    ? [fact("合作意向", form.intention), fact("内容", textOf(form))]
    : fact("小结", textOf(form));

/** The editor shares its address with the template card, whose query the address is typed with. */
export const openSummaryEditor = (summary: VisitSummaryForm, fromPageUrl: PageUrl) =>
  openPage(unchecked("pages/scheduleVisitAddSummary"), { summary, fromPageUrl });
