/** Steps on the detail pages of applications, policies and summaries, and on their forms. */
import type { App } from "../support/app";

export const APPLICATION = "pages/mkma/activityApplyDetail";
export const SUMMARY = "pages/mkma/activitySummaryDetail";
export const LIST = "pages/mkma/activityApplyList";

export const card = (app: App, name: string) => app.shown.getByRole("region", { name, exact: true });
export const figures = (app: App, name: string) => card(app, name).locator(".hub-figures b");
export const openCard = (app: App, name: string) => card(app, name).locator(".hub-card-link").tap();
export const field = (app: App, label: string) =>
  app.shown.locator(".form-row", { has: app.page.getByText(new RegExp(`^${label}\\*?$`)) });
export const barButtons = (app: App) => app.shown.locator(".bottom-bar button");

/** Picks a day of the month that the calendar opens with, by default the first one not chosen yet. */
export async function pickDayOfMonth(app: App, label: string, day?: number): Promise<string> {
  await field(app, label).tap();
  const sheet = app.page.locator(".picker-sheet");
  const days = sheet.locator(".rd-day:not(.rd-day-other)");
  const wanted = day ? days.nth(day - 1) : days.and(sheet.locator(":not(.rd-day-chosen)")).first();
  const text = await wanted.getAttribute("data-day");
  await wanted.tap();
  await sheet.waitFor({ state: "detached" });
  return text!;
}
