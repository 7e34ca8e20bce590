import { type App, expect } from "../support/app";

/** The stand-in's documents: a rich one, one that allows nothing, and the salesman's own. */
export const KNOW = {
  rich: "know1",
  internal: "know18",
  draft: "know23",
  inReview: "know24",
  withdrawn: "know27",
};

export const stored = (app: App, id: string) => app.server.db.knowledges.find((one) => one["id"] === id)!;

export const tapText = (app: App, text: string) => app.shown.getByText(text, { exact: true }).first().tap();

export const layer = (app: App) => app.page.locator(".layer.modal-in");

export const answerDialog = (app: App, text: string) =>
  app.page.locator(".dialog.modal-in").getByText(text, { exact: true }).tap();

export async function read(app: App, knowledgeId: string): Promise<void> {
  await app.openPage("pages/knowledgeDetail", { knowledgeId });
  await expect(app.shown.locator(".know-detail-title")).toHaveText(stored(app, knowledgeId)["name"]);
}

export async function chooseFile(app: App, tap: () => Promise<void>, name: string): Promise<void> {
  const chooser = app.page.waitForEvent("filechooser");
  await tap();
  await (await chooser).setFiles({ name, mimeType: "application/octet-stream", buffer: Buffer.from("data") });
}

export const formRow = (app: App, label: string) =>
  app.shown.locator(".form-row", { has: app.page.locator(".form-label", { hasText: label }) });

export async function pickIn(app: App, label: string, ...texts: string[]): Promise<void> {
  await formRow(app, label).tap();
  await expect(formRow(app, label)).toHaveCount(0);
  for (const text of texts) await tapText(app, text);
  await app.expectPage("pages/knowledgeReport");
}
