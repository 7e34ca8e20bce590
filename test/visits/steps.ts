/** What the tests of visits have in common: a salesperson in front of an outlet, and the visit in their hand. */
import { expect, type Page } from "@playwright/test";
import type { StandIn } from "#standin/server";
import { onPhone } from "../session/simulatedPhone";
import { type App, shown } from "../support/app";

/** Today's first visit that has not begun yet. It is on the user's own plan. */
export const PLANNED = "visit133";
/** Another one of today, from a route, with its first two cards filled. */
export const STARTED = "visit132";

export const visitOf = ({ db }: StandIn, id: string) => db.visits.find((visit) => visit["id"] === id)!;

const KM_OF_A_DEGREE = (Math.PI / 180) * 6378.137;

/** Puts the phone so many kilometres south of the visit's outlet. */
export async function standAt({ page, server }: App, id: string, distance = 0): Promise<void> {
  const { latitude, longitude } = server.db.outlets.find(
    (outlet) => outlet["id"] === visitOf(server, id)["terminalId"],
  )!;
  const place = {
    latitude: latitude - distance / KM_OF_A_DEGREE,
    longitude,
    addresses: "济南市历下区泺源大街1号",
  };
  await onPhone(page, "setPosition", place);
}

/** Opens a visit as a row of the schedule does. */
export async function openVisit(app: App, id: string, query: object = {}): Promise<void> {
  const { visitDate, status } = visitOf(app.server, id);
  await app.openPage("pages/scheduleVisitMessage", {
    ...{ scheduleId: id, plannedTime: visitDate, status, pagefromurl: "pages/scheduleVisitIndex" },
    ...query,
  });
  await app.shown.getByRole("heading", { name: "拜访步骤" }).waitFor();
}

export const step = (page: Page, name: string) => shown(page).locator(".visit-steps .row", { hasText: name });
export const tapButton = (page: Page, name: string) =>
  shown(page).getByRole("button", { name, exact: true }).tap();

/* ---------- Filling a card ---------- */

export const field = (page: Page, name: string) => shown(page).locator(`[name="${name}"]`);

export async function choose(page: Page, name: string, option: string): Promise<void> {
  await field(page, name).tap();
  await shown(page).getByText(option, { exact: true }).tap();
  await expect(field(page, name)).toHaveText(option);
}

export async function photograph(page: Page, name: string): Promise<void> {
  const strip = shown(page).locator(`[data-key="${name}"]`);
  await strip.getByRole("button", { name: "拍照" }).tap();
  await expect(strip.locator("img[data-src^='/']")).toBeVisible();
}

/** The starred fields of the card 陈列检查. */
export async function fillDisplayCheck(page: Page): Promise<void> {
  await shown(page).getByText("是", { exact: true }).first().tap();
  await photograph(page, "visitDisplayCheck_panoramaPhotos");
  await shown(page).getByRole("tab", { name: "品项陈列" }).tap();
  await choose(page, "visitItemDisplay_categoryId_Name", "浓香型");
  await choose(page, "visitItemDisplay_displayTypeId_Name", "端架");
  await field(page, "visitItemDisplay_displaySurface").fill("4");
  await photograph(page, "visitItemDisplay_photos");
}
