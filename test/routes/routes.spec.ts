/** Routes and their cycles, from the list to the saved record. */
import type { Locator } from "@playwright/test";
import { type App, expect, test } from "../support/app";
import { tapAbove } from "../support/steps";

const titles = (app: App) => app.rows.locator(".row-title");

async function choose(app: App, entry: string): Promise<void> {
  await app.button("更多").tap();
  await tapAbove(app, entry);
}

async function dragByFinger({ page }: App, from: Locator, to: Locator): Promise<void> {
  const [start, end] = [(await from.boundingBox())!, (await to.boundingBox())!];
  const devtools = await page.context().newCDPSession(page);
  const at = (share: number) => [{ x: start.x + 20, y: start.y + 20 + (end.y - start.y) * share }];
  await devtools.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: at(0) });
  for (const share of [0.25, 0.5, 0.75, 1])
    await devtools.send("Input.dispatchTouchEvent", { type: "touchMove", touchPoints: at(share) });
  // A finger lifted at speed starts a fling, and the browser spends the next tap on stopping it.
  await page.waitForTimeout(200);
  await devtools.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}

/** Saves while offline, then with a lost answer, then once more, which the user confirms: two records are stored. */
async function saveTwice(app: App, service: "HTTP_ROUTES_GETONEBYID" | "HTTP_ROUTES_PERIODSCREATE") {
  await app.page.context().setOffline(true);
  await app.button("保存").tap();
  await expect(app.toast).toContainText("断网");
  await expect(app.toast).toHaveCount(0);
  await app.page.context().setOffline(false);
  app.server.answer(`POST ${service}`, "lost");
  await app.button("保存").tap();
  await expect(app.toast).toContainText("断网");
  await app.button("保存").tap();
  await tapAbove(app, "仍要保存");
}

test("a route is put together, ordered by dragging, saved, renamed and deleted", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/lineMaintain");
  await app.button("新增路线").tap();
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("名称不能为空");
  await app.shown.getByRole("textbox").fill("周一东线");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("终端不能为空！");

  await app.button("添加终端").tap();
  for (const index of [0, 1, 2]) await titles(app).nth(index).tap();
  await app.button("确定").tap();
  await expect(titles(app)).toHaveCount(3);
  const [a = "", b = "", c = ""] = await titles(app).allTextContents();
  await app.button("下移").first().tap();
  await app.button("拖动排序").tap();
  const handles = app.shown.locator(".stop-handle");
  await dragByFinger(app, handles.last(), handles.first());
  await saveTwice(app, "HTTP_ROUTES_GETONEBYID");

  await app.expectPage("pages/lineMaintain");
  await expect(titles(app).getByText("周一东线")).toHaveCount(2);
  await titles(app).getByText("周一东线").first().tap();
  await expect(titles(app)).toHaveText([c, b, a]);
  await app.button("编辑").tap();
  await app.shown.getByRole("textbox").fill("周二东线");
  await app.button("删除").first().tap();
  await app.button("保存").tap();
  await app.expectPage("pages/lineMaintainDetail");
  await expect(titles(app)).toHaveText([b, a]);
  await app.button("返回").tap();

  await titles(app).getByText("周二东线").tap();
  await app.expectPage("pages/lineMaintainDetail");
  await choose(app, "删除");
  await tapAbove(app, "确定");
  await app.expectPage("pages/lineMaintain");
  await expect(app.shown).not.toContainText("周二东线");
});

test("the search's results follow an edit and a deletion", async ({ app, server }) => {
  // A route in use can't be deleted.
  server.db.routeCycles.length = 0;
  await app.login("sales");
  await app.openPage("pages/lineMaintain");
  const name = await titles(app).first().innerText();
  await app.button("搜索路线").tap();
  await app.shown.getByRole("searchbox").fill(name);
  await app.button("搜索").tap();
  await titles(app).first().tap();
  await choose(app, "编辑");
  await app.shown.getByRole("textbox").fill(`${name}改`);
  await app.button("保存").tap();
  await app.expectPage("pages/lineMaintainDetail");
  await app.button("返回").tap();
  await expect(titles(app).first()).toHaveText(`${name}改`);

  await titles(app).first().tap();
  await choose(app, "删除");
  await tapAbove(app, "确定");
  await app.expectPage("pages/clienteleSearch");
  await expect(app.shown).not.toContainText(`${name}改`);
});

test("a failed delete from the list shows its reason", async ({ app }) => {
  const DELETE = "HTTP_ROUTES_ROUTESAPPDELETE";
  await app.login("sales");
  await app.openPage("pages/lineMaintain");
  const remove = async (...rows: number[]) => {
    await choose(app, "删除");
    for (const index of rows) await app.rows.nth(index).tap();
    await app.button("删除").tap();
    if (rows.length) await tapAbove(app, "确定");
  };
  await remove();
  await expect(app.toast).toHaveText("请先选择一项");
  await app.button("取消").tap();
  await remove(0, 6);
  await expect(app.toast).toHaveText("删除路线中存在被分配路线，不允许删除");
  expect(app.server.requestsTo(DELETE)).toEqual([]);

  app.server.answer(DELETE, "lost");
  await remove(0);
  await expect(app.toast).toContainText("断网");
  await remove(1, 0);
  await expect(app.toast).toHaveText("该路线已启用，不允许删除！");
  const ids = { ids: "route101,route102" };
  expect(app.server.requestsTo(DELETE).at(-1)).toMatchObject({ query: ids, body: ids });
});

for (const [page, table, list, service] of [
  ["lineMaintain", "routes", "routeTerminals", "HTTP_ROUTES_GETONEBYIDUPD"],
  ["lineCycle", "routeCycles", "assigns", "HTTP_ROUTES_PERIODSUPDATE"],
] as const)
  test(`${table}: a repeated edit adds no row twice`, async ({ app, server }) => {
    const record = server.db[table][0]!;
    const count = record[list].length;
    const query = { id: record["id"], ids: record["id"], isedit: true };
    await app.login("sales");
    await app.openPage(`pages/${page}Add`, query);
    server.answer(`PUT ${service}`, "lost");
    await app.button("保存").tap();
    await expect(app.toast).toContainText("断网");
    if (page === "lineCycle") await app.rows.nth(5).tap();
    await app.button("保存").tap();
    await app.expectPage(`pages/${page}Detail`);
    expect(record[list]).toHaveLength(page === "lineCycle" ? count + 1 : count);
  });

test("an edited cycle keeps its end, and the routes that the user's list lacks", async ({ app }) => {
  await app.login("sales");
  const cycle = app.server.db.routeCycles[0]!;
  cycle["assigns"].push({ id: "foreign", weekDay: 7, routeId: "other", routeName: "同事的路线" });
  const { endTime } = cycle;
  await app.openPage("pages/lineCycle");
  await app.rows.first().tap();
  await app.expectPage("pages/lineCycleDetail");
  await choose(app, "编辑");
  await app.shown.getByRole("tab", { name: "周六" }).tap();
  await titles(app).first().tap();
  await app.button("保存").tap();
  await app.expectPage("pages/lineCycleDetail");
  await expect(app.shown.locator(".block-head h2")).toHaveText(
    [..."一二三四五六日"].map((day) => `周${day}`),
  );
  expect(cycle["assigns"]).toHaveLength(7);
  expect(cycle["endTime"]).toBe(endTime);
});

test("a route that the user ticks, and then deletes on its detail page, isn't saved with the cycle", async ({
  app,
  server,
}) => {
  await app.login("sales");
  const cycle = server.db.routeCycles[0]!;
  cycle["assigns"].push({ id: "foreign", weekDay: 7, routeId: "other", routeName: "同事的路线" });
  server.db.routes.push({ ...server.db.routes[0]!, id: "unused", name: "临时路线", type: "private" });
  await app.openPage("pages/lineCycleAdd", { ids: cycle["id"] });
  const row = app.rows.filter({ hasText: "临时路线" });
  await row.locator(".row-title").tap();
  await row.getByRole("button", { name: "详情" }).tap();
  await choose(app, "删除");
  await tapAbove(app, "确定");
  await app.expectPage("pages/lineCycleAdd");
  await expect(row).toHaveCount(0);
  await app.button("保存").tap();
  await app.expectPage("pages/lineCycleDetail");
  const { assigns } = app.lastRequest("PUT HTTP_ROUTES_PERIODSUPDATE").body;
  expect(assigns.map(({ routeId }: { routeId: string }) => routeId)).not.toContain("unused");
  expect(cycle["assigns"], "the other routes stay").toHaveLength(6);
});

test("a new cycle is checked in order and shows up in the list", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/lineCycleAdd");
  for (const [label, problem] of [
    ["起始时间", "起始时间不能为空"],
    ["截止时间", "截止时间时间不能为空"],
  ] as const) {
    await app.button("保存").tap();
    await expect(app.toast).toHaveText(problem);
    await app.shown.locator(".form-label", { hasText: label }).tap();
    await app.page.locator(".modal-in.picker-sheet").getByText("1", { exact: true }).first().tap();
  }
  const chooseStart = async (month: string, day: string) => {
    await app.shown.locator(".form-label", { hasText: "起始时间" }).tap();
    const calendar = app.page.locator(".modal-in.picker-sheet");
    await calendar.getByRole("button", { name: month }).tap();
    await calendar.getByText(day, { exact: true }).first().tap();
  };
  await chooseStart("下个月", "15");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("结束时间不能早于开始时间");
  await chooseStart("上个月", "1");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("主题不能为空");
  await app.shown.locator(".form-label", { hasText: "拜访主题" }).tap();
  await app.shown.getByText("政策宣讲").tap();
  await app.expectPage("pages/lineCycleAdd");
  await titles(app).first().tap();
  await saveTwice(app, "HTTP_ROUTES_PERIODSCREATE");
  await app.expectPage("pages/lineCycle");
  // Days gone by have become today.
  const today = await app.page.evaluate(() => new Date().toLocaleDateString("sv"));
  const both = app.rows.filter({ hasText: "政策宣讲" });
  await expect(both).toContainText([`${today} 至 ${today}`, `${today} 至 ${today}`]);
});
