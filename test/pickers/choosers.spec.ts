/** The pages on which market areas and customers are chosen. */
import { pickAnswers, startPick } from "../pickers/opener";
import { type App, expect, test } from "../support/app";

const AREAS = "HTTP_CUSTOMERS_REFER_MARKETAREAS";
const rows = (app: App) => app.shown.locator(".tree-row");
const down = (app: App, name: string) => app.shown.getByRole("button", { name: `${name}的下级` }).tap();
/** By the trail, once the step down has been taken. */
const up = (app: App, name: string) => app.shown.locator(".marketPoint").filter({ hasText: name }).tap();
const sent = (app: App) =>
  app.server.requestsTo(AREAS).map(({ query }) => `${query["search_type"]} ${query["search_id"] ?? "-"}`);

/** Opens a chooser from a page that notes what it gets back. */
async function choose(app: App, account: string, address: string, query: object = {}): Promise<void> {
  await app.login(account);
  await startPick(app, address, query);
}
const answer = async (app: App): Promise<unknown> => (await pickAnswers(app)).at(-1);

test("a leaf area is the answer", async ({ app }) => {
  await choose(app, "region", "pages/regionalmarket", { originId: "area02120102" });
  await down(app, "鲁中大区");
  await expect(app.shown.locator("[aria-current]")).toContainText("淄博办事处");
  await down(app, "济南办事处");
  await up(app, "鲁中大区");
  await expect(rows(app)).toHaveCount(1);
  await down(app, "鲁中大区");
  await down(app, "济南办事处");
  await down(app, "市中市场");
  const params = { id: "area0212010102", name: "市中市场", kqcode: "KQ0212010102" };
  await expect.poll(() => answer(app)).toEqual({ params });
  const branch = ["3 area021201", "4 area02120101"];
  expect(sent(app)).toEqual([...branch, ...branch, "5 area0212010102"]);
});

test("the first breadcrumb leads back to the user's own areas alone", async ({ app }) => {
  await choose(app, "branch", "pages/regionalmarket");
  await down(app, "济南办事处");
  await up(app, "济南办事处");
  await expect(rows(app)).toHaveText([/济南办事处/]);
  expect(sent(app)).toEqual(["4 area02120101"]);
});

test("a sales manager begins with the organisation's regions", async ({ app, server }) => {
  await choose(app, "manager", "pages/regionalmarket");
  await expect(rows(app)).toHaveText([/鲁中大区/, /胶东大区/]);
  await expect(app.shown.locator(".informationWrap")).toHaveCount(0);
  await down(app, "胶东大区");
  await up(app, "胶东大区");
  await expect(rows(app)).toHaveText([/鲁中大区/, /胶东大区/]);
  expect(sent(app)).toEqual(["2 org0212", "3 area021202", "2 0212"]);

  server.answer(AREAS, { reply: { status: 0, msg: "区域服务维护中" } });
  await down(app, "鲁中大区");
  await expect(app.page.getByText("区域服务维护中")).toBeVisible();
  await down(app, "鲁中大区");
  await expect(rows(app)).toHaveText([/济南办事处/, /淄博办事处/]);
});

test("a first level that fails offers a retry, and an empty one says so", async ({ app, server }) => {
  server.answer(AREAS, { reply: { status: 0, msg: "区域服务维护中" } });
  await choose(app, "manager", "pages/regionalmarket");
  await expect(app.shown).toContainText("加载失败：区域服务维护中");
  server.answer(AREAS, { reply: { content: [] } });
  await app.button("重新加载").tap();
  await expect(app.shown).toContainText("暂无数据");
});

test("other roles go up to the whole organisation", async ({ app, server }) => {
  await choose(app, "patrol", "pages/regionalmarket");
  const region = (id: string, parentCode?: string | null) => ({ id, name: id, parentCode });
  server.answer(AREAS, { reply: { content: [region("a"), region("b", null), region("c", "")] } });
  await down(app, "历下市场");
  await expect(rows(app)).toHaveText([/^\s*a/, /^\s*b/]);
  await expect(app.shown.locator(".informationWrap")).toHaveCount(0);
  server.answer(AREAS, { reply: { content: [region("d", "a")] } });
  await down(app, "a");
  await up(app, "历下市场");
  await expect(rows(app)).toHaveText([/Moravin事业部/]);
  expect(sent(app)).toEqual(["2 area0212010101", "3 a", "1 -"]);
});

test("any area can be taken where the opener allows it", async ({ app }) => {
  await choose(app, "branch", "pages/regionalmarket", { isMultiple: true, originId: "area02120101" });
  await expect(app.shown.getByRole("radio", { checked: true })).toContainText("济南办事处");
  await app.shown.locator(".region-saves").tap();
  await expect(app.page.getByText("请维护该组织下面的区域市场")).toBeVisible();
  await app.shown.getByRole("radio").tap();
  await app.shown.locator(".region-saves").tap();
  await expect.poll(() => answer(app)).toMatchObject({ params: { kqcode: "KQ02120101" } });
});

test("the area chosen last is answered by its code in the ERP system", async ({ app }) => {
  await choose(app, "region", "pages/ShopingAndPlanFilter?type=market_areas");
  await down(app, "鲁中大区");
  await app.shown.getByRole("radio", { name: "淄博办事处" }).tap();
  await down(app, "济南办事处");
  // A double tap must not leave the caller's page as well.
  await app.shown
    .getByRole("button", { name: "确定" })
    .evaluate((button: HTMLElement) => [button.click(), button.click()]);
  const code = "KQ02120102";
  await expect.poll(() => answer(app)).toEqual({ type: "market_areas", text: "淄博办事处", id: code, code });
  await expect(app.shown.locator("h1")).toHaveText("单据");
});

test("ticked customers are handed over only when they are confirmed", async ({ app }) => {
  await app.login("sales");
  const selectedDatas = [
    { id: "gone", name: "老客户" },
    { id: "customer10002", name: "" },
  ];
  await startPick(app, "pages/referCustomer", { selectedDatas });
  const customers = app.shown.locator(".ui-refer-item");
  await expect(customers.locator(".ticked")).toHaveCount(1);
  await expect(app.shown.locator(".multiselect-tip-value")).toHaveText("2");
  await customers.nth(0).tap();
  await app.shown.getByRole("button", { name: "返回" }).tap();
  await expect(customers).toHaveCount(0);
  await expect.poll(() => answer(app)).toBe("nothing");

  await startPick(app, "pages/referCustomer", { selectedDatas });
  await customers.nth(0).tap();
  await customers.nth(1).tap();
  await app.shown.locator(".okbtn").tap();
  await expect.poll(() => answer(app)).toMatchObject([{ id: "gone" }, { id: "customer10001" }]);
});
