/** What an unanswered save has stored shows in the lists and in the next form, and is added twice only on request. */
import { type App, expect, test } from "../support/app";
import { back, row, tapAbove } from "../support/steps";
import { APPLICATION, field, LIST, pickDayOfMonth } from "./hubSteps";
import { agree, begin, choose } from "./steps";

/** Saves without an answer, and declines to save again. */
async function saveUnanswered(app: App, service: Parameters<App["server"]["answer"]>[0], button = "保存") {
  app.allow(/ERR_|net::/);
  app.server.answer(service, "lost");
  await app.button(button).tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await app.button(button).tap();
  await expect(app.dialog).toContainText("可能已经保存成功");
  await tapAbove(app, "取消");
  await app.idle();
}

test("a new application", async ({ app, server }) => {
  const type = { activityTypeId: "applyType40", activityTypeCode: "40", policyTypeId: "policyType40" };
  await begin(app, LIST, type);
  await expect(app.shown.getByText("共 15 场活动")).toBeVisible();
  await app.button("新增").tap();
  await pickDayOfMonth(app, "开始日期", 10);
  await pickDayOfMonth(app, "结束日期", 12);
  for (const [label, name] of Object.entries({ 品牌: "明湖春", 产品线: "高端酒" })) {
    await field(app, label).tap();
    await row(app, name).tap();
    await app.button("确定").tap();
  }
  await saveUnanswered(app, "POST HTTP_ACT_APPLY");
  await app.shown.getByLabel("备注").fill("第二场");
  await app.button("保存").tap();
  await tapAbove(app, "仍要保存");
  await app.expectPage(APPLICATION);
  await back(app);
  await expect(app.shown.getByText("共 17 场活动")).toBeVisible();
  expect(server.db.activities.slice(-2)).toMatchObject([{ remark: "" }, { remark: "第二场" }]);
});

test("participants, and a member of the team", async ({ app }) => {
  const bill = { applyId: "activity101", approveStatus: 0, pageType: "apply", policyBaseId: "policy101" };
  await begin(app, "pages/mkma/activityParticipant", bill);
  for (const [tab, rows] of [
    ["客户", 4],
    ["人员", 2],
  ] as const) {
    await app.shown.getByRole("tab", { name: tab }).tap();
    await expect(app.rows).toHaveCount(rows);
    await app.button("添加").tap();
    await app.rows.nth(10).tap();
    await saveUnanswered(app, "HTTP_ACT_ADDPARTICIPANT", "确定");
    await back(app);
    await expect(app.rows).toHaveCount(rows + 1);
  }

  await app.openPage("pages/mkma/activityPromoteTeamList", bill);
  await expect(app.rows).toHaveCount(2);
  await app.button("添加").tap();
  await choose(app, "人员编码", "品牌讲师");
  await saveUnanswered(app, "POST HTTP_ACT_TEAMEDIT");
  await back(app);
  await agree(app);
  await expect(app.rows).toHaveCount(3);
});

test("a customer's claim", async ({ app }) => {
  const summary = { applyId: "activity121", sumApplyId: "summary121", policyBaseId: "policy101" };
  await begin(app, "pages/mkma/activityCustomerReimbursementList", summary);
  await expect(app.shown).toContainText("暂无数据");
  await app.button("新增").tap();
  await choose(app, "财务组织", "Sundrel");
  await saveUnanswered(app, "POST HTTP_ACT_CUSTMERREIMS");
  await back(app);
  await agree(app);
  await expect(app.rows).toHaveCount(1);
});

test("a changed application", async ({ app, server }) => {
  app.allow(/ERR_|net::/);
  const place = app.shown.getByLabel("活动地点");
  await begin(app, APPLICATION, { applyId: "activity101" });
  await app.button("编辑").tap();
  await place.fill("大明湖");
  server.answer("PUT HTTP_ACT_APPLY", "lost");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("发现好像断网了～");
  await back(app);
  await agree(app);
  await expect(app.shown.getByText("大明湖")).toBeVisible();
  await app.button("编辑").tap();
  await expect(place).toHaveValue("大明湖");
});

test("an added picture", async ({ app, server }) => {
  app.allow(/ERR_|net::/);
  await app.login("sales", "phone");
  await app.openPage(APPLICATION, { applyId: "activity101" });
  const group = app.shown.locator(".block", { hasText: "活动方案" });
  server.answer("HTTP_ACT_ADDAPPLYATTACH", "lost");
  await group.getByRole("button", { name: "拍照" }).tap();
  await app.page.getByRole("button", { name: "从相册选择" }).tap();
  await expect(group.getByAltText("照片")).toBeVisible();
});
