/** The four kinds of policy, their lists and their files. */
import { seen } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { fromMenu, row, showTab } from "../support/steps";
import { barButtons, openCard } from "./hubSteps";
import { agree, begin } from "./steps";

const POLICY = "pages/mkma/activityPolicyDetail";
const CONFERENCE = ["推广团队", "按产品赞助", "按人数赞助", "助促销品"];
const VISIT = ["推广团队", "产品范围", "助促销品"];

test("the process decides a policy's tabs, lists and fee layout", async ({ app }) => {
  const KINDS: [process: string, tabs: number, lists: string[], total: string[]][] = [
    ["mer_policy_secondary_conference", 4, CONFERENCE, ["￥17.80"]],
    ["mer_policy_village", 3, CONFERENCE, []],
    ["mer_policy_visit_factory", 4, VISIT, ["￥17.80"]],
    ["mer_policy_senior_conference", 3, VISIT, ["￥17.80"]],
    ["mer_policy_other", 4, CONFERENCE, ["￥17.80"]],
  ];
  const policyFees = [
    { feeItemName: "场地费", undertakeTypeCode: "01", estimateFee: "12.80" },
    { feeItemName: "其他", undertakeTypeCode: "03", estimateFee: 5 },
  ];
  await app.login("sales");
  for (const [index, [processDefinitionKey, tabs, lists, total]] of KINDS.entries()) {
    const policy = Object.assign(app.server.db.policies[index]!, { processDefinitionKey, policyFees });
    await app.openPage(POLICY, { applyId: policy["id"] });
    await expect(app.shown.getByText(policy["billCode"])).toBeVisible();
    await expect(app.shown.getByRole("tab")).toHaveCount(tabs);
    await showTab(app, "相关信息");
    await expect(app.shown.locator(".hub-card-title")).toHaveText(lists);
    await showTab(app, "费用");
    await expect(app.rows).toHaveCount(total.length ? 1 : 2);
    await expect(app.shown).toContainText("公司承担");
    await expect(app.shown.locator(".hub-total")).toHaveText(total);
  }
});

test("sponsorship is split by place; a group shows four files, and all of them behind its link", async ({
  app,
}) => {
  app.server.db.policies[2]!["sponsorshipProducts"].push({ goodsName: "别处", placeTypeCode: "05" });
  await app.login("sales", "phone");
  await app.openPage(POLICY, { applyId: "policy103" });
  await row(app, "活动政策（正式版）.pdf").tap();
  await expect.poll(() => seen(app.page, "opened")).toEqual(["policy2024.pdf"]);
  await expect(app.toast).toHaveText("下载成功");
  const pictures = app.shown.locator(".attach-picture");
  await expect(pictures).toHaveCount(4);
  await app.shown.getByText("全部文件").last().tap();
  await expect(pictures).toHaveCount(5);
  await app.button("返回").tap();

  await showTab(app, "相关信息");
  await openCard(app, "按产品赞助");
  await expect(app.shown.locator(".block")).toHaveText([/本地酒店.*本地会场/s, /景区酒店.*景区会场/s]);
  await expect(app.rows).toHaveCount(4);
});

test("the owner withdraws a policy, submits it without a question, and deletes it while free", async ({
  app,
}) => {
  await begin(app, POLICY, { applyId: "policy201" });
  const withdraw = async () => {
    await app.button("收回").tap();
    await agree(app);
    await expect(barButtons(app)).toHaveText(["提交"]);
  };
  await withdraw();
  expect(app.lastRequest("HTTP_APPROVE_PROCESSCALLBACK").body).toEqual({
    processDefinitionkey: "mer_policy_secondary_conference",
    bussinessNo: "policy201",
  });
  await app.button("提交").tap();
  await withdraw();
  expect(app.lastRequest("HTTP_APPROVE_TASKSTART").body).toMatchObject({ bussinessNo: "policy201" });
  await fromMenu(app, "删除");
  await agree(app);
  await app.expectPage("pages/home");
  expect(app.server.db.policies.map(({ id }) => id)).not.toContain("policy201");
});

test("a policy shows the totals of its sponsored products after they were opened", async ({ app }) => {
  await begin(app, POLICY, { applyId: "policy201" });
  await app.button("收回").tap();
  await agree(app);
  await expect(barButtons(app)).toHaveText(["提交"]);
  await showTab(app, "相关信息");
  await expect(app.shown).not.toContainText("预计赞助");
  await fromMenu(app, "销量跟踪");
  await expect(app.rows).toHaveCount(2);
  await app.button("返回").tap();
  await expect(app.shown).toContainText(/预计销量\s*3,500\s*预计赞助\s*￥52,750/);
});

test("an added picture shows, even if the service answers without its id", async ({ app, server }) => {
  const [policy] = server.db.policies;
  Object.assign(policy!, { approveStatus: 0 });
  await app.login("sales", "phone");
  await app.openPage(POLICY, { applyId: policy!["id"] });
  await showTab(app, "附件");
  await expect(app.shown).toContainText("政策文件");
  server.answer("HTTP_ACT_ADDAPPLYATTACH", "empty");
  server.db.activityAttachments.push({
    ...{ id: "added", applyId: policy!["id"], policyAttachGroupId: "documents1" },
    ...{ fileName: "新照片.jpg", url: "/standin/picture/1/新.svg" },
  });
  await app.button("拍照").first().tap();
  await app.page.getByRole("button", { name: "从相册选择" }).tap();
  await expect(row(app, "新照片.jpg")).toBeVisible();
});
