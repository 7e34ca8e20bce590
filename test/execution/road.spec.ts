/** An activity from the sign-up to its closing report, and a shared bill on the way. */
import { SQUARE, search } from "../maps/steps";
import { expect, test } from "../support/app";
import { tapAbove } from "../support/steps";
import { addPhoto, bandHeight, card, choose, field, line, openTab, share, takePhoto } from "./steps";

test("an outlet is signed up, executed with a helper's photo, patrolled and reported on", async ({
  app,
  browser,
}) => {
  test.slow();
  const { db } = app.server;
  const activity = db.schemes[0]!;
  const isFree = ({ id }: { id?: string }) =>
    [...db.activityOrders, ...db.patrolBills].every(({ terminalStoreId }) => terminalStoreId !== id);
  const isUnique = (name: string) => db.outlets.filter((one) => one["name"].includes(name)).length === 1;
  const { id, name } = db.outlets
    .slice(20)
    .find((one) => one["isEnable"] === 1 && isFree(one) && isUnique(one["name"]))!;
  db.visits = db.visits.filter(({ terminalId }) => terminalId !== id);
  const row = (text: string) => app.rows.filter({ hasText: text }).locator(".row-tap").first();
  const openActivity = async () => {
    await app.login("sales", "phone");
    await app.shown.getByText("终端活动", { exact: true }).tap();
    await row(activity["merTopic"]).tap();
  };
  const openBill = async () => {
    await app.login("sales", "phone");
    await app.openPage("pages/scheduleVisitIndex");
    await row(name).tap();
    await app.expectPage("pages/activityVisitInspectionAdd");
  };

  await test.step("sign up", async () => {
    await openActivity();
    await app.button("报名").tap();
    await app.button("请输入终端名称").tap();
    await search(app, name);
    await expect(app.rows).toHaveCount(1);
    await app.rows.locator(".tick").tap();
    await app.button("报名").tap();
    await tapAbove(app, "确认报名");
    await app.expectPage("pages/vhactivityposdetail");
    await app.rows.filter({ hasText: name }).getByRole("button", { name: "编辑" }).tap();
    await field(app, "applyattendr_applyPerson").fill("赵店长");
    await app.button("保存").tap();
    await expect(app.toast).toHaveText("修改成功");
    await expect(row(name)).toContainText("赵店长");
  });

  const { href } = await test.step("fill the bill, save it for now and share it", async () => {
    await openBill();
    await field(app, "merSumInspect_linkman").fill("赵店长");
    await line(app, "merSumInspect_isQualified").getByText("是", { exact: true }).tap();
    await takePhoto(app, "merSumInspect_ext30");
    await openTab(app, "陈列");
    await choose(app, line(app, "merSumInspectDisplay_productCategoryId"));
    await expect(field(app, "merSumInspectDisplay_displaySurface")).toHaveValue(/\d/);
    const bill = db.activityOrders.at(-1)!;
    expect(app.lastRequest("HTTP_ACTIVITY_GETDISPLAYNUM").query).toEqual({
      ...{ terminalId: bill["terminalStoreId"], itemid: "category1" },
    });
    const lookups = app.server.requestsTo("HTTP_BASE_TEMPLE_PROVIDE").map(({ body }) => body);
    expect(lookups.find(({ busiObject }) => busiObject === "merSumInspect")).toMatchObject({
      ...{ templateType: "mob-edit", organizationId: "org0212", actScheme: bill["applytypeid"] },
      ...{ channelType: bill["chanalType"], terminalType: bill["seniorTerminalType"] },
      terminalGrade: bill["terminalGradeId"],
    });
    await openTab(app, "费用");
    await choose(app, line(app, "merSumInspectFee_ext17"), "用现");
    await field(app, "merSumInspectFee_ext11").fill("350");
    await app.button("暂存").tap();
    await expect.poll(() => db.activityOrders.at(-1)!["billStatus"]).toBe("04");
    return share(app);
  });

  await test.step("a helper without the app adds a photo", async () => {
    const context = await browser.newContext({ geolocation: SQUARE });
    const visitor = await context.newPage();
    await visitor.goto(href);
    await expect(card(visitor, "现场照片").locator("img")).toHaveCount(1);
    await addPhoto(visitor, "用酒照片");
    await expect(visitor.getByText("保存成功")).toBeVisible();
    expect(await bandHeight(card(visitor, "用酒照片").locator("img"))).toBeGreaterThan(150);

    db.temporaryTokens[0]!["expires"] = 0;
    await visitor.reload();
    await expect(visitor.getByRole("alert")).toContainText("链接已失效");
    await expect(visitor.locator(".ui-card, #saveBtn")).toHaveCount(0);
    await context.close();
  });

  await test.step("come back and complete the bill", async () => {
    await app.button("保存").tap();
    await expect(app.toast).toHaveText("数据发生改变，请退出后重新进入");
    await app.button("返回").tap();
    await tapAbove(app, "确定");
    await row(name).tap();
    await expect(field(app, "merSumInspect_linkman")).toHaveValue("赵店长");
    await expect(app.shown.locator(".merSumInspect_ext31 img")).toHaveCount(1);
    await openTab(app, "价格");
    await choose(app, line(app, "merSumInspectPrice_productCategoryId"));
    await field(app, "merSumInspectPrice_retailPrice").fill("168");
    await openTab(app, "销售");
    await choose(app, line(app, "merSumInspectSale_productInfoId"));
    await field(app, "merSumInspectSale_ext02").fill("2");
    await app.idle();
    await app.button("保存").tap();
    await expect(app.toast).toHaveText("保存成功");
    await app.expectPage("pages/scheduleVisitIndex");
    const bill = db.activityOrders.at(-1)!;
    expect(bill).toMatchObject({
      billStatus: "02",
      sumInspectPrices: [{ retailPrice: "168" }],
      sumInspectFees: [{}],
      sumInspectSales: [{ ext02: "2", num: "12" }],
    });
    const photo = db.files.find(({ path }) => path === bill["ext30"]);
    expect(photo).toMatchObject({ businessCode: bill["billCode"] });
  });

  await test.step("patrol the outlet", async () => {
    await app.login("patrol", "phone");
    await app.shown.getByText("活动巡查", { exact: true }).tap();
    await tapAbove(app, "完成");
    await row(name).tap();
    await expect(app.page.locator(".patrol-sheet")).toContainText("泉城广场");
    await tapAbove(app, "签到");
    await takePhoto(app, "merSumPotrol_ext30");
    await field(app, "merSumPotrol_remark").fill("堆头到位");
    await app.button("保存").tap();
    await app.expectPage("pages/scheduleVisitIndex");
  });

  await test.step("read the closing report", async () => {
    activity["applyBillStatusCode"] = "02";
    // The report then shows the outlet's name beside it.
    db.signUps[0]!["applyObject"] = "王府婚宴";
    await openActivity();
    await app.button("结案报告").tap();
    await expect(row(name)).toContainText("执行金额 ￥350.00 · 销量 12");
    await row(name).tap();
    await app.expectPage("pages/vhposactivitysummary");
    await expect(app.shown).toContainText(/执行金额\s*￥350\.00\s*核销金额\s*￥280\.00/);
    await app.button("返回").tap();
    await app.button("结案明细").tap();
    await app.expectPage("pages/vhactivityposdetail");
    await expect(app.button("编辑")).toHaveCount(0);
    await row(name).tap();
    db.activityOrders.at(-1)!["sumInspectFees"].push({ id: "both", ext11: 50, amount: 1200 });
    for (const [link, address, text] of [
      ["费用", "pages/vhcostandsales", /￥350\.00.*￥1,200\.00.*现金 ￥50\.00/s],
      ["销量", "pages/vhcostandsales", "数量 12"],
      ["执行单", "pages/activityVisitInspectionDetail", "赵店长"],
      ["巡查单", "pages/vhactivitypatroldetail", "堆头到位"],
    ] as const) {
      await app.expectPage("pages/vhposactivitysummary");
      await app.button(link).tap();
      // The summary shows the amount too, so the text alone doesn't prove that the page has opened.
      await app.expectPage(address);
      await expect(app.shown).toContainText(text);
      await app.button("返回").tap();
    }
    const lookup = app.server.requestsTo("HTTP_BASE_TEMPLE_PROVIDE").at(-1)!.body;
    expect(lookup).toMatchObject({ busiObject: "merSumPotrol", inspectType: "uk_inspect_type_activity" });
  });
});
