/** Logging in as people do, on a phone that has used the app before. */
import type { App } from "../support/app";

export async function openLogin(app: App): Promise<void> {
  await app.page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open();
}

export async function logIn({ page }: App, username: string, password = "demo"): Promise<void> {
  await page.locator("#mylogin [name=username]").fill(username);
  await page.locator("#login-password").fill(password);
  await page.locator("#mylogin .submit").tap();
}
