import { settings } from "#core/config";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";

const field = (app: App) => app.page.locator(".page-current").getByRole("searchbox");

async function search(app: App, keyword: string): Promise<void> {
  await field(app).fill(keyword);
  await field(app).press("Enter");
}

const GROUP = settings.groupPurchaseChannelId;
const BY_NAME = {
  page: "0",
  size: "15",
  value: "",
  search_type: "2",
  sort: "ts,desc",
  search_LIKE_remark: "",
};

interface Case {
  listType: string;
  selfPid?: string;
  keyword: string;
  service: Parameters<App["server"]["requestsTo"]>[0];
  query: Record<string, string>;
  shows: string;
  leadsTo: { url: unknown; query?: object };
}

const CASES: Case[] = [
  {
    listType: "applyClientType",
    keyword: "SQ10102",
    service: "HTTP_CUSTOMERS_APPLY_GETLIST",
    query: { ...BY_NAME, search_name_union: "SQ10102" },
    shows: "审批中",
    leadsTo: {
      url: "pages/clienteleApplyMessage?customerId=application102&code=SQ10102",
      query: { isFilter: true },
    },
  },
  {
    listType: "potentialClientType",
    keyword: "QZ10101",
    service: "HTTP_CUSTOMERS_POTENTIAL_GETLIST",
    query: { ...BY_NAME, search_name_union: "QZ10101" },
    shows: "QZ10101",
    leadsTo: {
      url: "pages/clienteleProspectiveMessage",
      query: { customerId: "prospect101", isFilter: true },
    },
  },
  {
    listType: "clientTransferApplyType",
    keyword: "产假",
    service: "HTTP_CUSTOMER_TRANSFER_LIST",
    query: { page: "0", size: "10", search_LIKE_remark: "%产假%" },
    shows: "产假期间代管",
    leadsTo: { url: expect.stringContaining("clientTransferMessage?customerId=transfer102") },
  },
  {
    listType: "TerminalType",
    selfPid: "202",
    keyword: "老王",
    service: "HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL",
    query: {
      page: "0",
      size: "50",
      search_LIKE_name: "",
      search_LIKE_terminalname: "%老王%",
      search_NOTEQ_ext27: GROUP,
    },
    shows: "老王",
    leadsTo: {
      url: "pages/posadjustdetail",
      query: { posId: "XY112", selfPid: "202" },
    },
  },
  {
    listType: "TerminalType",
    keyword: "老王",
    service: "HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL",
    query: { value: "", search_name_union: "", search_LIKE_remark: "", search_LIKE_terminalname: "%老王%" },
    shows: "老王",
    leadsTo: { url: expect.stringContaining("posadjustdetail") },
  },
  {
    listType: "posTerminalType",
    keyword: "老王",
    service: "HTTP_POS_GETLIST",
    query: { value: "", search_LIKE_name: "%老王%" },
    shows: "老王",
    leadsTo: { url: "pages/posterminaldetail" },
  },
  {
    listType: "DisplayAdjustFindTreminal",
    keyword: "",
    service: "HTTP_POS_STORE_AGREE",
    query: { page: "0", size: "50" },
    shows: "CL20",
    leadsTo: { url: "pages/posdisplayadjustdetail", query: { storeAdjustId: "CL101" } },
  },
  {
    listType: "lineListType",
    keyword: "泉城路",
    service: "HTTP_ROUTES_ROUTES",
    query: { page: "0", size: "15", search_LIKE_name: "%泉城路%" },
    shows: "泉城路线",
    leadsTo: { url: "pages/lineMaintainDetail", query: { id: "route101" } },
  },
];

for (const { listType, selfPid, keyword, service, query, shows, leadsTo } of CASES)
  test(`the search of ${listType}${selfPid ? ` in module ${selfPid}` : ""} asks its service and opens its page`, async ({
    app,
    server,
  }) => {
    await app.login("sales");
    await app.openPage(`pages/clienteleSearch?listType=${listType}`, { selfPid });
    await search(app, keyword || server.db.displayAgreements[0]!["terminalname"]);
    await expect(app.rows.first()).toContainText(shows);
    await app.picture(`search-${listType}`);
    expect(server.requestsTo(service)[0]!.query).toMatchObject(query);
    await app.rows.first().tap();
    await expect.poll(() => app.opened()).toMatchObject(leadsTo);
  });

test("an agreement opens once, with its own terminal's type and grade", async ({ app, server }) => {
  const { page } = app;
  await app.login("sales");
  await app.openPage("pages/clienteleSearch?listType=TerminalType", { selfPid: "202" });
  const context = () => page.evaluate(() => atob(localStorage.getItem("chanalSeniorTerminalType") ?? ""));
  await page.evaluate(() => localStorage.setItem("chanalSeniorTerminalType", btoa("{}")));
  await search(app, "老王");
  server.answer("HTTP_POS_GETDETAIL", { reply: { status: 0, msg: "终端不存在" } });
  await app.rows.first().tap();
  await expect(page.getByText("终端不存在")).toBeVisible();
  expect(await context()).toBe("{}");

  const outlet = Object.assign(server.db.outlets[11]!, { applyTypeId: "banquet" });
  const terminal = server.hold("HTTP_POS_GETDETAIL");
  await app.rows.first().tap();
  await terminal.arrived;
  await app.rows.first().tap({ force: true });
  await terminal.release();
  await expect.poll(() => app.opened()).toMatchObject({ query: { posId: "XY112" } });
  expect(JSON.parse(await context())).toEqual({
    chanalType: outlet["canalTypeId"],
    seniorTerminalType: outlet["seniorTerminalTypeId"],
    terminalGradeId: outlet["terminalGradeId"],
    actScheme: "banquet",
  });
  expect(server.requestsTo("HTTP_POS_GETDETAIL")).toHaveLength(2);
});

test("a typed search finds all of the client firm's customers, any other those of the user's areas", async ({
  app,
  server,
}) => {
  await app.login("sales");
  await app.openPage("pages/clienteleSearch?listType=clenteleListType");
  const asked = (key: "HTTP_CUSTOMER_FIND_All" | "HTTP_CUSTOMERAREA_ALLCUSTOMERAREA") =>
    server.requestsTo(key).map(({ query }) => `${query["search_LIKE_name"]} ${query["page"]}`);
  await search(app, "商贸");
  await expect(app.rows.first()).toContainText("商贸");
  expect([asked("HTTP_CUSTOMER_FIND_All"), asked("HTTP_CUSTOMERAREA_ALLCUSTOMERAREA")]).toEqual([
    ["%商贸% 0"],
    [],
  ]);

  await app.openPage("pages/clienteleSearch?listType=clenteleListType");
  await app.page.locator(".page-current").getByRole("button", { name: "商贸" }).tap();
  await expect(app.rows.first()).toContainText("商贸");
  expect([asked("HTTP_CUSTOMER_FIND_All").length, asked("HTTP_CUSTOMERAREA_ALLCUSTOMERAREA")]).toEqual([
    1,
    ["%商贸% 0"],
  ]);
});

test("an agreement doesn't open once its search was left", async ({ app, server }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/clienteleSearch?listType=TerminalType", { selfPid: "202" });
  await search(app, "老王");
  const terminal = server.hold("HTTP_POS_GETDETAIL");
  await app.rows.first().tap();
  await terminal.arrived;
  await onPhone(app.page, "pressBack");
  await app.expectPage("pages/home");
  await terminal.release();
  await app.idle();
  expect(await app.address()).toBe("pages/home");
});
