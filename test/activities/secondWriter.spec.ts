/** Somebody else works on the same activity while one of its forms is open. */
import type { Row } from "#standin/engine";
import { ok } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { row, showTab, type } from "../support/steps";
import { APPLICATION, barButtons, field, LIST, openCard, pickDayOfMonth, SUMMARY } from "./hubSteps";
import { agree, begin, choose } from "./steps";

const CHANGED = "数据发生改变，请退出后重新进入";

async function refused(app: App, message = CHANGED): Promise<void> {
  await app.button("保存").tap();
  await expect(app.toast).toHaveText(message);
}

test("a form doesn't save over what a colleague has changed meanwhile", async ({ app, server }) => {
  const { activities, activityFees, activityGoods, customerReims } = server.db;
  const application = activities.find(({ id }) => id === "activity101")!;
  const fee = activityFees.find(({ id }) => id === "activity101-feeItem2")!;
  const goods = activityGoods.find(({ merApplyId }) => merApplyId === "activity101")!;
  const bill = customerReims.find(({ customerReimStatusCode }) => customerReimStatusCode === "01")!;

  await begin(app, APPLICATION, { applyId: "activity101" });
  await app.button("编辑").tap();
  await app.shown.getByLabel("活动地点").fill("大明湖");
  application["estimateCost"] = 99999;
  await refused(app);
  expect(application).toMatchObject({ estimateCost: 99999 });

  await app.openPage(APPLICATION, { applyId: "activity101" });
  await showTab(app, "费用");
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计费用").first().fill("11.5");
  fee["estimateFee"] = 4321;
  await refused(app);
  // The hub beneath shows the colleague's amount, and the next try starts from it.
  await app.button("返回").tap();
  await agree(app);
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计费用").first().fill("11.5");
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  expect(fee["estimateFee"]).toBe(4321);

  await app.openPage("pages/mkma/activityApplyGenreList", { applyId: "activity101" });
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计数量").last().fill("2");
  goods["estimateAmount"] = 77;
  await refused(app);
  expect(goods).toMatchObject({ estimateAmount: 77 });

  await app.openPage("pages/mkma/activityCustomerReimbursementDetail", { id: bill["id"] });
  await app.button("编辑").tap();
  await choose(app, "交易类型", "以酒抵费");
  bill["customerSubReims"][0].actualFee = 1;
  await refused(app);
  expect(bill["customerSubReims"][0].actualFee).toBe(1);
});

test("a repeated save doesn't take back what a colleague has changed since the first try", async ({
  app,
  server,
}) => {
  app.allow(/ERR_|net::/);
  const { activityFees, conferences, customerReims, summaries } = server.db;
  const ofActivity = ({ applyId }: { applyId?: string }) => applyId === "activity113";
  const [fee, meeting] = [activityFees.find(ofActivity)!, conferences.findLast(ofActivity)!];
  const summary = summaries.find(({ id }) => id === "summary113")!;
  const bill = customerReims.find(({ customerReimStatusCode }) => customerReimStatusCode === "01")!;
  const retry = async (service: Parameters<typeof server.answer>[0], change: () => unknown) => {
    server.answer(service, "dropped");
    await refused(app, "发现好像断网了～");
    await app.idle();
    change();
    await refused(app);
  };

  await begin(app, SUMMARY, { applyId: "activity113" });
  await app.button("编辑").tap();
  await app.shown.getByLabel("活动地点").fill("大明湖");
  await retry("POST reze-act/mer/sum-applys", () => Object.assign(summary, { actualCost: 4711 }));
  expect(summary["actualCost"]).toBe(4711);

  await app.openPage(SUMMARY, { applyId: "activity113", forNum: "tab3" });
  await app.button("编辑").tap();
  await app.shown.getByLabel("实际费用").last().fill("11");
  await retry("POST HTTP_ACT_SUMFEEUPDATE", () => Object.assign(fee, { actualFee: 4321 }));
  expect(fee["actualFee"]).toBe(4321);

  const arranged = { applyId: "activity113", sumApplyId: "summary113", approveStatus: 0 };
  await app.openPage("pages/mkma/activityMeetingDetail", arranged);
  await app.button("编辑").tap();
  await app.shown.getByLabel("实际数量").last().fill("7");
  await retry("POST HTTP_ACT_CONFERENCESAVE", () => Object.assign(meeting, { actualNum: 5 }));
  expect(meeting["actualNum"]).toBe(5);

  await app.openPage("pages/mkma/activityCustomerReimbursementDetail", { id: bill["id"] });
  await app.button("编辑").tap();
  await choose(app, "交易类型", "以酒抵费");
  await retry("PUT HTTP_ACT_CUSTMERREIMS", () => Object.assign(bill, { customerId: "other" }));
  expect(bill["customerId"]).toBe("other");
});

test("a remark doesn't take back the hours that a colleague has entered for a member", async ({
  app,
  server,
}) => {
  const member = server.db.applicationTeams.find(({ applyId }) => applyId === "activity101")!;
  const name = member["personName"];
  await begin(app, APPLICATION, { applyId: "activity101", forNum: "tab2" });
  await openCard(app, "推广团队");
  await row(app, name).getByText(name).tap();
  await expect(app.button("编辑")).toBeVisible();
  Object.assign(member, { actualClassHour: 9, actualPrice: 7200 });
  await app.button("编辑").tap();
  await app.shown.getByLabel("备注").fill("讲两场");
  await refused(app);
  await app.button("返回").tap();
  await expect(app.shown.getByText("￥7,200.00")).toBeVisible();
  await app.button("编辑").tap();
  await app.shown.getByLabel("备注").fill("讲两场");
  await app.button("保存").tap();
  await app.expectPage("pages/mkma/activityPromoteTeamDetail");
  expect(member).toMatchObject({ actualClassHour: 9, actualPrice: 7200, remark: "讲两场" });
});

test("orders and planned sales don't replace what a colleague has entered meanwhile", async ({
  app,
  server,
}) => {
  const order = server.db.activityOrderLines.find(({ applyId }) => applyId === "activity113")!;
  const detail = order["sumOrderDetails"][0];
  const sponsorship = server.db.activitySponsorships.find(({ applyId }) => applyId === "activity101")!;
  const saveOver = async (label: string, record: Row, field: string) => {
    await type(app.shown.getByLabel(label).first(), "ControlOrMeta+a 9");
    record[field] = 777;
    await refused(app);
    expect(record[field]).toBe(777);
  };

  await begin(app, SUMMARY, { applyId: "activity113", forNum: "tab2" });
  await openCard(app, "订货情况");
  await row(app, "泉城老窖").tap();
  await saveOver("订货数量", detail, "orderSum");
  // The list beneath has the colleague's quantity, and the next try starts from it.
  await app.button("返回").tap();
  await agree(app);
  await row(app, "泉城老窖").tap();
  await expect(app.shown.getByLabel("订货数量").first()).toHaveValue("777");

  await app.openPage(SUMMARY, { applyId: "activity113", forNum: "tab2" });
  await openCard(app, "参会人员");
  await app.rows.first().tap();
  detail.orderSum = 120;
  await saveOver("调整后数量", detail, "orderSum");

  await app.openPage(APPLICATION, { applyId: "activity101", forNum: "tab2" });
  await openCard(app, "产品赞助");
  await app.button("编辑").tap();
  await saveOver("预计销量", sponsorship, "estimateSaleTarget");
});

test("whole records don't take back what was changed or shipped elsewhere", async ({ app, server }) => {
  const { activities, activityGoods } = server.db;
  const application = activities.find(({ id }) => id === "activity101")!;
  const goods = activityGoods.find(({ merApplyId }) => merApplyId === "activity113")!;
  await begin(app, APPLICATION, { applyId: "activity101" });
  await app.button("编辑").tap();
  await app.shown.getByLabel("活动地点").fill("大明湖");
  application["merTopic"] = "秋季订货会";
  await refused(app);
  expect(application["merTopic"]).toBe("秋季订货会");

  await app.openPage(SUMMARY, { applyId: "activity113", forNum: "tab2" });
  await openCard(app, "助促销品");
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计数量").first().fill("7");
  goods["outboundAmount"] = 5;
  await refused(app);
  expect(goods["outboundAmount"]).toBe(5);
});

test("a list shows what was added without an answer, so that it isn't entered again", async ({
  app,
  server,
}) => {
  app.allow(/ERR_|net::/);
  const leave = async () => {
    await expect(app.toast).toContainText("断网");
    await app.idle();
    await app.button("返回").tap();
  };
  const type = { activityTypeId: "applyType40", activityTypeCode: "40", policyTypeId: "policyType40" };
  await begin(app, LIST, { ...type, isShow: "1" });
  await expect(app.shown.getByText("共 15 场活动")).toBeVisible();
  await app.button("新增").tap();
  await app.button("同意").tap();
  await pickDayOfMonth(app, "开始日期", 10);
  await pickDayOfMonth(app, "结束日期", 12);
  for (const [label, name] of [
    ["品牌", "明湖春"],
    ["产品线", "高端酒"],
  ] as const) {
    await field(app, label).tap();
    await row(app, name).tap();
    await app.button("确定").tap();
  }
  server.answer("POST HTTP_ACT_APPLY", "lost");
  await app.button("保存").tap();
  await leave();
  await agree(app);
  await app.button("不同意").tap();
  await expect(app.shown.getByText("共 16 场活动")).toBeVisible();

  await app.openPage("pages/mkma/activityParticipant", { applyId: "activity101", approveStatus: 0 });
  await expect(app.rows).toHaveCount(4);
  await app.button("添加").tap();
  await app.rows.nth(10).tap();
  server.answer("HTTP_ACT_ADDPARTICIPANT", "lost");
  await app.button("确定").tap();
  await leave();
  await expect(app.rows).toHaveCount(5);
});

test("changed components keep their totals when the basic information is saved", async ({ app }) => {
  await begin(app, APPLICATION, { applyId: "activity101", forNum: "tab2" });
  await openCard(app, "产品赞助");
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计销量").first().fill("1000");
  await app.button("保存").tap();
  await app.button("返回").tap();
  await showTab(app, "基本信息");
  await app.button("编辑").tap();
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  const { totalEstimateSaleTarget } = app.lastRequest("PUT HTTP_ACT_APPLY").body;
  expect(totalEstimateSaleTarget).toBe(1150);
});

test("after a save without an answer, the next form starts from what was stored", async ({ app, server }) => {
  app.allow(/ERR_|net::/);
  const place = app.shown.getByLabel("活动地点");
  await begin(app, APPLICATION, { applyId: "activity101" });
  await app.button("编辑").tap();
  await place.fill("大明湖");
  server.answer("PUT HTTP_ACT_APPLY", "lost");
  await refused(app, "发现好像断网了～");
  await app.button("返回").tap();
  await agree(app);
  await expect(app.shown.getByText("大明湖")).toBeVisible();
  await app.button("编辑").tap();
  await place.fill("趵突泉");
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  await expect(app.shown.getByText("趵突泉")).toBeVisible();
});

test("an application that was approved meanwhile isn't submitted again", async ({ app, server }) => {
  await begin(app, APPLICATION, { applyId: "activity101" });
  await expect(app.button("提交")).toBeVisible();
  server.db.activities.find(({ id }) => id === "activity101")!["approveStatus"] = 2;
  await app.button("提交").tap();
  await agree(app);
  await expect(barButtons(app)).toHaveText(["活动总结"]);
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toEqual([]);
});

test("a picture shows after a lost answer, and stays once the application was submitted elsewhere", async ({
  app,
  server,
}) => {
  app.allow(/ERR_|net::/);
  await app.login("sales", "phone");
  await app.openPage(APPLICATION, { applyId: "activity101" });
  const group = app.shown.locator(".block", { hasText: "活动方案" });
  server.answer("HTTP_ACT_ADDAPPLYATTACH", "lost");
  await group.getByRole("button", { name: "拍照" }).tap();
  await app.page.getByRole("button", { name: "从相册选择" }).tap();
  await expect(group.getByAltText("照片")).toBeVisible();

  server.db.activities.find(({ id }) => id === "activity101")!["approveStatus"] = 1;
  await group.getByRole("button", { name: "删除图片" }).tap();
  await expect(app.toast).toHaveText("单据已在别处提交，您的修改未保存");
  await expect(app.button("收回")).toBeVisible();
  await expect(group.getByAltText("照片")).toBeVisible();
  expect(app.sent("HTTP_ACT_DELETEAPPLYATTACH")).toEqual([]);
});

test("a new summary doesn't replace the one that a colleague has saved meanwhile", async ({
  app,
  server,
}) => {
  const { activities, summaries } = server.db;
  await begin(app, APPLICATION, { applyId: "activity109" });
  await app.button("活动总结").tap();
  await expect(app.shown.getByLabel("实际人数")).toBeVisible();
  summaries.push({ id: "theirs", applyBaseId: "activity109", estimateAttendCount: 77, approveStatus: 1 });
  activities.find(({ id }) => id === "activity109")!["applyBillStatusCode"] = "03";
  await refused(app, "该活动已有总结，请返回活动查看");
  expect(app.sent("POST reze-act/mer/sum-applys")).toEqual([]);
  await app.button("返回").tap();
  await agree(app);
  await expect(barButtons(app)).toHaveText(["查看总结"]);
});

test("a summary's promotion goods and orders are edited until it is submitted", async ({ app, server }) => {
  const summary = server.db.summaries.find(({ id }) => id === "summary113")!;
  await begin(app, SUMMARY, { applyId: "activity113", forNum: "tab2" });
  await openCard(app, "助促销品");
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计数量").first().fill("7");
  await app.button("保存").tap();
  await expect(app.rows.first()).toContainText("预计数量 7");
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计数量").first().fill("8");
  summary["approveStatus"] = 1;
  await refused(app, "单据已在别处提交，您的修改未保存");

  summary["approveStatus"] = 0;
  await app.openPage(SUMMARY, { applyId: "activity113", forNum: "tab2" });
  await openCard(app, "参会人员");
  await row(app, "金鼎酒行").getByText("金鼎酒行").tap();
  await app.shown.getByLabel("调整后数量").first().fill("12");
  summary["approveStatus"] = 1;
  await refused(app, "单据已在别处提交，您的修改未保存");
  expect(app.sent("HTTP_ACT_UPDATECUSTOMERDETAIL")).toEqual([]);
});

test("what the service works out by itself isn't taken for a colleague's change", async ({ app, server }) => {
  app.allow(/ERR_|net::/);
  const { activities, applicationTeams } = server.db;
  const member = applicationTeams.find(({ applyId }) => applyId === "activity101")!;
  await begin(app, APPLICATION, { applyId: "activity101" });
  await expect(app.button("编辑")).toBeVisible();
  // As after a save of the fees.
  activities.find(({ id }) => id === "activity101")!["estimateCost"] = 4321;
  await app.button("编辑").tap();
  await app.shown.getByLabel("活动地点").fill("大明湖");
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);

  member["lessionPrice"] = 33.33;
  await app.openPage(APPLICATION, { applyId: "activity101", forNum: "tab2" });
  await openCard(app, "推广团队");
  await row(app, member["personName"]).getByText(member["personName"]).tap();
  for (const hours of ["2.5", "3"]) {
    await app.button("编辑").tap();
    await app.shown.getByLabel("预计课时").fill(hours);
    await app.button("保存").tap();
    await app.expectPage("pages/mkma/activityPromoteTeamDetail");
    member["actualPrice"] = Math.round(member["actualPrice"]);
  }
});

test("goods that are only offered are stored once, whatever their ids", async ({ app, server }) => {
  app.allow(/ERR_|net::/);
  const offered = (id: string) => ({ reply: ok([{ id, goodsId: "goods1", merApplyId: null, price: 2 }]) });
  server.db.activityGoods = [];
  server.answer("HTTP_ACT_PROM_INIT", offered("first"));
  await begin(app, "pages/mkma/activityApplyGenreList", { applyId: "activity101" });
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计数量").fill("2");
  server.answer("HTTP_ACT_PROM_INIT", offered("second"));
  server.answer("POST reze-act/mer/apply-prom-items/batch-save", "lost");
  await refused(app, "发现好像断网了～");
  await app.shown.getByLabel("预计数量").fill("3");
  await app.idle();
  await app.button("保存").tap();
  await app.expectPage("pages/mkma/activityApplyGenreList");
  expect(server.db.activityGoods).toMatchObject([{ goodsId: "goods1", estimateAmount: 3 }]);
});
