/** What the pickers ask the services, to the letter, and when they don't ask at all. */
import { type App, expect, test } from "../support/app";

const searchField = ({ page }: App) => page.locator(".page-current").getByRole("searchbox");
const rows = ({ page }: App) => page.locator(".page-current .row");

/** What the services have been asked since, in addresses or bodies. */
const asked = ({ server }: App, since: number): object[] =>
  server.requests.slice(since).map(({ method, query, body }) => (method === "GET" ? query : body));

const TAX_TYPES = "64777732-e293-47da-8cb0-d83d313c56c2";

interface Case {
  picker: string;
  type: string;
  query?: object;
  first: object;
  /** After "酒" has been typed. */
  search: object;
}

const CASES: Case[] = [
  {
    picker: "newAgentOptions",
    type: "staffUserId",
    first: { page: "0", size: "15", inputStr: "", url: "zeb-base/base/person-posts/find-person-refer" },
    search: { page: "0", size: "15", inputStr: "%酒%", url: "zeb-base/base/person-posts/find-person-refer" },
  },
  {
    picker: "newAgentOptions",
    type: "parentId",
    first: { page: "0", size: "100", search_EQ_isEnable: "1" },
    search: { page: "0", size: "100", search_EQ_isEnable: "1", search_LIKE_name: "%酒%" },
  },
  {
    picker: "newAgentGoodOptions",
    type: "custdoc",
    query: {
      searchParams: { "search_EQ_custDoc.code": "VH003", search_EQ_isEnable: 1, terminalId: undefined },
    },
    first: { "search_EQ_custDoc.code": "VH003", search_EQ_isEnable: "1" },
    search: {
      "search_EQ_custDoc.code": "VH003",
      search_EQ_isEnable: "1",
      search_LIKE_name: "%酒%",
      page: "0",
      size: "2000",
    },
  },
  {
    picker: "newAgentGoodOptions",
    type: "market_areas",
    first: { "search_IN_parent.code": "021201" },
    search: { "search_IN_parent.code": "021201", search_LIKE_name: "%酒%", page: "0", size: "2000" },
  },
  {
    picker: "newAgentGoodOptions",
    type: "getDealGoods",
    query: { searchParams: { organzationId: "org0212", terminalStoreId: "outlet10001" } },
    first: { page: "0", size: "350", search_EQ_isEnable: "1", "search_EQ_organization.id": "org0212" },
    search: {
      page: "0",
      size: "350",
      search_EQ_isEnable: "1",
      "search_EQ_organization.id": "org0212",
      "search_LIKE_productInfo.description": "%酒%",
    },
  },
  {
    picker: "newAgentGoodOptionsPost",
    type: "taxtype",
    query: { searchParams: { size: 30 } },
    first: { page: 0, size: 30, "search_EQ_custDoc.id": TAX_TYPES },
    search: { search_LIKE_name: "%25酒%25", page: 0, size: 20 },
  },
  {
    picker: "NewActivityOptions",
    type: "taxtype",
    first: { page: "0", size: "25", "search_EQ_custDoc.id": TAX_TYPES },
    search: { search_LIKE_name: "%酒%", page: "0", size: "100" },
  },
];

test("each picker asks and searches in its own way", async ({ app }) => {
  await app.login("region");
  for (const { picker, type, query, first, search } of CASES) {
    const { length } = app.server.requests;
    await app.openPage(`corpPages/${picker}?type=${type}`, query);
    const expectAsked = (question: object) =>
      expect.poll(() => asked(app, length), { message: `${picker} ${type}` }).toContainEqual(question);
    await expectAsked(first);
    await searchField(app).fill("酒");
    await expectAsked(search);
  }
});

test("goods to pay out aren't asked for without a business unit", async ({ app, server }) => {
  await app.login("sales");
  for (const [organzationId, requests] of [
    ["", 0],
    ["org0212", 1],
  ] as const) {
    await app.openPage("corpPages/newAgentGoodOptions?type=getDealGoods", {
      searchParams: { organzationId },
    });
    await app.idle();
    await expect.poll(() => server.requestsTo("HTTP_REF_DEAL_GOODS")).toHaveLength(requests);
  }
});

test("the reference picker caches its replies", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  const open = async () => {
    await app.openPage("corpPages/newAgentOptions?type=brandId");
    await expect(rows(app)).toHaveCount(server.db.brands.length);
  };
  await open();
  await searchField(app).fill("泉城");
  await expect(rows(app)).toHaveCount(2);
  await searchField(app).fill("");
  await expect(rows(app)).toHaveCount(server.db.brands.length);
  await page.locator(".page-current").getByRole("button", { name: "返回" }).tap();
  await open();
  expect(server.requestsTo("HTTP_CUSTOMERS_REFER_BRAND")).toHaveLength(2);
});

test("after a search without results, a dealer created since is found", async ({ app, server }) => {
  await app.login("sales");
  await app.openPage("corpPages/newAgentOptions?type=customerId");
  await expect(rows(app).first()).toBeVisible();
  await searchField(app).fill("新开业");
  await expect(app.shown).toContainText("暂无数据");
  server.db.customers[0]!["name"] = "新开业商贸有限公司";
  await app.openPage("corpPages/newAgentOptions?type=customerId&again");
  await searchField(app).fill("新开业");
  await expect(rows(app)).toHaveText(["新开业商贸有限公司"]);
});

test("empty results and failed loads", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  const empty = page.locator(".page-current").getByText("暂无数据");
  await app.openPage("corpPages/newAgentOptions?type=brandId");
  await expect(rows(app)).toHaveCount(server.db.brands.length);
  await searchField(app).fill("没有");
  await expect(empty).toBeVisible();

  await app.openPage("corpPages/newAgentGoodOptionsPost?type=cmaterialid");
  await expect(rows(app).first()).toBeVisible();
  await searchField(app).fill("没有");
  await expect(empty).toBeVisible();

  // A whole list stays when a keyword finds nothing.
  await app.openPage("corpPages/newAgentGoodOptions?type=knowstore");
  await expect(rows(app)).toHaveCount(6);
  await searchField(app).fill("没有");
  await expect.poll(() => server.requests.at(-1)!.query["search_LIKE_name"]).toBe("%没有%");
  await expect(page.locator(".page-current [aria-busy=true]")).toHaveCount(0);
  await expect(rows(app)).toHaveCount(6);

  // An emptied field leaves what was found last.
  await app.openPage("corpPages/NewActivityOptions?type=brandId");
  await searchField(app).fill("泉城");
  await expect(rows(app)).toHaveCount(2);
  const { length } = server.requests;
  await searchField(app).fill("");
  await expect(rows(app)).toHaveCount(2);
  expect(server.requests).toHaveLength(length);
  // An emptied field drops the empty state of the last search.
  await searchField(app).fill("没有");
  await expect(empty).toBeVisible();
  await searchField(app).fill("");
  await expect(rows(app)).toHaveCount(server.db.brands.length);

  server.answer("HTTP_KNOWLEDGE_STORELIST", { status: 502 });
  await app.openPage("corpPages/newAgentOptions?type=knowstore");
  await page.locator(".page-current").getByRole("button", { name: "重新加载" }).tap();
  await expect(rows(app)).toHaveCount(6);
  await expect(page.locator(".toast")).toHaveCount(0);
});
