import { expect, test } from "../support/app";
import { tap, tapLast } from "../support/steps";
import { filterBy } from "./steps";

test("a salesman's plan is summed and submitted by branch and region, and shows in the accuracy", async ({
  app,
  server,
}) => {
  test.slow();
  const seeded = server.db.demandPlans.filter(({ pkOrgCode }) => pkOrgCode === "1");
  const thisWeek = seeded.find(({ owner }) => owner === "021201012")!;
  const plannedBy = (department: string) =>
    seeded
      .filter(({ owner, planWeek }) => owner.startsWith(department) && planWeek === thisWeek["planWeek"])
      .reduce((sum, plan) => sum + plan["planmaintainSalesmanB"][0].plannumWeek, 0);
  const firstFigure = () => app.rows.first().locator(".figure-strip b").first();
  const ours = (planned: number) => (planned + 77).toLocaleString("en");

  await app.login("sales");
  await tap(app, "要货计划");
  await tap(app, "新增要货计划");
  await tapLast(app, "济南基地");
  await expect(app.shown.locator(".tick-count b")).not.toHaveText("0");
  await app.button("确定").tap();
  await app.shown.getByLabel("周计划").first().fill("77");
  await app.button("保存").tap();
  await app.button("提交").tap();
  await expect(app.button("收回")).toBeVisible();
  await app.rows.first().tap();
  await expect(app.toast).toHaveText("已经查询到最根源");
  await tap(app, "返回");
  await expect(app.rows.first()).toContainText(/已提交\s*济南基地/);

  const salesman = server.db.persons.find(({ code }) => code === "021201011")!["name"];
  const steps = [
    ["branch", salesman, "77"],
    ["region", "济南办事处", ours(plannedBy("02120101"))],
  ];
  for (const [account, part, share] of steps) {
    await app.login(account);
    await tap(app, "要货计划");
    await expect(app.rows.first()).toContainText("未提交");
    await expect(app.button("新增要货计划")).toHaveCount(0);
    await app.rows.first().tap();
    await expect(firstFigure()).toHaveText(ours(plannedBy("02120101")));
    await expect(app.button("编辑")).toHaveCount(0);
    await app.rows.first().tap();
    await app.expectPage("pages/deliveryPlanMessDetail");
    await expect(app.rows.filter({ hasText: part }).locator("b").first()).toHaveText(share);
    await tap(app, "返回");
    await app.button("提交").tap();
    await expect(app.button("收回")).toBeVisible();
  }

  await app.login("region");
  await tap(app, "计划准确率");
  await expect(app.shown.locator(".plan-week")).toBeVisible();
  await filterBy(app, thisWeek["planWeekName"]);
  await expect(firstFigure()).toHaveText(ours(plannedBy("021201")));
  await app.rows.first().tap();
  await expect(app.rows.filter({ hasText: "济南办事处" }).locator("b").first()).toHaveText(
    ours(plannedBy("02120101")),
  );
});
