/** Lists, search and details of the applications, and the inquiries. */
import { format } from "#core/dates";
import { inPicker } from "../customers/steps";
import { onPhone } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { fromMenu, tap, tapLast } from "../support/steps";
import { calls, GATEWAY, openBill, replace } from "./steps";

test("an application from a desk that comes as a record for each of its quotas or goods is shown whole", async ({
  app,
}) => {
  await app.login("sales");
  const quotas = [
    { climittypeid: "1", climittypename: "固定额度", currentapply: 85_000 },
    { climittypeid: "2", climittypename: "旺季额度", currentapply: 300_000 },
  ].map((quota) => ({ ...quota, ccreditauditid: "1", fstatusflag: 1 }));
  await replace(app, "creditqryparam", { respdata: [...quotas, { ...quotas[0], ccreditauditid: "2" }] });
  await app.openPage("pages/indentCredit");
  await expect(app.rows).toHaveCount(3);
  await app.rows.first().tap();
  for (const amount of ["￥85,000.00", "￥300,000.00"])
    await expect(app.shown.getByText(amount, { exact: true })).toHaveCount(1);

  const goods = ["明湖春", "泉城特曲"].map((material_name, index) => ({
    material_name,
    material_code: index,
  }));
  const bill = { pk_adjpromote: "1", fstatusflag: -1 };
  await replace(app, "adjustquery", { respdata: goods.map((one) => ({ ...bill, ...one })) });
  await app.openPage("pages/indentPrice");
  await expect(app.rows).toHaveCount(2);
  await app.rows.first().tap();
  for (const { material_name } of goods) await expect(app.shown).toContainText(material_name);
  await fromMenu(app, "编辑");
  await expect(app.toast).toHaveText("该单据有多个商品，请在电脑上编辑");
});

test("an application tells which of two customers of one name it is for", async ({ app }) => {
  await app.login("branch");
  for (const [page, type, status, code] of [
    ["indentCreditMessage", "4320", 2, "cust_code"],
    ["indentPriceMessage", "4313", 2, "customer_code"],
    ["indentPromotionMessage", "4642", 1, "cfeecustomercode"],
  ] as const) {
    const bill = await openBill(app, page, type, status, "&orderTaskType=CHECK&orderDealType=on");
    await expect(app.shown.getByText(bill[code])).toBeVisible();
  }
});

test("a filtered list asks in its kind's codes, and a cleared filter as before", async ({ app, server }) => {
  await app.login("sales");
  server.answer(GATEWAY, { status: 500, reply: { respmsg: "ERP维护中" } });
  await app.openPage("pages/indentPrice");
  await expect(app.shown).toContainText("ERP维护中");
  await tap(app, /重/);
  await expect(app.rows).toHaveCount(6);

  await tap(app, "筛选");
  for (const name of ["自由", "审批中"]) await tapLast(app, name);
  const day = format(Date.now(), "yyyy-MM-dd");
  for (const side of ["开始日期", "结束日期"]) {
    await app.page.getByLabel(side).tap();
    await app.page.locator(`[data-day="${day}"]`).tap();
  }
  await app.page.getByRole("button", { name: "运输方式 全部" }).tap();
  await tapLast(app, "公路整车");
  await tapLast(app, "完成");
  await app.idle();
  expect(calls(app, "adjustquery").findLast(({ page }) => page === 1)).toMatchObject({
    ...{ size: 15, fstatusflag: "2,-1", pk_sendtype: "1001AKtransportMode01", pk_customer: "" },
    ...{ begindate: `${day} 00:00:00`, enddate: `${day} 23:59:59` },
  });

  await tap(app, "筛选");
  await tapLast(app, "清空");
  await tapLast(app, "完成");
  await expect(app.rows).toHaveCount(6);
  expect(calls(app, "adjustquery").findLast(({ page }) => page === 1)).toEqual({
    ...{ usercode: "021201011", size: 20, page: 1, pk_adjpromote: "", pk_customer: "", pk_material: "" },
    ...{ material_name: "", dmakedate: "", fstatusflag: "", pk_sendtype: "", sendplace: "", pricepolicy: "" },
  });

  await app.openPage("pages/indentCredit");
  await tap(app, "筛选");
  await tapLast(app, "自由");
  await app.page.getByRole("button", { name: "额度类型 全部" }).tap();
  await tapLast(app, "固定额度");
  await tapLast(app, "完成");
  await expect(app.rows).toHaveCount(1);
  expect(app.lastRequest("HTTP_INDENT_REFER_NUM_TYPE_MODES").query).toMatchObject({
    search_EQ_pkOrg: "1001AK0212",
  });
  expect(calls(app, "creditqryparam").findLast(({ page }) => page === 1)).toMatchObject({
    ...{ ccreditauditid: "", ccustid: "", ctrantypeid: [], fstatusflag: "1" },
    climittypeid: ["quota1001AK02120"],
    ...{ dbilldatefrom: "", dbilldateto: "" },
  });

  await app.openPage("pages/indentPromotionApply");
  await tap(app, "筛选");
  await tapLast(app, "自由");
  await tapLast(app, "完成");
  await expect(app.rows).toHaveCount(1);
  expect(calls(app, "m4642query").findLast(({ page }) => page === 1)).toMatchObject({
    ...{ cfeecustomerid: "", fstatusflag: "0", begindate: "", enddate: "" },
  });
});

test("the search finds a bill by its number and reads a status sent as text", async ({ app, server }) => {
  const kinds = [
    ["pages/indentCredit", "4320", "4", "审批通过"],
    ["pages/indentPrice", "4313", "1", "审批通过"],
    ["pages/indentPromotionApply", "4642", "4", "关闭"],
  ] as const;
  await app.login("sales");
  for (const [list, type, status, name] of kinds) {
    const { bill } = server.db.erpBills.find(({ billType }) => billType === type)!;
    bill.fstatusflag = status;
    await app.openPage(list);
    await tap(app, "搜索单号或客户");
    await app.shown.getByRole("searchbox").fill(` ${bill.vbillcode} `);
    await app.button("搜索").tap();
    await expect(app.rows).toHaveText([new RegExp(name)]);
  }
  await app.rows.tap();
  await app.expectPage("pages/indentPromotionMessage");
});

test("the buttons of a detail follow its status and the link", async ({ app }) => {
  await app.login("sales");
  const link = (task: string, deal: string, system = "plat") =>
    `&orderTaskType=${task}&orderDealType=${deal}&orderSystemType=${system}`;
  const credit = ["indentCreditMessage", "4320"] as const;
  const promotion = ["indentPromotionMessage", "4642"] as const;
  const cases = [
    [credit, 1, "", ["提交"]],
    [credit, 1, link("CHECK", "off"), ["提交"]],
    [credit, 2, link("CHECK", "on"), ["驳回", "同意"]],
    [credit, 4, link("CHECK", "off"), ["取消审批"]],
    [credit, 2, link("SEND", "on"), []],
    [promotion, 1, link("CHECK", "off"), ["取消审批"]],
    [promotion, 1, link("CHECK", "off", "ERP"), []],
    [promotion, 2, "", []],
  ] as const;
  for (const [[page, type], status, query, buttons] of cases) {
    await openBill(app, page, type, status, query);
    await expect(app.shown.locator(".bottom-bar button")).toHaveText([...buttons]);
    await expect(app.button("更多操作")).toHaveCount(Number(buttons[0] === "提交" && !query));
  }
  await app.openPage("pages/indentCreditMessage");
  await expect(app.shown).toContainText("暂无数据");
});

test("after a bill is taken back, the list shows it as free also by the back key", async ({
  app,
  server,
}) => {
  const { bill } = server.db.erpBills.find(
    (one) => one["billType"] === "4320" && one["bill"].fstatusflag === 2,
  )!;
  await app.login("sales", "phone");
  await app.openPage("pages/indentCredit");
  const row = app.rows.filter({ hasText: bill.vbillcode });
  await expect(row).toContainText("审批中");
  await row.tap();
  await tap(app, "收回");
  await tapLast(app, "确定");
  await expect(app.toast).toHaveText("收回成功");
  await app.idle();
  await onPhone(app.page, "pressBack");
  await app.expectPage("pages/indentCredit");
  await expect(row).toContainText("自由");
});

test("a price application is taken back only with a known, short trail; refusals are told", async ({
  app,
}) => {
  await app.login("sales");
  let restore = await replace(app, "approveflowqry", {}, 500);
  await openBill(app, "indentPriceMessage", "4313", 2);
  await expect(app.shown.getByRole("button", { name: /重/ })).toBeVisible();
  restore();
  restore = await replace(app, "approveflowqry", { respdata: [{}, {}, {}] });
  await tap(app, "收回");
  await expect(app.toast).toHaveText("下一节点已审批无法收回!");
  restore();

  await openBill(app, "indentPriceMessage", "4313", 1);
  const nameOf = (person: string) => app.server.db.persons.find(({ code }) => code === person)!["name"];
  await expect(app.shown.locator(".approve-step")).toHaveText([
    /同意/,
    new RegExp(`${nameOf("021201010")}\\s*同意`),
    new RegExp(`${nameOf("021201011")}\\s*发起\\s*价格申请单发起`),
  ]);
  await tap(app, "收回");
  await tapLast(app, "确定");
  await expect(app.toast).toHaveText("收回失败:单据已审批通过，不能收回");

  await replace(app, "adjpromote", { respcode: "999", respmsg: "单据已锁定" });
  await openBill(app, "indentPriceMessage", "4313", -1);
  await fromMenu(app, "删除");
  await expect(app.toast).toHaveText("删除失败:单据已锁定");
  await tap(app, "提交");
  await app.expectPage("pages/indentPrice");
});

test("zone prices are asked for the choices made, and lead to the stock", async ({ app, server }) => {
  await app.login("sales");
  await tap(app, "区域价格");
  await app.expectPage("pages/zonepriceSelect");
  for (const row of ["客户", "运输方式"])
    await inPicker(app, row, "corpPages/newAgentGoodOptions", () =>
      app.shown.locator(".row-tap[role=button]").first().tap(),
    );
  await app.button("查询").tap();
  await app.expectPage("pages/zoneprice");
  expect((await app.opened()).query).toMatchObject({ areaSelectedFlag: "true" });
  await app.button("库存").first().tap();
  expect(calls(app, "pricequery")[0]).toMatchObject({
    ...{ roletype: "2", area_code: "", office_code: expect.stringContaining("KQ0212"), page: 0 },
    ...{ customer_code: expect.stringMatching(/^KH/), pk_transporttype: "transportMode01" },
  });
  await expect(app.shown).toContainText("现存量");
  await expect(app.rows).toHaveText([/济南中心仓/]);
  await expect(app.shown).not.toContainText("在产品");

  await app.idle();
  const STOCK = "POST reze-cooperation-trade/trade/avashows/disHints";
  server.answer(STOCK, { reply: { respdata: { results: [{ items: null }] } } });
  await tap(app, "刷新");
  await expect(app.toast).toHaveText("该商品暂无库存!");
  server.answer(STOCK, { status: 500, reply: { respmsg: "组织无效", respdata: {} } });
  await tap(app, "刷新");
  await expect(app.toast).toHaveText("组织无效");
  await app.expectPage("pages/zoneprice");
});
