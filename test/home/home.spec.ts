/** The home page: the tiles of a role's menu, also without network, and what it asks and shows beside them. */
import type { Page } from "@playwright/test";
import { townTime } from "#standin/data/team";
import { type App, expect, test } from "../support/app";
import { reopenAt } from "../support/clock";

const MENU = "zeb-base/app-area-applys/app/getondata";
const tile = (page: Page, name: string) => page.locator(".more-modules .home-modules", { hasText: name });
const dot = (page: Page) => page.locator(".tipSubmit-red-circle");

/** Returns to the home page as the lists do that were opened from it. */
const backHome = ({ page }: App) =>
  page.evaluate(() =>
    (window as unknown as { __app: { goBack(target: object): Promise<boolean> } }).__app.goBack({
      url: "pages/home",
      force: true,
    }),
  );

test("a home page that stayed open overnight shows the new date", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await expect(page.locator(".home-day")).toHaveText(String(new Date(townTime(0, 12)).getDate()));
  await reopenAt(page, townTime(1, 8));
  await expect(page.locator(".home-day")).toHaveText(String(new Date(townTime(1, 12)).getDate()));
});

test("every role has its own tiles, and each leads to its page", async ({ app, server }) => {
  const { page } = app;
  await app.login("patrol");
  await expect(page.locator(".home-head")).toContainText("巡查专员/Moravin事业部");
  await expect(page.locator(".ORGAREROLE")).toHaveText(/历下市场/);
  await expect(tile(page, "终端巡查")).toBeVisible();
  await expect(tile(page, "审批")).toHaveCount(0);
  await page.locator(".J-addvisit").tap();
  await expect.poll(() => app.opened()).toMatchObject({ url: "pages/patrolRefer" });

  await app.login("sales");
  await tile(page, "渠道终端").tap();
  const list = { url: "pages/posterminal", query: { selfPid: "201" } };
  await expect.poll(() => app.opened()).toMatchObject(list);
  await backHome(app);
  await tile(page, "终端活动").tap();
  await expect
    .poll(() => app.opened())
    .toMatchObject({ query: { activityTypeCode: "01", junpPath: "homes" } });
  await backHome(app);
  await page.locator(".J-addvisit").tap();
  await expect.poll(() => app.opened()).toMatchObject({ url: "pages/referVisitCustomer" });
  expect((await app.opened()).query["plannedTime"]).toBeGreaterThan(Date.now() - 60_000);
  // Every return used the cached menu.
  expect(server.requestsTo(MENU)).toHaveLength(2);
});

const cachedEntries = (page: Page): Promise<IDBValidKey[]> =>
  page.evaluate(
    () =>
      new Promise((resolve) => {
        indexedDB.open("field-sales").onsuccess = ({ target }) => {
          const database = (target as IDBOpenDBRequest).result;
          const keys = database.transaction("entries").objectStore("entries").getAllKeys();
          keys.onsuccess = () => {
            database.close();
            resolve(keys.result);
          };
        };
      }),
  );

test("offline, the cached menu is shown, or the usual tiles if there is none", async ({ app, server }) => {
  const { page } = app;
  server.answer(MENU, { status: 500 });
  await app.login("sales");
  await expect(page.getByText("菜单没有取到")).toBeVisible();
  await expect(tile(page, "签到")).toBeVisible();
  await page.getByRole("button", { name: "重试" }).tap();
  await expect(tile(page, "渠道终端")).toBeVisible();
  // On a slow machine a reload could cut off the write to the cache.
  await expect.poll(() => cachedEntries(page)).toContain("role1");

  server.answer(MENU, { status: 500 });
  await app.open();
  await expect(tile(page, "渠道终端")).toBeVisible();
  await expect.poll(() => server.requestsTo(MENU).length).toBe(3);
  await expect(page.getByText("菜单没有取到")).toHaveCount(0);

  // A refusal is shown, and the old tiles stay.
  server.answer(MENU, { reply: { status: 0, msg: "菜单服务维护中" } });
  await app.open();
  await expect(page.getByText("菜单服务维护中")).toBeVisible();
  await expect(tile(page, "渠道终端")).toBeVisible();
});

test("the tiles don't depend on the phone's push service", async ({ app }) => {
  app.allow(/no push client/);
  await app.login("sales", "phone");
  await app.page.evaluate("phoneShell.push.getClientInfo = () => { throw Error('no push client'); }");
  await app.page.locator(".tab-bar").getByText("我的").tap();
  await app.page.locator(".tab-bar").getByText("首页").tap();
  await expect(tile(app.page, "渠道终端")).toBeVisible();
});

test("a slow menu leaves the rest of the page usable", async ({ app, server }) => {
  const { page } = app;
  const held = server.hold(MENU);
  await app.login("branch");
  await expect(page.locator(".more-modules.skeleton")).toBeVisible();
  await page.locator(".homePageMySchedule").tap();
  await expect(page.locator("#view-1.active")).toBeVisible();
  await held.release();
  await page.locator('[href="#view-3"]').tap();
  await expect(tile(page, "审批")).toBeVisible();
});

test("the inbox tile has a red dot while approvals are pending", async ({ app, server }) => {
  const { page } = app;
  const COUNT = "HTTP_APPROVE_TASKORDERLIST_COUNT";
  server.answer(COUNT, { reply: { status: 1, data: 2 } });
  await app.login("branch");
  await expect(tile(page, "审批").locator(".tipSubmit-red-circle")).toBeVisible();
  // A count that fails doesn't say that nothing waits.
  server.answer(COUNT, { status: 500 });
  await tile(page, "审批").tap();
  await app.button("返回").tap();
  await expect.poll(() => server.requestsTo(COUNT).length).toBe(2);
  await app.idle();
  await expect(dot(page)).toHaveCount(1);

  await tile(page, "审批").tap();
  await app.shown.getByRole("tab", { name: "我提交的" }).tap();
  server.answer(COUNT, { reply: { status: 1, data: 0 } });
  await app.button("返回").tap();
  await expect.poll(() => server.requestsTo(COUNT).length).toBe(3);
  await expect(dot(page)).toHaveCount(0);

  // The inbox opens on what waits, whatever was shown last.
  await tile(page, "审批").tap();
  await expect(app.shown.getByRole("tab", { name: "我审批的" })).toHaveAttribute("aria-selected", "true");
});

test("changed rights ask for a new login, but not right after one", async ({ app, server }) => {
  const { page } = app;
  const CHANGED = "HTTP_AUTH_ISCHANGE";
  await app.login("sales");
  await expect(tile(page, "渠道终端")).toBeVisible();
  expect(server.requestsTo(CHANGED)).toHaveLength(0);
  await backHome(app);
  await expect.poll(() => server.requestsTo(CHANGED).length).toBe(1);
  await expect(page.locator("#mylogin")).toHaveCount(0);
  server.answer(CHANGED, { reply: { status: 1, data: 1 } });
  await backHome(app);
  await expect(page.getByText("用户信息发生变化，请重新登录")).toBeVisible();
  await expect(page.locator("#mylogin")).toBeVisible();
});

test("the carousel advances by itself and by hand", async ({ app }) => {
  const { page } = app;
  await page.emulateMedia({ reducedMotion: "no-preference" });
  await page.clock.install();
  await app.login("sales");
  const shown = () =>
    page
      .locator(".slider-dots button")
      .evaluateAll((dots) => dots.findIndex((dot) => dot.ariaCurrent === "true"));
  const swipe = async (by: number, down = 0) => {
    const { x, y, width } = (await page.locator(".home-swiper").boundingBox())!;
    await page.mouse.move(x + width / 2, y + 40);
    await page.mouse.down();
    await page.mouse.move(x + width / 2 + by, y + 40 + down, { steps: 4 });
    await page.mouse.up();
  };
  // From here on only the test moves the time.
  await page.clock.pauseAt(Date.now() + 60_000);
  const first = await shown();
  const after = (steps: number) => (first + steps + 6) % 6;
  await page.clock.runFor(2000);
  await expect.poll(shown).toBe(after(1));
  await swipe(150);
  await swipe(150);
  await expect.poll(shown).toBe(after(-1));
  await swipe(20);
  await expect.poll(shown).toBe(after(-1));
  await page.clock.runFor(2000);
  await expect.poll(shown).toBe(after(0));
  await swipe(0, 400);
  await page.clock.runFor(2000);
  await expect.poll(shown, "a mouse that has left it lets go").toBe(after(1));
  await page.getByRole("button", { name: "第4张" }).tap();
  await expect.poll(shown).toBe(3);
});
