/** What the tests of maps, routes and patrols do by hand. */
import type { App } from "../support/app";

export const SQUARE = { longitude: 117.0215, latitude: 36.6612 };

export async function search(app: App, text: string): Promise<void> {
  await app.shown.getByRole("searchbox").fill(text);
  await app.shown.getByRole("searchbox").press("Enter");
}

/** Without a position the phone fails to find one. */
export const moveTo = (app: App, position: object = { code: 2 }): Promise<unknown> =>
  app.page.evaluate(`__phone.setPosition(${JSON.stringify(position)})`);

export const shownQuery = (app: App): Promise<unknown> => app.page.evaluate("__app.currentPage().query");

export const lastQuery = (app: App, service: Parameters<App["server"]["requestsTo"]>[0]) =>
  app.server.requestsTo(service).at(-1)?.query;
