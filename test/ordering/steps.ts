/** Steps that the ordering tests share. */
import { type App, expect } from "../support/app";

export const tab = (app: App, name: string) => app.page.locator(".tab-link", { hasText: name });
export const sheet = (app: App) => app.page.locator(".popup-prodSUK.modal-in");
export const inSheet = (app: App, name: string) => sheet(app).getByRole("button", { name, exact: true });
export const card = (app: App, name: string) => app.shown.locator(".cart-card", { hasText: name });
export const outside = (app: App, name: string) =>
  app.page.locator(".modal-in").getByRole("button", { name, exact: true });

export async function openCart(app: App): Promise<void> {
  await app.login("dealer");
  await tab(app, "购物车").tap();
  await expect(card(app, "泉城特曲")).toBeVisible();
}

/** Orders the two single lines of the dealer's cart. */
export async function openOrder(app: App): Promise<void> {
  await openCart(app);
  await app.button("去下单").tap();
  await expect(app.button("提交订单")).toBeVisible();
  await app.idle();
}
