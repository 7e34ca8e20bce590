/** Logging in as people do, on a phone that has used the app before. */
import type { Page } from "@playwright/test";
import { type App, expect } from "../support/app";

export async function openLogin(app: App): Promise<void> {
  await app.page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open();
}

export async function logIn({ page }: App, username: string, password = "demo"): Promise<void> {
  await page.locator("#mylogin [name=username]").fill(username);
  await page.locator("#login-password").fill(password);
  await page.locator("#mylogin .submit").tap();
}

export async function logOut(app: App): Promise<void> {
  await app.openPage("pages/my");
  await app.page.getByText("退出登录").tap();
  await app.page.locator(".my-logout").tap();
}

/** Logs in on the phone, which may log in again by itself afterwards. */
export async function logInRemembered(app: App): Promise<void> {
  await app.page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open("phone");
  await app.page.getByLabel("记住密码").check();
  await logIn(app, "sales");
  await expect(home(app.page)).toBeVisible();
}

export const home = (page: Page) => page.locator("#view-3.view-main .page");

/** The choice of business unit, market area and role. */
export const chooser = (page: Page) => page.locator("#pop-alert-info");

/** Has a page ask for something that needs a session, several times at once. */
export const callService = (page: Page, times = 1) =>
  page.evaluate((count) => {
    for (let i = 0; i < count; i++) document.dispatchEvent(new Event("messageChange"));
  }, times);
