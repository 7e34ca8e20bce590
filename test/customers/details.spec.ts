/** The details of customers, prospects and applications, and the lists that lead to them. */
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { showTab, tap, tapLast } from "../support/steps";

const card = (app: App, title: string) => app.shown.locator("section", { hasText: title });

test("a retailer's tabs load when they are tapped, and a failure offers a retry", async ({ app, server }) => {
  await app.login("sales");
  await tap(app, "零售商");
  await app.rows.filter({ hasText: "KH10002" }).tap();
  await expect(app.shown).toContainText("是否配送否");
  const { mobile, detailAddr } = server.db.customers[1]!;
  await expect(app.shown.getByRole("link", { name: mobile })).toHaveAttribute("href", `tel:${mobile}`);
  expect(server.requestsTo("HTTP_CUSTOMER_APPALTERS")).toEqual([]);

  await showTab(app, "动态");
  await expect(card(app, "变更记录").locator(".row")).toHaveCount(2);
  await expect(card(app, "变更记录")).toContainText(`无 → ${detailAddr}`);
  await tap(app, "全部 3 条拜访记录");
  await expect(app.rows).toHaveCount(3);
  await app.rows.first().tap();
  await app.expectPage("pages/scheduleVisitMessage");
  await tap(app, "返回");
  await app.expectPage("pages/clienteleProspectiveVisit");

  await app.openPage("pages/clienteleMessage", { customerId: "customer10002" });
  server.answer("HTTP_CUSTOMERS_DETAIL_SALES_REPORTS", { status: 500 });
  await showTab(app, "相关");
  await card(app, "销量上报").getByRole("button", { name: "重新加载" }).tap();
  await expect(card(app, "销量上报").locator(".row")).toHaveCount(2);
  expect(server.requestsTo("HTTP_CUSTOMERS_REFER_GETHOSTAPPLY").map(({ query }) => query)).toEqual([
    { customerId: "customer10002", page: "0", size: "2" },
  ]);

  server.answer("HTTP_CUSTOMER_APPALTERS", { status: 500 });
  await showTab(app, "交易");
  await tap(app, "重新加载");
  await expect(app.shown).toContainText("本月出库");
});

test("a dealer has no menu, and without an ERP id no trading request", async ({ app, server }) => {
  await app.login("sales");
  server.db.customers[0]!["kqcustomer_id"] = null;
  // Without the template table, the code in the customer's record chooses the layout.
  server.answer("HTTP_CUSTOMERS_GETCHNLTEMP", { status: 500 });
  await tap(app, /^客户$/);
  await app.rows.filter({ hasText: "KH10001" }).tap();
  await expect(app.shown).toContainText("纳税人识别号");
  await expect(app.button("更多操作")).toHaveCount(0);
  await showTab(app, "交易");
  await expect(app.shown).toContainText("暂无数据");
  expect(server.requestsTo("HTTP_CUSTOMER_APPALTERS")).toEqual([]);

  await app.shown.locator(".customer-address").tap();
  await app.expectPage("pages/mapposition");
  await tap(app, "返回");
  await expect(app.shown).toContainText("业务关系");
  await tap(app, "返回");
  await app.expectPage("pages/clientele");
});

test("a prospect and a free application are deleted after a question", async ({ app }) => {
  await app.login("sales");
  for (const [list, code, yes] of [
    ["pages/clienteleProspective", "QZ10101", "删除"],
    ["pages/clienteleApply", "SQ10101", "确定"],
  ] as const) {
    await app.openPage(list);
    await app.rows.filter({ hasText: code }).tap();
    await tap(app, "更多操作");
    await tapLast(app, "删除");
    await app.page.getByRole("alertdialog").getByRole("button", { name: yes }).tap();
    await app.expectPage(list);
    await expect(app.rows.first()).toContainText(code.replace(/1$/, "2"));
  }
  expect(app.sent("POST HTTP_CUSTOMERS_DELETE")).toEqual([{ ids: "prospect101" }, { ids: "application101" }]);
});

test("a prospect that a colleague has converted meanwhile isn't deleted", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/clienteleProspective");
  await tap(app, /^筛选/);
  for (const name of ["潜在总经销", "完成"]) await tapLast(app, name);
  await expect(app.rows).toHaveCount(7);
  await app.rows.filter({ hasText: "QZ10101" }).tap();
  await tap(app, "更多操作");
  await tapLast(app, "删除");
  app.server.db.prospects.find(({ code }) => code === "QZ10101")!["ispotential"] = 0;
  await app.page.getByRole("alertdialog").getByRole("button", { name: "删除" }).tap();
  await expect(app.toast).toHaveText("该潜在客户已被转换，不能删除");
  expect(app.sent("POST HTTP_CUSTOMERS_DELETE")).toEqual([]);
  await tap(app, "返回");
  await app.expectPage("pages/clienteleProspective");
  await app.idle();
  await expect(app.rows, "the list keeps its filter").toHaveCount(7);
});

test("applications are filtered by state, and a withdrawn one is free again", async ({ app }) => {
  await app.login("sales");
  await tap(app, "客户申请");
  await tap(app, /^筛选/);
  for (const name of ["未通过", "审批中", "完成"]) await tapLast(app, name);
  await expect(app.rows).toHaveCount(8);
  expect(app.sent("POST HTTP_CUSTOMERS_APPLY_SEARCH")[0]).toMatchObject({
    state: "3,1",
    channelTypeIds: "",
    page: 0,
  });
  await app.rows.filter({ hasText: "SQ10102" }).tap();
  await expect(app.shown).toContainText("审批流程");
  await tap(app, "收回");
  await tapLast(app, "确定");
  await app.expectPage("pages/clienteleApply");
  await expect(app.rows.filter({ hasText: "SQ10102" })).toContainText("自由");
});

test("the client firm's list filters by channel, switches its kind and hands a row to the detail", async ({
  app,
  server,
}) => {
  const lastQuery = () => server.requestsTo("HTTP_CUSTOMER_FIND_All").at(-1)?.query;
  await app.login("sales");
  await tap(app, "公司客户");
  await tap(app, /^筛选/);
  for (const name of ["大户", "电商", "完成"]) await tapLast(app, name);
  await expect(app.rows).toHaveCount(2);
  await tap(app, "时间");
  await expect.poll(lastQuery).toEqual({
    search_LIKE_name: "",
    search_EQ_channelTypeId: "04,05",
    sort: "ts,asc",
    page: "0",
    size: "15",
  });

  await tap(app, "全部客户");
  await tapLast(app, "我负责的客户");
  await expect(app.button("筛选")).toHaveCount(0);
  await expect
    .poll(() => app.lastRequest("HTTP_CUSTOMERAREA_CHANGECUSTOMERAREA")?.query)
    .toMatchObject({ staffUserId: "person021201011" });
  await app.rows.first().tap();
  await tap(app, "联系人");
  await app.expectPage("pages/varnholt/contactPerson");
  await expect(app.rows).toHaveCount(1);
});

test("a delete that is refused with HTTP status 200 keeps the prospect's page open", async ({
  app,
  server,
}) => {
  await app.login("sales");
  await app.openPage("pages/clienteleProspectiveMessage", { customerId: "prospect101" });
  server.answer("POST HTTP_CUSTOMERS_DELETE", { reply: { status: 500, message: "已有拜访记录" } });
  await tap(app, "更多操作");
  await tapLast(app, "删除");
  await app.page.getByRole("alertdialog").getByRole("button", { name: "删除" }).tap();
  await expect(app.toast).toHaveText("已有拜访记录");
  await app.expectPage("pages/clienteleProspectiveMessage");
});

test("leaving a list while its menu loads leaves no waiting indicator behind", async ({ app, server }) => {
  const indicator = app.page.locator(".preloader-modal");
  await app.login("sales", "phone");
  const menu = "HTTP_CUSTOMERS_GETSUBMENU";
  server.answer(menu, { status: 500 });
  await tap(app, "潜在客户");
  await expect(app.toast).toBeVisible();
  const held = server.hold(menu);
  await tap(app, "新增潜在客户");
  await expect(indicator).toHaveCount(1);
  await onPhone(app.page, "pressBack");
  await app.expectPage("pages/home");
  await expect(indicator).toHaveCount(0);
  await held.release();
});
