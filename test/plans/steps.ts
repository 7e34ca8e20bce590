/** What the tests of the plan pages share. */
import type { App } from "../support/app";
import { tap, tapLast } from "../support/steps";

export const TRADE = "reze-cooperation-trade/trade";
export const SALESMEN = `${TRADE}/planmaintain-salesmans` as const;

/** The salesman's plan that isn't submitted yet. */
export const openPlan = (app: App) =>
  app.server.db.demandPlans.find(({ substateCode }) => substateCode === "0")!;

export const chip = (app: App, name: string | RegExp) =>
  app.page.locator(".filter").getByRole("button", { name });

export async function filterBy(app: App, ...chips: (string | RegExp)[]): Promise<void> {
  await tap(app, "筛选");
  for (const name of chips) await chip(app, name).first().tap();
  await tapLast(app, "完成");
}

export async function searchFor(app: App, keyword: string): Promise<void> {
  await app.expectPage("pages/deliveryPlanSearch");
  await app.shown.getByRole("searchbox").fill(keyword);
  await app.button("搜索").tap();
}

export async function filterByFirstGoods(app: App): Promise<void> {
  await tap(app, "筛选");
  await chip(app, /^选择商品$/).tap();
  await app.expectPage("pages/plangoodsinquiry");
  await app.rows.first().tap();
  await app.expectPage("pages/selectGoods");
  await app.rows.first().tap();
  await app.button("确定").tap();
  await tapLast(app, "完成");
}
