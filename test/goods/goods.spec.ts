/** Picking goods by category, query or keyword. */
import type { Page } from "@playwright/test";
import { pickAnswers, startPick } from "../pickers/opener";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, shown, test } from "../support/app";

const GOODS = "HTTP_INDENT_REFER_MATERIAL";
const CATEGORIES = "HTTP_CUSTOMERS_GOODS_CATEGORYS";
const title = (page: Page) => shown(page).locator("h1");
const rows = (page: Page) => shown(page).locator(".row-title");
const conditions = (page: Page) => shown(page).locator(".showList b");
const button = (page: Page, name: string) => shown(page).getByRole("button", { name, exact: true });
const back = (page: Page) => button(page, "返回").tap();
const backKey = (page: Page) => onPhone(page, "pressBack");

const storedGoods = async (app: App) => JSON.parse((await app.stored("selectedGoodsJson"))!);
const lastAsked = (app: App, where: typeof GOODS | typeof CATEGORIES) =>
  app.server.requestsTo(where).at(-1)!.query;

test("goods found by a keyword are ticked and handed to the form that asks", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await startPick(app, "pages/goodsSearch");
  await button(page, "搜索").tap();
  await expect(page.getByText("请输入搜索条件")).toBeVisible();
  for (const keyword of ["52度", "A&B=#", "52度"]) {
    await shown(page).getByRole("searchbox").fill(keyword);
    await button(page, "搜索").tap();
    await expect(title(page)).toHaveText("选择商品");
    await expect.poll(() => app.server.requestsTo(GOODS).at(-1)?.query["search_EQ_keyword"]).toBe(keyword);
    if (keyword === "52度") await rows(page).first().waitFor();
    await back(page);
    await expect(title(page)).toHaveText("搜索商品");
  }
  await expect(shown(page).locator(".search-his-item-text")).toHaveText(["52度", "A&B=#"]);

  await shown(page).getByText("52度").tap();
  await button(page, "确定").tap();
  await expect(page.getByText("请选择商品")).toBeVisible();
  expect(await storedGoods(app)).toEqual([]);
  await rows(page).nth(2).tap();
  await rows(page).nth(0).tap();
  await button(page, "确定").tap();
  await expect(title(page)).toHaveText("单据");

  const strong = app.server.db.goods.filter(
    ({ fullName, ispromotion }) => !ispromotion && /52度/.test(fullName),
  );
  const chosen = [strong[0]!, strong[2]!].map((goods) => ({
    id: goods["code"],
    imgUrl: goods["imgUrl"],
    fullname: goods["fullName"],
    model: "52度",
    basicUnitName: "瓶",
    specification: goods["specification"],
  }));
  expect(await storedGoods(app)).toEqual(chosen);
  expect(await pickAnswers(app)).toMatchObject([
    { chosen, goods: [{ id: strong[0]!["id"] }, { id: strong[2]!["id"] }] },
  ]);
});

test("a pick of several steps is cancelled only when its first step is left", async ({ app }) => {
  const { page } = app;
  await app.login("sales", "phone");
  await startPick(app, "pages/plangoodsinquiry", { isCamterial: "true" });
  await rows(page).first().tap();
  await button(page, "确定").waitFor();
  await backKey(page);
  await expect(page.locator(".page[data-page=SelectGoods]")).toHaveCount(0);
  await expect(title(page)).toHaveText("商品分类");
  expect(await pickAnswers(app)).toEqual([]);
  await back(page);
  await expect.poll(() => pickAnswers(app)).toEqual(["nothing"]);
});

test("what a keyword finds is narrowed by the filter, which shows that it is set", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/selectGoods", { fromSearch: "true", keyword: "老窖" });
  await expect(rows(page)).toHaveCount(4);
  await rows(page).first().tap();
  for (const brandMarked of [false, true]) {
    await shown(page).getByRole("button", { name: "筛选" }).tap();
    const filter = page.locator(".filter");
    const brand = filter.getByRole("button", { name: "泉城老窖" });
    await expect(brand).toHaveAttribute("aria-pressed", String(brandMarked));
    if (!brandMarked) await brand.tap();
    await filter.getByRole("button", { name: "1000ml" }).tap();
    await filter.getByRole("button", { name: "完成" }).tap();
    await expect(rows(page)).toHaveCount(brandMarked ? 4 : 2);
    await expect(shown(page).locator(".ticked")).toHaveCount(0);
    await expect(button(page, "筛选（已设置）")).toBeVisible();
  }
  expect(lastAsked(app, GOODS)).toMatchObject({ search_EQ_keyword: "老窖", "search_IN_brand.id": "brand1" });
});

test("a single choice answers at the first tap, with promotional goods on request", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/goodsListquery?type=indentPromotionAdded&selectMultip=false");
  await expect(shown(page).getByRole("tab")).toHaveText(["促销品"]);
  await button(page, "陈列物料").tap();
  await button(page, "查询").tap();
  await expect(rows(page)).toHaveCount(3);
  await expect(button(page, "确定")).toHaveCount(0);
  expect(lastAsked(app, GOODS)).toMatchObject({ search_EQ_ispromotion: "1" });

  // Coming back, the conditions still stand, and another page may have been asked for meanwhile.
  await back(page);
  await expect(conditions(page)).toHaveText("陈列物料");
  await button(page, "查询").tap();
  await rows(page).nth(1).tap();
  await expect(title(page)).not.toHaveText("选择商品");
  expect(await storedGoods(app)).toMatchObject([{ fullname: /^堆头地贴/ }]);
});

test("a query takes one condition of each kind, tapped or typed", async ({ app }) => {
  const { page } = app;
  const marked = shown(page).locator(".comColor");
  await app.login("sales");
  await app.openPage("pages/goodsListquery", { type: "goods" });
  await button(page, "查询").tap();
  await expect(page.getByText("请至少填写一项进行查询")).toBeVisible();

  for (const name of ["明湖春", "浓香高端酒", "泉城特曲", "38度"]) await button(page, name).tap();
  await shown(page).getByRole("tab", { name: "清香型" }).tap();
  await button(page, "清香中端酒").tap();
  await expect(conditions(page)).toHaveText(["泉城特曲", "38度", "清香中端酒"]);
  await expect(marked).toHaveText(["清香中端酒", "泉城特曲", "38度"]);

  const model = shown(page).getByPlaceholder("其他型号");
  await model.fill("42");
  await expect(conditions(page)).toHaveText(["泉城特曲", "清香中端酒", "42"]);
  await expect(marked).toHaveText(["清香中端酒", "泉城特曲"]);
  await model.fill("  ");
  await expect(conditions(page)).toHaveText(["泉城特曲", "清香中端酒"]);
  await model.fill("42");

  await button(page, "移除泉城特曲").tap();
  await expect(conditions(page)).toHaveText(["清香中端酒", "42"]);
  await expect(marked).toHaveCount(0);
  await button(page, "查询").tap();
  await expect(rows(page)).toHaveCount(1);
  expect(lastAsked(app, GOODS)).toMatchObject({ search_LIKE_model: "42", search_LIKE_specification: "" });

  await back(page);
  await button(page, "清空").tap();
  await expect(conditions(page)).toHaveCount(0);
  await expect(model).toHaveValue("");
});

test("a query fails without brands, but works without product lines", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  await app.openPage("pages/samplePicking");
  server.answer("HTTP_CUSTOMERS_REFER_PRODUCTLINE", { reply: { status: 0, msg: "产品线维护中" } });
  await app.openPage("pages/goodsListquery");
  await expect(page.getByText("产品线维护中")).toBeVisible();
  await expect(button(page, "明湖春")).toBeVisible();
  await back(page);

  server.answer("HTTP_CUSTOMERS_REFER_BRAND", { reply: { status: 0, msg: "品牌维护中" } });
  await app.openPage("pages/goodsListquery");
  await expect(page.getByText("品牌维护中")).toBeVisible();
  await expect(title(page)).toHaveText("单据");
});

test("one page both queries and lists, and back passes through both", async ({ app }) => {
  const { page } = app;
  await app.login("sales", "phone");
  await app.openPage("pages/samplePicking");
  await app.openPage("pages/selectGoodsInSinglePage", { from: "list", itemId: "series1" });
  await button(page, "明湖春").tap();
  await expect.poll(() => app.lastRequest(GOODS)?.query["search_EQ_goodsCategory.id"]).toBe("series1");
  await button(page, "查询").tap();
  await expect(rows(page)).toHaveCount(4);
  expect(lastAsked(app, GOODS)).not.toHaveProperty(["search_EQ_goodsCategory.id"]);
  await back(page);
  await expect(conditions(page)).toHaveText("明湖春");
  await button(page, "查询").tap();
  await rows(page).first().tap();
  await button(page, "确定").tap();
  await expect(title(page)).toHaveText("单据");
  const [first] = await storedGoods(app);
  expect(Object.keys(first)).toEqual(["id", "fullname", "code", "imgUrl"]);

  await app.openPage("pages/selectGoodsInSinglePage", { type: "goods" });
  await backKey(page);
  await expect(title(page)).toHaveText("搜索商品");
});

test("categories are browsed by tabs and stay as they were left", async ({ app }) => {
  const { page, server } = app;
  const tab = (name: string) => shown(page).getByRole("tab", { name });
  await app.login("sales");
  await app.openPage("pages/goodsinquiry");
  await expect(rows(page)).toHaveText(["浓香高端酒", "浓香光瓶酒", "浓香定制酒"]);
  expect(server.requestsTo(CATEGORIES).map(({ query }) => query)).toEqual([
    { search_EQ_nodeLevel: "0", search_EQ_ispromotion: "0", page: "0", size: "999" },
    { search_EQ_parentId: "category1", page: "0", size: "999" },
  ]);
  server.answer(CATEGORIES, { reply: { content: [] } });
  await tab("酱香型").tap();
  await expect(shown(page).getByText("暂无数据")).toBeVisible();
  server.answer(CATEGORIES, { status: 500, reply: { respmsg: JSON.stringify({ msg: "分类同步中" }) } });
  await tab("浓香型").tap();
  await expect(page.getByText("分类同步中")).toBeVisible();
  await tab("清香型").tap();
  await rows(page).first().tap();
  await expect(rows(page)).toHaveCount(3);
  expect(lastAsked(app, GOODS)).toMatchObject({ "search_EQ_goodsCategory.id": "series2" });
  await button(page, "搜索").tap();
  await expect(title(page)).toHaveText("搜索商品");
  await back(page);
  await rows(page).first().tap();
  await expect(button(page, "搜索"), "it would drop the ticks").toHaveCount(0);

  const asked = server.requestsTo(CATEGORIES).length;
  await back(page);
  await expect(tab("清香型")).toHaveAttribute("aria-selected", "true");
  await expect(rows(page)).toHaveCount(2);
  expect(server.requestsTo(CATEGORIES)).toHaveLength(asked);

  const loadAnew = () =>
    page.evaluate(() =>
      (window as unknown as { __app: { refreshPage(name: string): void } }).__app.refreshPage(
        "pages/goodsinquiry",
      ),
    );
  server.answer(CATEGORIES, { status: 502 });
  await loadAnew();
  await expect(shown(page).getByText("加载失败")).toBeVisible();
  await expect(tab("清香型")).toHaveAttribute("aria-selected", "true");
  await loadAnew();
  await expect(tab("浓香型")).toHaveAttribute("aria-selected", "true");
  await expect(rows(page)).toHaveCount(3);
});

test("a plan chooses a category, or goods within it", async ({ app }) => {
  const { page } = app;
  await app.login("sales", "phone");
  await startPick(app, "pages/plangoodsinquiry");
  await rows(page).first().waitFor();
  // A search would find goods, which are no answer here.
  await expect(button(page, "搜索商品")).toHaveCount(0);
  await rows(page).nth(1).tap();
  await expect(title(page)).toHaveText("单据");
  expect(await pickAnswers(app)).toEqual([
    { category: { id: "series4", code: "series4", name: "浓香光瓶酒" } },
  ]);

  await app.openPage("pages/plangoodsinquiry?isCamterial=true&type=DeliveryPlanController&selectMultip=true");
  await rows(page).first().tap();
  await expect(button(page, "确定")).toBeVisible();
  await back(page);
  await expect(title(page)).toHaveText("商品分类");
  await rows(page).first().tap();
  await button(page, "确定").waitFor();
  await backKey(page);
  await expect(title(page)).toHaveText("搜索商品");
});

test("the filter of the promotional categories narrows the goods listed next", async ({ app }) => {
  const { page } = app;
  await app.login("sales", "phone");
  await app.openPage("pages/promotioninquiry");
  await rows(page).first().tap();
  await expect(rows(page)).toHaveText([/^泉城老窖品鉴装/]);
  expect(lastAsked(app, GOODS)).not.toHaveProperty(["search_IN_productLine.id"]);
  await backKey(page);
  await expect(title(page)).toHaveText("促销品分类");

  await button(page, "筛选").tap();
  await page.locator(".filter").getByRole("button", { name: "高端酒" }).tap();
  await page.locator(".filter").getByRole("button", { name: "完成" }).tap();
  await rows(page).first().tap();
  await expect.poll(() => lastAsked(app, GOODS)["search_IN_productLine.id"]).toBe("line1");
});

test("a long list shows an end text, a short one doesn't", async ({ app }) => {
  const { page, server } = app;
  const pages = () => server.requestsTo(GOODS).map(({ query }) => Number(query["page"]));
  const toEnd = () =>
    shown(page)
      .locator(".page-content")
      .evaluate((list) => list.scrollTo(0, list.scrollHeight));
  await app.login("sales");
  await app.openPage("pages/selectGoods", { itemId: "series1" });
  await expect.poll(pages).toEqual([0, 1]);
  await expect(shown(page).getByText("加载中")).toHaveCount(0);
  await expect(page.getByText("没有更多数据了")).toHaveCount(0);

  await app.openPage("pages/selectGoods");
  await rows(page).first().waitFor();
  await expect(async () => {
    await toEnd();
    await expect(page.getByText("没有更多数据了")).toBeVisible({ timeout: 200 });
  }).toPass();
  expect(pages()).toEqual([0, 1, 0, 1, 2]);
  await expect(rows(page)).toHaveCount(server.db.goods.filter(({ ispromotion }) => !ispromotion).length);
});
