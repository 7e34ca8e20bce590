/** Steps that the tests of several areas take. */
import type { Page } from "@playwright/test";
import type { App } from "./app";

/** The shown page's first button whose name matches. */
export const tap = (app: App, name: string | RegExp) => app.shown.getByRole("button", { name }).first().tap();

/** A button of the open sheet, popup or question. */
export const tapAbove = (app: App, name: string) =>
  app.page.locator(".modal-in").getByRole("button", { name, exact: true }).last().tap();

/** The last button of this name anywhere, so a layer's rather than the page's. */
export const tapLast = (app: App, name: string) =>
  app.page.getByRole("button", { name, exact: true }).last().tap();

export const showTab = (app: App, name: string | RegExp) => app.shown.getByRole("tab", { name }).tap();

export const loginScreen = (page: Page) => page.locator(".popup-login");
