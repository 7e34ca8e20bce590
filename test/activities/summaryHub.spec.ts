/** Summarising an approved application, and the summary's detail page. */
import { expect, test } from "../support/app";
import { back, fromMenu, row, showTab, type } from "../support/steps";
import { APPLICATION, barButtons, field, figures, LIST, openCard, pickDayOfMonth, SUMMARY } from "./hubSteps";
import { agree, begin, choose, refusal } from "./steps";

const SAVE = "POST reze-act/mer/sum-applys";

test("a new summary starts from the application and from everyone who signed in", async ({ app }) => {
  const { db } = app.server;
  db.activityParticipants = Array.from({ length: 540 }, (_, index) => ({
    ...{
      id: `guest${index}`,
      applyId: "activity109",
      type: index < 520 ? "01" : "02",
      isSign: index ? 1 : 0,
    },
  }));
  await begin(app, APPLICATION, { applyId: "activity109" });
  await app.button("活动总结").tap();
  await expect(app.shown.getByLabel("实际人数")).toHaveValue("539");
  await expect(field(app, "赞助额度")).toContainText("￥43,120.00");
  const guests = app.shown.getByLabel("实际人数");
  await type(guests, "ControlOrMeta+a 1 2 . 5");
  await guests.blur();
  await expect(guests).toHaveValue("12");
  await expect(field(app, "赞助额度")).toContainText("￥960.00");
  await guests.fill("539");
  await choose(app, "地点类型", "本地酒店");
  await app.button("保存").tap();

  await app.expectPage(SUMMARY);
  expect(app.lastRequest(SAVE).body).toMatchObject({
    ...{
      id: null,
      persistStatus: "new",
      applyBaseId: "activity109",
      applyTypeCode: "00002",
      sumTypeId: "sumType20",
    },
    ...{ policyBaseId: "policy101", sumBilleStatusId: "status01", placeTypeCode: "01" },
    ...{ estimateAttendCount: 539, feePerPerson: 120.5, sponsorLimit: 64949.5 },
  });
  app.server.answer("HTTP_ACT_SUMDEIETE", refusal("总结已被引用"));
  await fromMenu(app, "删除");
  await agree(app);
  await expect(app.toast).toHaveText("总结已被引用");
  await fromMenu(app, "删除");
  await agree(app);
  await app.expectPage(APPLICATION);
  await expect(barButtons(app)).toHaveText(["活动总结"]);

  // A colleague has summarised it since.
  db.activities.find(({ id }) => id === "activity109")!["applyBillStatusCode"] = "03";
  await app.button("活动总结").tap();
  await expect(barButtons(app)).toHaveText(["查看总结"]);
});

test("a summary is created once if the answer is lost, with the changes made since", async ({
  app,
  server,
}) => {
  app.allow(/ERR_|net::/);
  await begin(app, LIST, { activityTypeId: "applyType20" });
  await app.openPage(APPLICATION, { applyId: "activity109" });
  await app.button("活动总结").tap();
  server.answer(SAVE, "lost");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await app.shown.getByLabel("实际人数").fill("44");
  await app.button("保存").tap();
  await app.expectPage(SUMMARY);
  const stored = server.db.summaries.filter(({ applyBaseId }) => applyBaseId === "activity109");
  expect(stored).toMatchObject([{ estimateAttendCount: 44 }]);
  const { id, billCode, processDefinitionKey } = stored[0]!;
  expect(app.sent(SAVE)).toMatchObject([
    { id: null, billCode: null },
    { id, billCode, processDefinitionKey, approveStatus: 0, applyTypeCode: "20" },
  ]);

  await back(app);
  await expect(barButtons(app)).toHaveText(["查看总结"]);
  await app.page.evaluate("__app.goBack()");
  await app.expectPage(LIST);
});

test("a begin date without a policy empties the summary's policy, but not the one that its standards follow", async ({
  app,
}) => {
  await begin(app, SUMMARY, { applyId: "activity113" });
  await app.button("编辑").tap();
  await expect(field(app, "活动主题")).toContainText("新品品鉴订货会");
  await expect(app.shown.locator(".form-row-choice", { hasText: /主办客户|地点类型/ })).toHaveCount(0);
  app.server.answer("HTTP_ACT_GETPOLICY", { reply: {} });
  await pickDayOfMonth(app, "开始日期");
  await expect(app.toast).toHaveText("所选日期不存在对应的活动政策");
  await app.button("保存").tap();
  await app.expectPage(SUMMARY);
  expect(app.lastRequest(SAVE).body).toMatchObject({
    ...{
      id: "summary113",
      merPolicyId: null,
      merPolicyName: null,
      merTopic: null,
      policyBaseId: "policy101",
    },
  });
});

test("a place type chosen on a day without a policy still brings its standard", async ({ app }) => {
  await begin(app, APPLICATION, { applyId: "activity109" });
  await app.button("活动总结").tap();
  app.server.answer("HTTP_ACT_GETPOLICY", { reply: {} });
  await pickDayOfMonth(app, "开始日期", 9);
  await expect(app.toast).toHaveText("所选日期不存在对应的活动政策");
  await choose(app, "地点类型", "本地酒店");
  await pickDayOfMonth(app, "开始日期", 10);
  await expect(field(app, "人均标准")).toContainText("￥120.50");
  // The market is the user's own, not the application's.
  expect(app.lastRequest("HTTP_ACT_GETFRRPERPERSON").query).toEqual({
    ...{ policyBaseId: "policy101", marketId: "area0212010101", placeTypeId: "placeType1" },
  });
  await app.button("保存").tap();
  await app.expectPage(SUMMARY);
  expect(app.lastRequest(SAVE).body).toMatchObject({ feePerPerson: 120.5, merPolicyId: "policy101" });
});

test("arrangements and actual fees are edited from the summary, whose figures follow", async ({ app }) => {
  Object.assign(app.server.db.activityFees.find(({ id }) => id === "activity113-feeItem1")!, {
    ...{ marketDeptUndertakeFee: 100, orgDeptUndertakeFee: "10.1" },
    ...{ marketDeptReimFee: 20, orgDeptReimFee: 0.2 },
  });
  await begin(app, SUMMARY, { applyId: "activity113", forNum: "tab2" });
  await expect(figures(app, "会议安排")).toHaveText(["2", "1", "￥3,800.00"]);
  await openCard(app, "会议安排");
  await app.button("编辑").tap();
  await app.shown.getByLabel("实际数量").last().fill("2");
  await app.button("保存").tap();
  await app.expectPage("pages/mkma/activityMeetingDetail");
  await app.button("返回").tap();
  await expect(figures(app, "会议安排")).toHaveText(["2", "3", "￥6,201.00"]);

  await showTab(app, "费用");
  await expect(row(app, "场地费")).toContainText("承担 ￥110.10 · 已报销 ￥20.20");
  await app.button("编辑").tap();
  for (const [index, amount] of ["0.1", "0.2", ""].entries())
    await app.shown.getByLabel("实际费用").nth(index).fill(amount);
  await app.button("保存").tap();
  await expect(app.shown.locator(".hub-total")).toHaveText("￥0.30");
  await expect(app.shown.locator(".block-after")).toHaveText(["编辑", "￥0.30", "￥0.00"]);
  expect(app.lastRequest("HTTP_ACT_SUMFEEUPDATE").body[2]).toMatchObject({
    actualFee: null,
    estimateFee: 2600,
  });
});

test("claims are offered on an approved summary's fees, with all three ids", async ({ app }) => {
  await begin(app, APPLICATION, { applyId: "activity121" });
  await fromMenu(app, "客户报销");
  await expect(barButtons(app)).toHaveText(["报销记录", "客户报销"]);
  await expect(row(app, "场地费")).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);
  await app.button("客户报销").tap();
  await app.expectPage("pages/mkma/activityCustomerReimbursementEdit");
  expect(await app.page.evaluate("__app.currentPage().query")).toMatchObject({
    ...{ applyId: "activity121", sumApplyId: "summary121", policyBaseId: "policy101" },
  });
});

test("an application's fees offer the claim once its summary has passed", async ({ app }) => {
  await begin(app, APPLICATION, { applyId: "activity113" });
  await showTab(app, "费用");
  await expect(row(app, "场地费")).toBeVisible();
  await app.idle();
  await expect(barButtons(app)).toHaveText(["查看总结"]);

  await app.openPage(APPLICATION, { applyId: "activity121" });
  await showTab(app, "费用");
  await app.button("客户报销").tap();
  await app.expectPage("pages/mkma/activityCustomerReimbursementEdit");
  expect(await app.page.evaluate("__app.currentPage().query")).toMatchObject({
    ...{ applyId: "activity121", sumApplyId: "summary121", policyBaseId: "policy101" },
  });
});

test("participants are added from the application until its summary is submitted", async ({ app }) => {
  await app.login("sales");
  for (const [applyId, additions] of Object.entries({ activity113: 1, activity117: 0, activity121: 0 })) {
    await app.openPage(APPLICATION, { applyId, forNum: "tab2" });
    await openCard(app, "参会人员");
    await expect(app.rows.first()).toBeVisible();
    await expect(app.button("添加")).toHaveCount(additions);
  }
});

test("a free summary is its submitter's to edit and submit, not its approver's", async ({ app }) => {
  await app.login("sales");
  const address = (task: string) => `${SUMMARY}?billId=activity113&orderDealType=off&orderTaskType=${task}`;
  await app.openPage(address("CHECK"));
  await expect(barButtons(app)).toHaveText(["取消审批"]);
  await expect(app.shown.getByText("活动信息")).toBeVisible();
  await expect(app.button("更多操作")).toHaveCount(0);
  await expect(app.button("编辑")).toHaveCount(0);
  await showTab(app, "费用");
  await expect(row(app, "场地费")).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);
  await showTab(app, "相关信息");
  for (const component of ["会议安排", "助促销品"]) {
    await openCard(app, component);
    await expect(app.shown.getByText("合计").first()).toBeVisible();
    await expect(app.button("编辑")).toHaveCount(0);
    await app.button("返回").tap();
  }

  await app.openPage(address("SEND"));
  await expect(app.button("编辑")).toHaveCount(1);
  await app.button("提交").tap();
  await agree(app);
  await expect(barButtons(app)).toHaveText(["收回"]);
});

test("the inbox opens a summary by its application's id, and decides it by its own", async ({ app }) => {
  await app.login("branch");
  const flow = app.server.db.approvals.find(({ bussinessNo }) => bussinessNo === "summary117")!;
  app.server.db.approvals = [flow];
  await app.openPage("pages/examineSubmit?from=home");
  await app.shown.getByText(flow["keyInformation"]).tap();
  await expect(app.shown.getByText("审批流程")).toBeVisible();
  expect(app.lastRequest("reze-act/mer/sum-applys/get-detail").query).toMatchObject({
    applyBaseId: "activity117",
  });
  await app.button("驳回").tap();
  await app.page.getByRole("button", { name: "确定" }).tap();
  await app.expectPage("pages/examineSubmit");
  expect(app.server.db.summaries.find(({ id }) => id === "summary117")!["approveStatus"]).toBe(3);
});

test("the list beneath no longer calls an activity summarised once its summary is deleted", async ({
  app,
  server,
}) => {
  const { applyBaseId: applyId } = server.db.summaries.find(({ approveStatus }) => approveStatus === 0)!;
  const application = server.db.activities.find(({ id }) => id === applyId)!;
  const summarised = application["applyBillStatusName"];
  server.db.activities = [application];
  await begin(app, LIST, { activityTypeId: application["applyTypeId"] });
  await expect(app.rows).toContainText([summarised]);
  await app.openPage(APPLICATION, { applyId });
  await app.button("查看总结").tap();
  await app.expectPage(SUMMARY);
  await fromMenu(app, "删除");
  await agree(app);
  await expect(barButtons(app)).toHaveText(["活动总结"]);
  await app.page.evaluate("__app.goBack()");
  await app.expectPage(LIST);
  expect(application["applyBillStatusName"]).not.toBe(summarised);
  await expect(app.rows).toContainText([application["applyBillStatusName"]]);
});
