/** The filter panel: its ways of reopening and its kinds of items. */
import { type App, expect, test } from "../support/app";
import { drag } from "../support/steps";

const PERSONS = "reze-zeb-base-ext/app/ext/person/get-person-by-terminal";
const DEALERS = "reze-zeb-base-ext/app/base/appcustomers/customer-auth-ref";
const TYPES = "HTTP_CUSTOMERS_REFER_BASETYPE";
const AREAS = "HTTP_CUSTOMERS_REFER_MARKETAREAS";

const panel = (app: App) => app.page.locator(".filter");
const item = (app: App, key: string) => panel(app).locator(`[data-key="${key}"]`);
const layer = (app: App) => panel(app).locator(".filter-cover");
const open = (app: App, name: string) => app.page.getByRole("button", { name, exact: true }).first().tap();
const confirm = async (app: App) => {
  await panel(app).locator(".confirm-btn").tap();
  await expect(panel(app)).toHaveCount(0);
};
/** What the sample page has been answered since it was asked last. */
const heard = (app: App): Promise<unknown> =>
  app.page.evaluate(() => (window as unknown as { sample: { heard: unknown[] } }).sample.heard.splice(0));

async function begin(app: App, account = "sales"): Promise<void> {
  await app.login(account);
  await app.openPage("pages/samplePanel");
}

test("a filter returns one map, and reopens blank", async ({ app }) => {
  await begin(app);
  await open(app, "筛选");
  await item(app, "isEnable").getByRole("button", { name: "启用" }).tap();
  await item(app, "code").getByRole("textbox").fill("张 5%");
  await item(app, "from").getByLabel("结束日期").tap();
  await app.page.locator(".rd-day-today").tap();
  await expect(item(app, "from").getByLabel("结束日期", { exact: true })).not.toHaveValue("");

  await app.page.touchscreen.tap(20, 600);
  await expect(panel(app)).toHaveCount(0);
  await open(app, "筛选");
  await expect(item(app, "isEnable").locator(".active")).toHaveText("启用");

  // The second tap of a quick finger finds the panel emptied already.
  await panel(app)
    .locator(".confirm-btn")
    .evaluate((button: HTMLElement) => [button.click(), button.click()]);
  await expect(panel(app)).toHaveCount(0);
  const tomorrow = await app.page.evaluate(() => new Date().setHours(24, 0, 0, 0));
  expect(await heard(app)).toEqual([{ types: "", isEnable: "1", code: "%张 5%%", to: tomorrow }]);

  await open(app, "筛选");
  await expect(panel(app).locator(".active")).toHaveCount(0);
  await expect(item(app, "code").getByRole("textbox")).toHaveValue("");
  await confirm(app);
  expect(await heard(app)).toEqual([{ types: "", isEnable: "" }]);
});

test("the panel and its layers scroll under a finger", async ({ app }) => {
  await app.page.setViewportSize({ width: 390, height: 500 });
  await begin(app);
  await open(app, "筛选");
  for (const opener of [undefined, item(app, "persons")]) {
    await opener?.tap();
    await app.idle();
    const isScrolled = () =>
      panel(app).evaluate((el) => [...el.querySelectorAll("*")].some(({ scrollTop }) => scrollTop > 50));
    expect(await isScrolled()).toBe(false);
    await drag(app.page, [300, 400], [300, 150]);
    await expect.poll(isScrolled).toBe(true);
    // A quick drag scrolls on after the finger has left, so one drag back may not reach the top.
    await expect(async () => {
      await drag(app.page, [300, 150], [300, 450]);
      expect(await isScrolled()).toBe(false);
    }).toPass();
  }
});

test("the reference picker searches after a pause and keeps its ticks", async ({ app, server }) => {
  await begin(app);
  await open(app, "筛选");
  await item(app, "persons").tap();
  const rows = layer(app).locator(".ui-filterRefer-item");
  const count = layer(app).locator(".multiselect-tip-value");
  await expect(rows).toHaveCount(15);
  await rows.nth(3).tap();
  await rows.nth(1).tap();
  await layer(app).locator(".ui-filterRefer-morebtn").tap();
  await expect(rows).toHaveCount(30);

  await layer(app).locator("#searchInput").pressSequentially("王", { delay: 20 });
  await expect.poll(() => server.requestsTo(PERSONS).length).toBe(3);
  const found = server.db.persons.filter(({ name }) => name.includes("王")).length;
  await expect(rows).toHaveCount(found);
  await expect(layer(app).locator(".ui-filterRefer-morebtn")).toBeHidden();
  await layer(app).locator("#allSelectBtn").tap();
  await layer(app).locator("#allSelectBtn").tap();
  await layer(app).getByRole("button", { name: "清空" }).tap();
  await expect(rows).toHaveCount(15);
  const sent = server.requestsTo(PERSONS).map(({ query }) => `${query["page"]} ${query["search_LIKE_name"]}`);
  expect(sent).toEqual(["0 ", "1 ", "0 %王%", "0 "]);

  const wanted = [3, 1].map((index) => server.db.persons[index]!).filter(({ name }) => !name.includes("王"));
  await expect(count).toHaveText(String(wanted.length));
  await layer(app).locator(".J-confirm-select").tap();
  await expect(item(app, "persons")).toContainText(wanted.map(({ name }) => name).join());

  await item(app, "persons").tap();
  await rows.nth(5).tap();
  await layer(app).getByRole("button", { name: "返回" }).tap();
  await item(app, "persons").tap();
  await expect(count).toHaveText(String(wanted.length));
  await layer(app).getByRole("button", { name: "返回" }).tap();
  await confirm(app);
  expect(await heard(app)).toMatchObject([{ persons: wanted.map(({ id }) => id).join() }]);
});

test("one record is picked by a tap, and a late reply changes nothing", async ({ app, server }) => {
  await begin(app);
  await open(app, "筛选");
  await item(app, "dealer").tap();
  const rows = layer(app).locator(".ui-filterRefer-item");
  await expect(rows.first()).toBeVisible();
  const held = server.hold(DEALERS);
  await layer(app).locator("#searchInput").fill("没有这家");
  await expect.poll(() => server.requestsTo(DEALERS).length).toBe(2);
  await layer(app).locator("#searchInput").fill("商贸");
  await expect(rows.first()).toContainText("商贸");
  await held.release();
  await app.idle();
  await expect(rows.first()).toContainText("商贸");
  const name = await rows.first().locator(".row-title").innerText();
  await rows.first().tap();
  await expect(item(app, "dealer")).toContainText(name);
});

test("an activity list's filter starts afresh but for the choices of its layers", async ({ app, server }) => {
  await begin(app);
  await open(app, "活动");
  await expect(
    panel(app).locator(".ui-filter-item:visible h2, .ui-filter-item:visible .form-label"),
  ).toHaveText(["客户类型", "审批状态", "结案状态", "活动政策", "客户", "日期"]);
  await item(app, "applyStatus").getByRole("button", { name: "审批中" }).tap();
  await item(app, "applyStatus").getByRole("button", { name: "自由" }).tap();
  await item(app, "policy").tap();
  await layer(app).getByRole("button", { name: "团购客户答谢会" }).tap();
  expect(app.lastRequest("HTTP_ACT_GETPOLICYBASE").query, "all of them").toMatchObject({ size: "999" });
  await confirm(app);
  expect(await heard(app)).toMatchObject([
    { policy: "policy102", agentType: "", applyStatus: "1,0", beginDate: "", endDate: "" },
  ]);

  await open(app, "活动");
  await expect(panel(app).locator(".active")).toHaveCount(0);
  await expect(item(app, "policy")).toContainText("团购客户答谢会");
  await item(app, "policy").tap();
  await expect(layer(app).locator("[aria-current]")).toContainText("团购客户答谢会");
  await layer(app).getByRole("button", { name: "全部" }).tap();
  await expect(item(app, "policy")).toContainText("全部");
  expect(server.requestsTo(TYPES)).toHaveLength(2);
});

test("if its options fail to load, the panel and its list are left, once", async ({ app, server }) => {
  await app.login("sales");
  await app.openPage("pages/sampleList");
  await app.openPage("pages/sampleList?again");
  await app.openPage("pages/samplePanel");
  for (const key of [TYPES, "HTTP_CUSTOMERS_REFER_BRAND", "HTTP_CUSTOMERS_REFER_PRODUCTLINE"] as const)
    server.answer(key, { reply: { status: 0, msg: "服务繁忙" } });
  await open(app, "客户分析");
  await expect(panel(app)).toHaveCount(0);
  await expect(app.page.getByText("服务繁忙").first()).toBeVisible();
  await app.idle();
  const shown = await app.page.evaluate(() => document.querySelectorAll(".view-main .page").length);
  expect(shown).toBe(3);
});

test("choices that fail to load offer a retry", async ({ app, server }) => {
  await begin(app);
  await open(app, "单选");
  server.answer("HTTP_CUSTOMERS_REFER_BRAND", { status: 502 });
  await item(app, "brand").tap();
  await layer(app).getByRole("button", { name: "重新加载" }).tap();
  await expect(layer(app)).toContainText(server.db.brands[0]!["name"]);
});

test("market areas and divisions are chosen by drilling down", async ({ app, server }) => {
  await begin(app, "region");
  await open(app, "客户分析");
  await item(app, "agentMarket").tap();
  await layer(app).getByRole("button", { name: "鲁中大区的下级" }).tap();
  await layer(app).getByRole("radio", { name: "淄博办事处" }).tap();
  await layer(app).getByRole("button", { name: "济南办事处的下级" }).tap();
  await layer(app).getByRole("button", { name: "历下市场的下级" }).tap();
  await expect(app.page.getByText("没有下级区域市场了")).toBeVisible();
  await layer(app).getByRole("button", { name: "历下市场", exact: true }).tap();
  await expect(layer(app).getByRole("radio")).toHaveCount(5);
  await layer(app).getByRole("button", { name: "鲁中大区", exact: true }).tap();
  await expect(layer(app).getByRole("radio")).toContainText(["鲁中大区"]);
  const sent = server.requestsTo(AREAS).map(({ query }) => `${query["search_type"]} ${query["search_id"]}`);
  expect(sent).toEqual(["3 area021201", "4 area02120101", "5 area0212010101", "4 area02120101"]);
  // An office may have more markets than the service's first page.
  expect(app.lastRequest(AREAS).query).toMatchObject({ size: "1000" });
  await layer(app).getByRole("button", { name: "确定" }).tap();
  await expect(item(app, "agentMarket")).toContainText("淄博办事处");

  // Opening the field again and tapping "确定" without a new choice keeps its value.
  await confirm(app);
  await open(app, "客户分析");
  await item(app, "agentMarket").tap();
  await layer(app).getByRole("button", { name: "确定" }).tap();
  await expect(item(app, "agentMarket")).toContainText("淄博办事处");
  await item(app, "agentMarket").tap();
  await layer(app).getByRole("button", { name: "全部" }).tap();
  await expect(item(app, "agentMarket")).toContainText("全部");

  await item(app, "district").tap();
  await layer(app).getByRole("radio", { name: "江苏省" }).tap();
  await layer(app).getByRole("button", { name: "确定" }).tap();
  await expect(item(app, "district").locator(".form-field")).toHaveText("江苏省");
  // There are 34 provinces.
  expect(app.lastRequest("HTTP_CUSTOMERS_REFER_DISTRICTS").query).toMatchObject({ size: "100" });
  await item(app, "district").tap();
  for (const name of ["江苏省", "徐州市", "云龙区"])
    await layer(app)
      .getByRole("button", { name: `${name}的下级` })
      .tap();
  await expect(item(app, "district").locator(".form-field")).toHaveText("江苏省,徐州市,云龙区");
});

test("a picker page fills an item while the panel is hidden", async ({ app, server }) => {
  await begin(app);
  await open(app, "目标");
  await item(app, "brandIds").getByRole("button", { name: "明湖春" }).tap();
  await item(app, "customerIds").getByRole("button", { name: "选择客户" }).tap();
  const rows = app.page.locator(".ui-refer-item");
  await rows.nth(2).tap();
  await rows.nth(0).tap();
  await app.page.locator(".okbtn").tap();
  await expect(item(app, "customerIds").locator(".ui-multiselect-result-item")).toHaveCount(2);

  await item(app, "customerIds").getByRole("button", { name: "选择客户" }).tap();
  await expect(app.page.locator(".multiselect-tip-value")).toHaveText("2");
  await rows.nth(1).tap();
  await app.page.locator(".page-current").getByRole("button", { name: "返回" }).tap();
  await expect(item(app, "customerIds").locator(".ui-multiselect-result-item")).toHaveCount(2);
  await item(app, "customerIds").locator(".J-removebtn").first().tap();
  const params = await app.page.evaluate(() =>
    (window as unknown as { sample: { rows: { getFilterData(): unknown } } }).sample.rows.getFilterData(),
  );
  const served = server.db.customers.filter(({ ownerId }) => ownerId === server.db.accounts[0]!["person"].id);
  expect(params).toMatchObject({ brandIds: ["brand3"], customerIds: [served[0]!["id"]] });
});

test("by default a panel reopens with the applied values and drops unconfirmed ones", async ({ app }) => {
  await begin(app);
  await open(app, "基础");
  await panel(app).getByRole("button", { name: "李娜" }).tap();
  await confirm(app);
  await open(app, "基础");
  await panel(app).getByRole("button", { name: "张伟" }).tap();
  await app.page.touchscreen.tap(20, 600);
  await expect(panel(app)).toHaveCount(0);

  await open(app, "基础");
  await expect(panel(app).locator(".active")).toHaveText(["李娜"]);
  await panel(app).getByRole("button", { name: "清空", exact: true }).tap();
  await confirm(app);
  expect(await heard(app)).toEqual([{ persons: "2" }, { persons: "" }]);
});
