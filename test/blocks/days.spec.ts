/** The month to choose a day from, the line of a day, and the charts of the dashboards. */
import { expect, test } from "../support/app";

test("a day is chosen in its month, today by its button", async ({ app }) => {
  await app.page.clock.setFixedTime(new Date("2024-05-20T10:00:00+08:00"));
  await app.login("sales");
  await app.openPage("pages/sampleMap", { tab: "day", day: "2024-02-29" });
  const [month, chosen] = [app.page.locator(".rd-month h2"), app.page.locator(".rd-day-chosen")];
  await expect(month).toHaveText("2024年02月");
  await expect(chosen).toHaveText("29");
  await expect(app.page.locator(".rd-day")).toHaveCount(35);

  await app.page.getByRole("button", { name: "下个月" }).click();
  await app.page.locator("[data-day='2024-04-02']").click();
  await expect(month).toHaveText("2024年04月");
  await app.page.getByRole("button", { name: "今日" }).click();
  await expect(chosen).toHaveText("20");
  await app.page.getByRole("button", { name: "今日" }).click();
  expect(await app.page.evaluate("sample.heard")).toEqual(["2024-04-02", "2024-05-20", "2024-05-20"]);
});

test("a filter's day is one tap in a sheet, which opens on it the next time", async ({ app }) => {
  await app.page.clock.setFixedTime(new Date("2024-05-20T10:00:00+08:00"));
  await app.login("sales");
  await app.openPage("pages/samplePanel");
  await app.page.getByRole("button", { name: "筛选", exact: true }).first().tap();
  const day = app.page.getByLabel("截止日期", { exact: true });
  const sheet = app.page.locator(".picker-sheet");
  await day.tap();
  await sheet.getByRole("button", { name: "上一年" }).tap();
  await sheet.locator("[data-day='2023-05-09']").tap();
  await expect(day).toHaveValue("2023-05-09");
  await expect(sheet).toHaveCount(0);
  await day.tap();
  await expect(sheet.locator(".rd-month h2")).toHaveText("2023年05月");
  await expect(sheet.locator(".rd-day-chosen")).toHaveText("9");
});

test("a timeline shows up to two photos an entry and highlights the tapped one", async ({ app }) => {
  const photo = (seed: number) => `/standin/picture/${seed}/a`;
  const entries = [
    {
      iconText: 3,
      title: "17:02",
      signTypeName: "下班",
      content: "<b>泉城路</b>",
      signPhoto: [1, 2, 3].map(photo).join(),
    },
    { iconText: 2, title: "12:10", content: "历山路", signPhoto: photo(4) },
    { iconText: 1, title: "08:31", content: "经十路", signPhoto: "" },
  ];
  await app.login("sales");
  await app.openPage("pages/sampleMap", { tab: "day", entries });
  const cards = app.page.locator(".cbp_tmlabel");
  await expect(cards.nth(0)).toContainText("<b>泉城路</b>");
  await expect(cards.nth(0).locator("img[width='50'][height='60']")).toHaveCount(2);
  await expect(cards.nth(1).locator("img:not([width])")).toHaveCount(1);
  await expect(cards.nth(2).locator(".right")).toHaveCount(0);

  await app.page.locator(".cbp_tmicon").nth(0).click();
  await cards.nth(2).click();
  await expect(app.page.locator(".clickicon")).toHaveText("1");
  await expect(app.page.locator(".clicklabel")).toContainText("08:31");
  await cards.nth(1).locator("img").click();
  expect(await app.page.evaluate("sample.heard")).toEqual([photo(4)]);
});

test("a chart follows its size and its data, waits for them, and is disposed with the page", async ({
  app,
}) => {
  await app.login("sales");
  await app.openPage("pages/sampleCharts");
  const canvas = app.page.locator("#waiting canvas");
  const looks = () => canvas.evaluate((el: HTMLCanvasElement) => el.toDataURL().length);
  await expect(app.page.locator("canvas").first()).toBeVisible();
  await expect(canvas, "it is far below the screen").toHaveCount(0);
  await app.page.locator("#waiting").scrollIntoViewIfNeeded();
  await expect(canvas).toBeVisible();
  const width = () => canvas.evaluate((el) => el.clientWidth);
  const before = [await width(), await looks()];
  await app.page.evaluate("sample.option = charts.gaugeCharts(46), sample.render()");
  await expect.poll(looks).toBeGreaterThan(before[1]! * 2);
  await app.page.setViewportSize({ width: 500, height: 844 });
  await expect.poll(width).toBe(before[0]! + 110);
  await app.page.evaluate("__app.goBack()");
  await expect(app.page.locator("canvas")).toHaveCount(0);
});

test("a chart whose script wasn't loaded is drawn with the next figures", async ({ app, page }) => {
  app.allow(/chart not drawn/);
  await app.login("sales");
  await page.route("**/js/parts/*.js", async (route) => {
    const response = await route.fetch();
    const isLibrary = (await response.text()).includes("_echarts_instance_");
    await (isLibrary ? route.abort() : route.fulfill({ response }));
  });
  await app.openPage("pages/sampleCharts");
  const waiting = page.locator("#waiting");
  await expect(app.toast).toHaveText("发现好像断网了～");
  const failure = page.waitForEvent("console", (message) => message.text().includes("chart not drawn"));
  await waiting.scrollIntoViewIfNeeded();
  await failure;
  await page.unrouteAll({ behavior: "wait" });
  await page.evaluate("sample.option = charts.gaugeCharts(46), sample.render()");
  await expect(waiting.locator("canvas")).toBeVisible();
});
