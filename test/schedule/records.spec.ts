/** The lists of one's own records, the patrol's and the subordinates'. */
import { townDay, townTime } from "#standin/data/team";
import { type App, expect, test } from "../support/app";
import { tapAbove } from "../support/steps";

const OWN = "HTTP_VISIT_RECORDSGETROCORDS";

const lastQuery = ({ server }: App, key: Parameters<App["server"]["requestsTo"]>[0]) =>
  server.requestsTo(key).at(-1)?.query;

async function filterBy({ page, shown }: App, ...chips: string[]): Promise<void> {
  await shown.getByRole("button", { name: "筛选" }).tap();
  for (const chip of chips) await page.locator(".layer").getByText(chip, { exact: true }).tap();
  await page.getByRole("button", { name: "完成", exact: true }).tap();
}

async function chooseList({ page, shown }: App, title: string): Promise<void> {
  await shown.locator(".title-menu").tap();
  await page.locator(".menu-rows").getByText(title).tap();
}

const storedContext = ({ page }: App) =>
  page.evaluate(() => JSON.parse(atob(localStorage.getItem("chanalSeniorTerminalType")!)));

test("each of one's own lists keeps its filter, and a confirmed filter reverses the order", async ({
  app,
  server,
}) => {
  await app.login("sales", "phone");
  await app.openPage("pages/scheduleVisitList", { plannedTime: Date.now() });
  await expect(app.rows.first()).toBeVisible();
  expect(lastQuery(app, OWN)).toMatchObject({ size: "15", sort: "visitDate,desc" });

  // What is stored at midnight belongs to the day that begins then.
  server.db.visits.find(({ id }) => id === "visit143")!["visitDate"] = townTime(1, 0);
  await app.button("筛选").tap();
  for (const end of ["开始日期", "结束日期"]) {
    await app.page.getByRole("textbox", { name: end }).tap();
    await app.page.locator(`[data-day="${townDay()}"]`).tap();
  }
  await app.page.locator(".layer").getByText("已作废").tap();
  await tapAbove(app, "完成");
  await expect(app.rows).toHaveCount(1);
  expect(lastQuery(app, OWN)).toMatchObject({ page: "0", sort: "visitDate,asc", search_EQ_status: "2" });

  await chooseList(app, "执行列表");
  await expect(app.rows).toHaveCount(5);
  await expect(app.button("筛选")).toBeVisible();
  expect(lastQuery(app, "HTTP_ACTIVITY_APPLY_SUMINSPECTBASEFINDALL")).toEqual({
    page: "0",
    size: "15",
    sort: "creationTime,asc",
  });

  for (const [state, search_EQ_billStatus] of [
    ["已完成", "02"],
    ["已作废", "03"],
  ] as const) {
    await filterBy(app, state);
    await expect
      .poll(() => lastQuery(app, "HTTP_ACTIVITY_APPLY_SUMINSPECTBASEFINDALL"))
      .toMatchObject({ search_EQ_billStatus });
  }

  await chooseList(app, "终端拜访");
  await expect(app.rows).toHaveCount(1);
  await expect(app.button("筛选（已设置）")).toBeVisible();
  await app.rows.last().tap();
  await app.expectPage("pages/scheduleVisitMessageDetail");
});

test("a patrol bill opens with its patrol type stored", async ({ app }) => {
  const LIST = "HTTP_ACTIVITY_VISIT_SUM_POTROL_FIND_ALL";
  await app.login("patrol", "phone");
  await app.openPage("pages/schedulepatrollist", { plannedTime: Date.now() });
  await expect(app.rows).toHaveCount(6);
  await expect(app.rows.first()).toContainText(/未拜访.*临时/s);
  await app.shown.getByRole("tab", { name: "活动巡查" }).tap();
  await expect(app.rows).toHaveCount(4);
  expect(lastQuery(app, LIST)).toEqual({
    page: "0",
    size: "15",
    "search_NOTEQ_sumPotrolType.id": "uk_inspect_type_daily",
  });

  await app.rows.last().tap();
  await app.expectPage("pages/vhactivitypatroldetail");
  expect(await storedContext(app)).toMatchObject({
    inspectType: "uk_inspect_type_activity",
    actScheme: expect.any(String),
  });
});

test("a manager filters the subordinates' visits and only reads them", async ({ app }) => {
  // One who works for a dealer.
  const { person } = app.server.db.accounts.find(({ login }) => login === "bound")!;
  person.ownerCustomerId = "customer10001";
  await app.login("region", "phone");
  await app.openPage("pages/scheduleDeptList");
  await filterBy(app, "进行中", "经销商");
  await expect(app.rows).toHaveCount(2);
  expect(lastQuery(app, "HTTP_VISIT_APPRECORDS")).toMatchObject({
    sort: "visitDate,desc",
    search_EQ_isdistributor: "1",
  });

  app.server.answer("HTTP_VISIT_VISITSUBECTSGETCARDS", { status: 500 });
  await app.rows.first().tap();
  await expect(app.shown.locator(".visit-facts")).toContainText("计划日期");
  await app.button("重新加载").tap();
  await expect(app.rows.first()).toContainText("已完成");
  await expect(app.button("更多")).toHaveCount(0);
  await app.rows.first().tap();
  await app.expectPage("pages/varnholt/scheduleVisitItemsDisplayDetail");

  await app.openPage("pages/scheduleDeptList");
  await chooseList(app, "执行列表(下属)");
  await app.rows.filter({ hasText: "未执行" }).first().tap();
  await app.expectPage("pages/activityVisitInspectionDetail");
});

test("after an edited order the list's back button shows the schedule's activities", async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/scheduleVisitIndex");
  const orders = app.shown.locator("#visitActiveItemsWrap .row").first();
  await expect(orders).toBeAttached();
  await expect(orders).not.toBeInViewport();
  await app.openPage("pages/scheduleVisitList", { activeeidt: "pages/scheduleVisitAdd" });
  await app.button("返回").tap();
  await expect(orders).toBeInViewport();
});
