/** The older pages of the ordering side. */
import type { Page } from "@playwright/test";
import { type App, expect, shown, test } from "../support/app";
import { holdClock } from "../support/clock";

interface Hook {
  rest: { appContext: Record<string, unknown> };
}

/** What the ordering side knows of the user. */
const know = ({ page }: App, context: Record<string, unknown>) =>
  page.evaluate((values) => {
    const { appContext } = (window as unknown as { __app: Hook }).__app.rest;
    Object.assign(appContext, values);
  }, context);

const back = (page: Page) => page.getByRole("button", { name: "返回" }).last().tap();

test("the dealer's home shows notices in turn and leads to products and orders", async ({ app }) => {
  const { page } = app;
  await page.clock.install();
  await app.login("dealer");
  // Autoplay would change the notice during the tap.
  await holdClock(page);
  await app.openPage("pages/abandonHome");
  await app.picture("dealer-guide");
  await page.getByText("在这里订货").tap();
  await page.clock.runFor(100);
  await expect(page.locator(".dealer-guide")).toHaveCount(0);

  const ticker = shown(page).locator(".dealer-ticker li");
  await expect(ticker.first()).toHaveText("国庆期间发货安排调整，请提...");
  await app.picture("dealer-home");
  await page.clock.runFor(3900);
  await expect(ticker.first()).toHaveText("秋季订货会报名开始");
  await ticker.first().getByRole("button").tap();
  await expect(app.toast).toHaveText("敬请期待");
  await page.clock.resume();

  await expect(shown(page).locator(".product-grid").first().getByRole("button")).toHaveCount(4);
  await shown(page)
    .locator("main")
    .evaluate((el) => el.scrollTo(0, 600));
  await expect(page.getByRole("button", { name: "回到顶部" })).toBeVisible();
  await app.picture("dealer-home-2");
  await shown(page).getByRole("button", { name: "更多" }).last().tap();
  await expect.poll(() => app.opened()).toMatchObject({ query: { dataType: "allProduct" } });
});

test("the dealer's home recommends products even when the notices fail to load", async ({ app, server }) => {
  // They come last, so that no other reply renders the page for them.
  const products = server.hold("HTTP_PRODUCT_GETRECOMMENDEDPRODUCTS");
  server.answer("HTTP_AGENT_GETAGENTNOTICES", { reply: { code: 500, message: "公告暂不可用" } });
  await app.login("dealer");
  await app.openPage("pages/abandonHome");
  await expect(app.page.getByText("公告暂不可用")).toBeVisible();
  await products.release();
  await expect(app.shown.getByText("推荐商品")).toBeVisible();
});

test("the account shows what its rights allow", async ({ app }) => {
  const { page } = app;
  app.server.answer("HTTP_COMMON_QUERYAUTHS", { reply: { code: 200, data: {} } });
  await app.login("dealer");
  await app.idle();
  await app.openPage("pages/user");
  await shown(page).getByText("收藏商品").tap();
  await expect(page.getByText("您没有该权限!")).toBeVisible();
  await expect(page.getByText("余额")).toHaveCount(0);
  await back(page);

  await know(app, {
    autData: {
      agentProductMenu: true,
      agentIndex: true,
      agentOrderShow: true,
      agentReturnPayShow: true,
      agentReturnAccountShow: true,
    },
  });
  await app.openPage("pages/user");
  await expect(page.getByText("余额：￥10.01")).toBeVisible();
  await app.picture("dealer-user");
  await shown(page).getByText("切换账号").tap();
  await expect(page.getByText(/^企业端:/)).toBeVisible();
  await app.picture("dealer-switch");
  await page.getByText("取消").tap();
  await shown(page).getByText("待付款").tap();
  await expect(shown(page).getByRole("tab", { name: "待付款" })).toHaveAttribute("aria-selected", "true");
  await expect(app.rows).toHaveCount(1);

  await app.openPage("pages/contacts");
  await expect(shown(page).locator(".row", { hasText: "王伟" }).locator(".contact-1")).toHaveText("王伟");
  await app.picture("dealer-contacts");
});

test("a payment from the balance shows in the account", async ({ app, server }) => {
  await app.login("dealer");
  await app.openPage("pages/user");
  await expect(app.shown.getByText("余额：￥10.01")).toBeVisible();
  const { cOrderNo: orderNo } = server.db.shopOrders.find(({ cStatus }) => cStatus === "toPay")!;
  await app.openPage("pages/newpaybill", { orderNo });
  await app.shown.getByRole("textbox", { name: "付款金额" }).fill("9");
  await app.shown.getByRole("radio", { name: "余额支付" }).check();
  await app.button("提交").tap();
  await app.expectPage("pages/orderInfo");
  await back(app.page);
  await expect(app.shown.getByText("余额：￥1.01")).toBeVisible();
});

test("a user without access to the home is redirected", async ({ app }) => {
  const { page } = app;
  await app.login("dealer");
  const tabs = page.locator(".tab-link");
  await expect(tabs.nth(2)).toContainText("分类");
  await know(app, { autData: { agentProductMenu: true } });
  await app.openPage("pages/abandonHome");
  await expect(tabs.nth(1)).toHaveClass(/active/);
  await tabs.first().tap();
  await expect(page.getByText("您没有该权限!")).toBeVisible();
  await expect(tabs.nth(1)).toHaveClass(/active/);

  await know(app, { corpUser: true });
  await app.openPage("pages/abandonHome");
  await expect(app.shown).toHaveText("敬请期待");
  await expect(tabs).toHaveCount(0);
});

test("products that fail to load don't look like an empty shop", async ({ app, server }) => {
  await app.login("dealer");
  server.answer("HTTP_PRODUCT_GETMUPPRODUCTS", { status: 500 });
  await app.openPage("pages/abandonHome");
  await expect(app.shown.locator(".emptytip")).toHaveText("加载失败");
});
