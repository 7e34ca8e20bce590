import { type App, expect } from "../support/app";

export const card = (app: App, title: string) => app.shown.locator(".analysis-card", { hasText: title });
export const tab = (app: App, name: string) => app.shown.getByRole("tab", { name });
export const drill = (app: App, title: string) =>
  card(app, title).getByRole("button", { name: "下级" }).tap();
export const expectPath = (app: App, ...names: string[]) =>
  expect(app.shown.locator(".analysis-trail > span")).toHaveText(names);
export const expectTitles = (app: App, ...names: string[]) =>
  expect(app.shown.locator(".analysis-card h2")).toHaveText(names);
