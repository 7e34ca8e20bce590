/** Choosing options: what the services are asked, what the user sees and what the opener gets. */
import type { Page } from "@playwright/test";
import { type App, expect, shown, test } from "../support/app";
import { pickAgain, pickAnswers } from "./opener";

const options = (page: Page) => shown(page).locator(".row-title");
const option = (page: Page, text: string) => shown(page).locator(".row", { hasText: text }).first();
const searchField = (page: Page) => shown(page).getByRole("searchbox");
const confirm = (page: Page) => shown(page).getByRole("button", { name: "确定" });

const opened = (app: App) => app.openPage("pages/samplePicking");

/** Opens a picker as its openers do, and waits for its options. */
async function pick(app: App, address: string, query: object): Promise<void> {
  await pickAgain(app, `corpPages/${address}`, query);
  await options(app.page).first().waitFor();
}

const toEnd = (page: Page) =>
  shown(page)
    .locator(".page-content")
    .evaluate((content) => content.scrollTo(0, content.scrollHeight));

const names = (count: number, prefix: string) =>
  Array.from({ length: count }, (_, index) => ({
    id: `${prefix}${index}`,
    code: `${index}`,
    name: `${prefix}${index}`,
  }));

test("the opener gets the chosen option, each kind in its own form", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  await opened(app);
  const [customer] = server.db.customers;
  const [material] = server.db.goods;
  const cases: [picker: string, query: object, answer: object, without?: string[]][] = [
    [
      "newAgentOptions",
      { type: "ccustid", selectedTag: "row-1" },
      {
        selectedTag: "row-1",
        id: customer!["code"],
        name: customer!["name"],
        text: customer!["name"],
        channelTypeId: customer!["channelTypeId"],
        customerLevelName: customer!["customerLevelName"],
        item: customer,
        ext: "",
      },
    ],
    [
      "newAgentOptions",
      { type: "pk_sendtype" },
      { extOne: "1001AKtransportMode01" },
      ["selectedTag", "item"],
    ],
    ["newAgentOptions", { type: "pk_org_credit" }, { id: "1001AK0212", code: "C0212" }],
    [
      "newAgentOptions",
      { type: "sendplace", organizationCode: "0212", custCode: "KH10001", pk_transporttype: "1001AK01" },
      { id: "1001AKplace02120", text: "济南中心仓" },
    ],
    [
      "newAgentGoodOptions",
      { type: "getProductInfo" },
      {
        ...{ id: material!["id"], name: material!["name"], price: material!["price"] },
        ...{ unitName: "瓶", specification: material!["specification"] },
      },
    ],
    ["newAgentGoodOptions", { type: "getCustomersList" }, { id: customer!["id"] }, ["detailAddr"]],
    ["newAgentGoodOptionsPost", { type: "cmaterialid" }, { model: material!["model"] }, ["name", "price"]],
    [
      "NewActivityOptions",
      { type: "payObjName", selectedTag: "payee", index: 2, payObjectTypeCode: "01" },
      { selectedTag: "payee", index: 2, payObjectTypeCode: "01", item: { list: "supplier" } },
      ["name"],
    ],
  ];
  for (const [picker, query, answer, without = []] of cases) {
    await pick(app, picker, query);
    await options(page).first().tap();
    await expect(shown(page)).toHaveAttribute("data-page", "samplePicking");
    const got = (await pickAnswers(app)).at(-1) as object;
    expect(got).toMatchObject({ ...answer, type: (query as { type: string }).type });
    expect(Object.keys(got).filter((field) => without.includes(field))).toEqual([]);
  }
});

test("options of one name can be told apart", async ({ app, server }) => {
  const [person, namesake] = server.db.persons;
  const [goods, stronger] = server.db.goods;
  namesake!["name"] = person!["name"];
  stronger!["name"] = goods!["name"];
  await app.login("sales");
  await opened(app);
  await pick(app, "NewActivityOptions", { type: "payObjPerson" });
  await option(app.page, `${namesake!["code"]} · ${namesake!["departmentName"]}`).tap();
  await expect.poll(() => pickAnswers(app)).toMatchObject([{ id: namesake!["id"] }]);
  await pick(app, "newAgentGoodOptions", { type: "getProductInfo" });
  await expect(shown(app.page).locator(".row-line")).toHaveText(
    [goods, stronger].map((one) => [one!["code"], one!["model"], one!["specification"]].join(" · ")),
  );

  const [first, ...others] = names(16, "品牌");
  server.db.brands = [first!, ...others.slice(0, -1), { ...others.at(-1)!, name: first!.name }];
  await pick(app, "newAgentOptions", { type: "brandId" });
  await expect(shown(app.page).locator(".row-line")).toHaveCount(0);
  await toEnd(app.page);
  await expect(shown(app.page).locator(".row-line")).toHaveText(["0", "15"]);
});

test("a picker left without a choice answers nothing, and a second tap hands back nothing more", async ({
  app,
}) => {
  const { page } = app;
  await app.login("sales");
  await opened(app);
  await pick(app, "newAgentOptions", { type: "brandId" });
  await shown(page).getByRole("button", { name: "返回" }).tap();
  await expect.poll(() => pickAnswers(app)).toEqual(["nothing"]);

  await pick(app, "newAgentOptions", { type: "brandId" });
  await options(page)
    .first()
    .evaluate((row) => {
      (row as HTMLElement).click();
      (row as HTMLElement).click();
    });
  await expect.poll(() => pickAnswers(app)).toHaveLength(2);
  await expect(shown(page)).toHaveAttribute("data-page", "samplePicking");
});

test("the user's own credit domain is found on a later page", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  const others = names(20, "信用域").map((one) => ({ ...one, list: "creditDomain" }));
  const archive = server.db.pickerOptions.find(({ list }) => list === "creditDomain")!["custDoc"];
  server.db.pickerOptions.unshift(...others.map((one) => ({ ...one, custDoc: archive })));
  await opened(app);
  await pick(app, "newAgentOptions", { type: "pk_org_credit" });
  await expect(options(page)).toHaveCount(1);
});

test("a multiple answer holds what is ticked, also what a search has hidden", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  server.db.customers = names(40, "经销商").map((one) => ({ ...one, channelTypeCode: "01", isEnable: 1 }));
  await opened(app);
  // Chosen before: one on the list, one that no longer is.
  await pick(app, "newAgentOptions", {
    type: "customerId",
    mulit: true,
    selectValue: { id: "经销商3,经销商99" },
  });
  await expect(shown(page).locator(".ticked")).toHaveCount(1);
  await toEnd(page);
  await option(page, "经销商20").tap();
  await option(page, "经销商1").tap();
  await option(page, "经销商2").tap();
  await option(page, "经销商2").tap();
  await confirm(page).tap();
  await expect.poll(() => pickAnswers(app)).toMatchObject([{ multi: true, id: "经销商1,经销商3,经销商20" }]);

  // An earlier choice can be taken back.
  await pick(app, "newAgentOptions", { type: "customerId", mulit: true, selectValue: { id: "经销商3" } });
  await option(page, "经销商1").tap();
  await option(page, "经销商3").tap();
  await searchField(page).fill("经销商3");
  await option(page, "经销商30").tap();
  await confirm(page).tap();
  const [, second] = (await pickAnswers(app)) as { id: string; name: string; data: object[] }[];
  expect(second).toMatchObject({ id: "经销商1,经销商30", code: "1,30", name: "经销商1,经销商30" });
  expect(second!.data).toContainEqual({ id: "经销商30", code: "30", text: "经销商30", name: "经销商30" });

  await pick(app, "newAgentGoodOptionsPost", {
    type: "goods_categorys",
    mulit: true,
    selectValue: "category2",
  });
  await expect(shown(page).locator(".ticked")).toHaveCount(1);
  await option(page, "清香型").tap();
  await confirm(page).tap();
  const third = { type: "goods_categorys", multi: true, data: [], id: "", code: "", text: "" };
  expect((await pickAnswers(app))[2]).toEqual(third);
});

test("a search before the first list has arrived keeps the earlier choice", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  await opened(app);
  server.answer("HTTP_POS_CONDITION", { status: 500 });
  await pickAgain(app, "corpPages/newAgentGoodOptions", {
    type: "productCategoryId",
    mulit: true,
    selectValue: "category1,category4",
  });
  await expect(shown(page)).toContainText("加载失败");
  await searchField(page).fill("酱香型");
  await option(page, "酱香型").tap();
  await confirm(page).tap();
  await expect.poll(() => pickAnswers(app)).toMatchObject([{ name: "浓香型,促销品,酱香型" }]);
});

test("a thousand options open as fast as ten, and all of them count", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  server.db.goods = names(999, "商品").map((one) => ({ ...one, fullName: one.name }));
  await opened(app);
  await pick(app, "newAgentGoodOptions", { type: "goods", mulit: true, selectValue: "商品900" });
  expect(await options(page).count()).toBeLessThan(100);
  await toEnd(page);
  await searchField(page).fill("商品9");
  await expect(options(page).first()).toHaveText("商品9");
  await expect(options(page).first()).toBeInViewport();
  expect(await options(page).count()).toBeLessThan(100);
  await option(page, "商品91").tap();
  await confirm(page).tap();
  await expect.poll(() => pickAnswers(app)).toMatchObject([{ id: "商品91,商品900" }]);
});

test("the results match the last keyword, however late the replies come", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  await opened(app);
  const pickers: [
    picker: string,
    type: string,
    where: "HTTP_CUSTOMERS_GOODS" | "POST HTTP_CUSTOMERS_GOODS" | "HTTP_INDENT_REFER_MATERIAL",
  ][] = [
    ["newAgentOptions", "goods", "HTTP_CUSTOMERS_GOODS"],
    ["newAgentGoodOptions", "goods", "HTTP_CUSTOMERS_GOODS"],
    ["newAgentGoodOptionsPost", "goods", "POST HTTP_CUSTOMERS_GOODS"],
    ["NewActivityOptions", "cmaterialid", "HTTP_INDENT_REFER_MATERIAL"],
  ];
  for (const [picker, type, where] of pickers) {
    // Unpaged, or the request for a further page could be the one that is held.
    await pick(app, picker, { type, pageable: false });
    const held = server.hold(where);
    const before = server.requestsTo(where).length;
    await searchField(page).fill("泉城");
    await expect.poll(() => server.requestsTo(where).length).toBe(before + 1);
    await searchField(page).fill("明湖春");
    await expect(options(page).first()).toHaveText(/明湖春/);
    const arrived = page.waitForEvent("requestfinished");
    await held.release();
    await arrived;
    await expect(options(page).filter({ hasNotText: "明湖春" })).toHaveCount(0);
    await shown(page).getByRole("button", { name: "返回" }).tap();
  }
});

test("the answer fills the field of the form that opened the picker", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  const settings = { busiObject: "visitDisplayCheck", templateType: "mob-edit" };
  await app.openPage("pages/sampleForm", { settings });
  await shown(page).getByRole("tab", { name: "品项陈列" }).tap();
  const category = shown(page).locator('[name="visitItemDisplay_categoryId_Name"]').first();
  await category.tap();
  await option(page, "清香型").tap();
  await expect(category).toHaveText("清香型");
});

test("the allowed goods stand beside those of earlier activities, and all goods can be searched", async ({
  app,
}) => {
  const { page, server } = app;
  await app.login("sales");
  server.db.pickerOptions = server.db.pickerOptions.filter(({ dr }) => dr !== 1);
  await opened(app);
  await pick(app, "newAgentOptions", { type: "activityGoodsFilter", filterData: "apply1" });
  const allowed = await options(page).count();
  const search = shown(page).getByRole("button", { name: "搜索" });
  await search.tap();
  await expect(page.locator(".toast")).toHaveText(/请输入搜索内容/);
  await expect(options(page)).toHaveCount(allowed);

  await searchField(page).fill("千佛陈酿");
  await search.tap();
  await expect(options(page).first()).toHaveText(/千佛陈酿/);
  await shown(page).getByRole("tab", { name: "历史商品" }).tap();
  await expect(options(page)).toHaveCount(0);
  await expect(search).toHaveCount(0);
  await expect(shown(page).getByText("暂无数据")).toBeVisible();
  await shown(page).getByRole("tab", { name: "允销商品" }).tap();
  await options(page).first().tap();
  await expect.poll(() => pickAnswers(app)).toMatchObject([{ unitName: "瓶", price: expect.any(Number) }]);
});

test("the compact pickers have fewer kinds and smaller answers", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  await opened(app);
  await page.evaluate(() => {
    (window as unknown as { __app: { rest: { isMin: boolean } } }).__app.rest.isMin = true;
  });
  const cases: [picker: string, kind: string, answer: object][] = [
    ["newAgentOptions", "brandId", { type: "brandId", ext: "" }],
    ["newAgentGoodOptions", "getSubject", { type: "getSubject", ext: "", organizationId: "org0212" }],
  ];
  for (const [picker, type, answer] of cases) {
    await pick(app, picker, { type });
    const text = await options(page).first().textContent();
    await options(page).first().tap();
    await expect(shown(page)).toHaveAttribute("data-page", "samplePicking");
    const strings = { id: expect.any(String), code: expect.any(String), text };
    expect((await pickAnswers(app)).at(-1)).toEqual({ ...answer, ...strings });
  }
  expect(server.requestsTo("HTTP_VISIT_GETSUBJECT")).toHaveLength(1);

  await app.openPage("corpPages/newAgentOptions?type=customerId");
  await expect(shown(page)).toContainText(/请选择.*暂无数据/s);
  expect(server.requestsTo("HTTP_POS_SUPPLY_DEALER")).toHaveLength(0);
});
