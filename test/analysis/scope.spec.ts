/** What the analyses remember: across the customer lists, but not across a switch of role. */
import { ok } from "#standin/reply";
import { onPhone } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { back } from "../support/steps";
import { card, drill, expectPath, tab } from "./steps";

test("every customer count opens a list of that length, and back finds the same level and period", async ({
  app,
}) => {
  await app.login("region");
  await app.shown.getByText("客户分析").tap();
  await tab(app, "本年").tap();
  await drill(app, "鲁中大区");
  for (const [name, list] of Object.entries({
    ...{ 客户总数: "clientele", 潜在客户: "clienteleProspective", 发货客户: "clienteleDelivery" },
    ...{ 核销客户: "clienteleReimbursement", 流失客户: "clienteleLoss", 新增潜客: "clienteleProspective" },
  })) {
    const count = card(app, "淄博办事处").getByRole("button", { name });
    const figure = await count.locator("b").textContent();
    await count.tap();
    await app.expectPage(`pages/${list}`);
    await expect(app.shown.locator("h1"), name).toContainText(`（${figure}）`);
    await back(app);
    await expectPath(app, "全部", "鲁中大区");
    await expect(tab(app, "本年")).toHaveAttribute("aria-selected", "true");
  }
  await back(app);
  await expectPath(app, "全部");
  await back(app);
  await app.expectPage("pages/home");
});

test("a switch of role drops the management range and the customer analysis's period and level", async ({
  app,
  page,
  server,
}) => {
  const openPerPerson = async () => {
    await app.openPage("pages/analysis/perBehaviorPerspective");
    await app.idle();
    await back(app);
    await app.expectPage("pages/home");
    return app.lastRequest("HTTP_ANALYSIS_AVERAGEVISIT_SUBSUMMARY").body;
  };
  await app.login("multi", "phone");
  const former = await openPerPerson();
  await app.openPage("pages/analysisCustomerkhfx");
  await tab(app, "本年").tap();
  server.answer("POST HTTP_CUSTOMER_CUSTOMERDATASDETAILJUMP", { reply: ok([{ marketAreaId: "below" }]) });
  await app.button("下级").tap();
  await expect(app.shown.locator(".analysis-trail > span")).toHaveCount(2);
  // The back key leaves at any depth and forgets nothing.
  await onPhone(page, "pressBack");
  await app.expectPage("pages/home");

  await page.locator(".ORGAREROLE").tap();
  for (const name of ["Kestrin事业部", "蓬莱及长岛海岛综合试验区联合市场", "巡查专员", "确定"])
    await page.locator("#pop-alert-info").getByRole("button", { name, exact: true }).tap();
  await expect(page.locator(".showMultipUserInfo")).toHaveText("巡查专员/Kestrin事业部");

  expect(await openPerPerson()).not.toEqual(former);
  await app.openPage("pages/analysisCustomerkhfx");
  await expect(tab(app, "本月")).toHaveAttribute("aria-selected", "true");
  await expectPath(app, "全部");
});
