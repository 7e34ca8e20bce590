/** An activity from the commitment to the customer's claim, by tapping. The hubs' totals follow the rows throughout. */
import jsQR from "jsqr";
import { type App, expect, test } from "../support/app";
import { row, showTab } from "../support/steps";
import { APPLICATION, card, figures, openCard, SUMMARY } from "./hubSteps";
import { agree, choose } from "./steps";

const newest = (app: App) => app.server.db.activities.at(-1)!;

async function tap(app: App, name: string, leadsTo: string): Promise<void> {
  await app.button(name).tap();
  await app.expectPage(leadsTo);
}

/** Opens the editor of the shown page, fills the last field with this label, and saves. */
async function edit(app: App, label: string, value: string): Promise<void> {
  await expect(app.button("编辑")).toBeVisible();
  const page = (await app.address())!;
  await app.button("编辑").tap();
  await app.shown.getByLabel(label).last().fill(value);
  await tap(app, "保存", page);
}

async function editComponent(
  app: App,
  hub: string,
  title: string,
  label: string,
  value: string,
): Promise<void> {
  await openCard(app, title);
  await edit(app, label, value);
  await tap(app, "返回", hub);
}

async function openApplication(app: App, query = ""): Promise<void> {
  await app.login("sales", query);
  await app.shown.getByText("活动申请").tap();
  await app.expectPage("pages/mkma/activityApplyList");
  await app.rows.first().tap();
  await expect(app.shown).toContainText(newest(app)["billCode"]);
}

async function submitAndApprove(app: App, billCode: string): Promise<void> {
  await app.button("提交").tap();
  await agree(app);
  await expect(app.shown.locator(".hub-head")).toContainText("审批中");
  for (const approver of ["branch", "region"]) {
    await app.login(approver);
    await app.shown.getByRole("button", { name: /^审批/ }).tap();
    await app.shown.getByText(newest(app)["merTopic"]).first().tap();
    await expect(app.shown.locator(".hub-head")).toContainText(billCode);
    await app.button("同意").tap();
    await app.page.getByRole("button", { name: "确定", exact: true }).last().tap();
    await expect(app.toast).toHaveText("审批成功");
  }
}

/** Reads the picture on the screen, as a guest's camera would. */
async function scanQrCode(app: App): Promise<string | undefined> {
  await app.button("签到码").tap();
  const { pixels, size } = await app.page
    .getByAltText("签到二维码")
    .evaluate(async (picture: HTMLImageElement) => {
      await picture.decode();
      const size = picture.naturalWidth;
      const canvas = new OffscreenCanvas(size, size).getContext("2d")!;
      canvas.drawImage(picture, 0, 0);
      const bytes = canvas.getImageData(0, 0, size, size).data;
      return { size, pixels: Array.from(bytes, (byte) => String.fromCharCode(byte)).join("") };
    });
  return jsQR(Uint8ClampedArray.from(Buffer.from(pixels, "latin1")), size, size)?.data;
}

test("an activity is applied for, held, summarised and claimed", async ({ app, page, server }) => {
  test.setTimeout(150_000);
  const [host, guest] = [server.db.customers[0]!, server.db.customers[1]!];

  await test.step("apply", async () => {
    await app.login("sales");
    await app.shown.getByText("活动申请").tap();
    await expect(app.rows.first()).toBeVisible();
    await app.button("新增").tap();
    await app.button("同意").tap();
    for (const day of ["开始日期", "结束日期"]) {
      await app.shown.getByRole("button", { name: new RegExp(`^${day}`) }).tap();
      await page.locator(".rd-day-today").tap();
      await expect(page.locator(".rd-day-today")).toHaveCount(0);
    }
    await choose(app, "主办客户", host["name"]);
    await choose(app, "地点类型", "本地酒店");
    await app.shown.getByRole("textbox", { name: "预计人数" }).fill("30");
    await tap(app, "保存", APPLICATION);
  });

  await test.step("add fees and components", async () => {
    await showTab(app, "费用");
    await edit(app, "预计费用", "3000.1");
    await expect(app.shown.locator(".hub-total")).toHaveText("￥8,000.60");

    await showTab(app, "相关信息");
    await editComponent(app, APPLICATION, "助促销品", "预计数量", "10");
    await expect(figures(app, "助促销品")).toHaveText(["10 (1)", /220/]);
    await editComponent(app, APPLICATION, "产品赞助", "预计销量", "100.1");
    await expect(figures(app, "产品赞助")).toHaveText(["2", "100.1", "￥850.85", "￥5,000.50"]);

    await card(app, "参会人员").getByText("添加").tap();
    for (const customer of [host, guest]) await row(app, customer["mobile"]).tap();
    await tap(app, "确定", "pages/mkma/activityParticipant");
    await tap(app, "返回", APPLICATION);
    await expect(figures(app, "参会人员")).toHaveText(["2", "0"]);

    await card(app, "推广团队").getByText("添加").tap();
    await app.expectPage("pages/mkma/activityPromoteTeamEdit");
    await choose(app, "人员编码", "品牌讲师");
    await tap(app, "保存", "pages/mkma/activityPromoteTeamDetail");
    await tap(app, "返回", "pages/mkma/activityPromoteTeamList");
    await tap(app, "返回", APPLICATION);
    await expect(figures(app, "推广团队")).toHaveText(["1", "￥260.50"]);
  });

  await test.step("approve the application", () => submitAndApprove(app, newest(app)["billCode"]));

  await test.step("a guest signs in by the QR code", async () => {
    await openApplication(app);
    const address = await scanQrCode(app);
    await page.context().setStorageState({ cookies: [], origins: [] });
    await page.goto(address!);
    await page.getByLabel("手机号").fill(guest["mobile"]);
    await page.getByRole("button", { name: "获取信息" }).tap();
    await page.getByRole("button", { name: "签到" }).tap();
    await expect(page.getByText("签到成功")).toBeVisible();
  });

  await test.step("summarise", async () => {
    await openApplication(app, "phone");
    await app.button("活动总结").tap();
    await expect(app.shown.getByRole("textbox", { name: "实际人数" })).toHaveValue("1");
    await tap(app, "保存", SUMMARY);
    await app.button("拍照").first().tap();
    await page.getByRole("button", { name: "从相册选择" }).tap();
    await expect(app.button("删除图片")).toHaveCount(1);
    expect(app.lastRequest("HTTP_ACT_SUMMARY_ADDATTACH").body).toMatchObject([
      { sumApplyId: server.db.summaries.at(-1)!["id"], attachGroupId: "group1", persistStatus: "new" },
    ]);

    await showTab(app, "费用");
    await edit(app, "实际费用", "2880.8");
    await expect(app.shown.locator(".hub-total")).toHaveText("￥2,880.80");

    await showTab(app, "相关信息");
    await editComponent(app, SUMMARY, "餐饮安排", "实际数量", "30");
    await expect(figures(app, "餐饮安排")).toHaveText(["2", "36", "￥10,335.00"]);
    await editComponent(app, SUMMARY, "合影", "实际数量", "2");
    await expect(figures(app, "合影")).toHaveText(["42", "￥1,060.00"]);

    await openCard(app, "订货情况");
    await row(app, "泉城特曲").tap();
    await row(app, guest["mobile"]).tap();
    await app.button("确定").tap();
    await app.shown.getByLabel("订货数量").fill("60.2");
    await tap(app, "保存", "pages/mkma/activityOrderList");
    await tap(app, "返回", SUMMARY);
    await expect(figures(app, "订货情况")).toHaveText(["3", "60.2"]);

    await openCard(app, "产品赞助");
    await app.button("销量跟踪").tap();
    await agree(app);
    await expect(app.toast).toHaveText("销量跟踪已完成");
    await tap(app, "返回", SUMMARY);
    await expect(figures(app, "产品赞助")).toHaveText(["2", "60.2", "￥511.70"]);
    await expect(figures(app, "推广团队")).toHaveText(["1", "￥260.50"]);
    await expect(figures(app, "参会人员")).toHaveText(["2"]);
  });

  await test.step("approve the summary", () =>
    submitAndApprove(app, server.db.summaries.at(-1)!["billCode"]));

  await test.step("claim the customer's fees", async () => {
    await openApplication(app);
    await tap(app, "查看总结", SUMMARY);
    await showTab(app, "费用");
    await tap(app, "客户报销", "pages/mkma/activityCustomerReimbursementEdit");
    await choose(app, "财务组织", "财务部");
    await tap(app, "保存", "pages/mkma/activityCustomerReimbursementDetail");
    await app.button("提交").tap();
    await agree(app);
    await expect(app.toast).toHaveText("提交成功");
    await tap(app, "返回", "pages/mkma/activityCustomerReimbursementList");
    await expect(app.rows).toHaveText([/审批中.*￥2,880\.80/s]);
    await tap(app, "返回", SUMMARY);
  });

  await test.step("the field force sees it as a concluded activity", async () => {
    await app.login("sales");
    await app.shown.getByText("终端活动", { exact: true }).tap();
    await expect(app.rows.filter({ hasText: newest(app)["billCode"] })).toContainText("已结案");
  });
});
