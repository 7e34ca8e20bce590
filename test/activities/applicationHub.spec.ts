/** An application's detail page: its controls, fees, promotion goods, attachments and QR code. */

import { billNumber } from "#standin/data/random";
import { ok } from "#standin/reply";
import { pickOption } from "../customers/steps";
import { onPhone, seen } from "../session/simulatedPhone";
import { expect, test } from "../support/app";
import { back, fromMenu, row, showTab, tapAbove, type } from "../support/steps";
import { APPLICATION, barButtons, card, field, figures, LIST, openCard } from "./hubSteps";
import { agree, begin, choose, refusal, totals } from "./steps";

const FREE = { applyId: "activity101" };

test("each status offers its own buttons, menu and edit link", async ({ app }) => {
  const CASES: [applyId: string, status: string, buttons: string[], menu: string[], edits: number][] = [
    ["activity101", "自由态", ["提交"], ["删除"], 1],
    ["activity104", "自由态", ["提交"], ["查看安排", "删除"], 1],
    ["activity105", "审批中", ["收回"], [], 0],
    ["activity109", "审批通过", ["活动总结"], ["查看安排"], 0],
    ["activity113", "审批通过", ["查看总结"], ["查看安排", "销量跟踪", "客户报销"], 0],
    ["activity125", "审批不通过", ["收回"], [], 1],
  ];
  await app.login("sales");
  for (const [applyId, status, buttons, menu, edits] of CASES) {
    await app.openPage(APPLICATION, { applyId });
    await expect(app.shown.locator(".hub-head .tag")).toHaveText(status);
    await expect(barButtons(app)).toHaveText(buttons);
    await expect(app.button("编辑")).toHaveCount(edits);
    await expect(app.button("更多操作")).toHaveCount(menu.length ? 1 : 0);
    if (menu.length === 0) continue;
    await app.button("更多操作").tap();
    await expect(app.page.locator(".menu-sheet .row")).toHaveText(menu);
    await app.page.keyboard.press("Escape");
  }

  // The rejected one has been submitted again since.
  app.server.db.activities.find(({ id }) => id === "activity125")!["approveStatus"] = 1;
  await app.button("编辑").tap();
  await expect(app.shown.locator(".hub-head .tag")).toHaveText("审批中");
});

test("a free application is submitted, withdrawn and deleted", async ({ app }) => {
  await begin(app, APPLICATION, FREE);
  for (const step of ["提交", "收回"]) {
    await app.button(step).tap();
    await agree(app);
  }
  expect(app.lastRequest("HTTP_APPROVE_TASKSTART").body).toMatchObject({
    ...{ bussinessNo: "activity101", bussinessBillNo: billNumber("HD", 101), comment: "活动申请单发起" },
  });
  await expect(app.button("提交")).toBeVisible();
  app.server.answer("HTTP_ACT_DELETEAPPLY", refusal("活动已被引用"));
  await fromMenu(app, "删除");
  await agree(app);
  await expect(app.toast).toHaveText("活动已被引用");
  await fromMenu(app, "删除");
  await agree(app);
  await app.expectPage(LIST);
  await expect(app.shown.getByText("共 14 场活动")).toBeVisible();
});

test("after a submission, components open without their edit button", async ({ app }) => {
  await begin(app, APPLICATION, { ...FREE, forNum: "tab2" });
  await expect(card(app, "助促销品")).toBeVisible();
  const held = app.server.hold("HTTP_ACT_GETAPPLYCOMPONENT");
  await app.button("提交").tap();
  await agree(app);
  await expect(app.button("收回")).toBeVisible();
  await expect(card(app, "助促销品")).toHaveCount(0);
  await held.release();
  await openCard(app, "助促销品");
  await expect(app.shown.locator(".rows, .block").first()).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);
});

test("the list beneath shows the new status after a submit", async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage(LIST, { activityTypeId: "applyType20" });
  // The application fails to load: back still leads to the list.
  app.server.answer("HTTP_ACT_GETAPPLYDETAIL", { status: 500 });
  await app.rows.first().tap();
  await expect(app.button("重新加载")).toBeVisible();
  await back(app);
  await app.rows.first().tap();
  await app.button("提交").tap();
  await agree(app);
  await expect(app.button("收回")).toBeVisible();
  await onPhone(app.page, "pressBack");
  await app.expectPage(LIST);
  await expect(app.rows.first()).toContainText("审批中");
});

test("fees: abandoned edits change nothing, saved ones update every total", async ({ app }) => {
  await begin(app, APPLICATION, FREE);
  const amounts = app.shown.getByLabel("预计费用");
  await showTab(app, "费用");
  await app.button("编辑").tap();
  await amounts.last().fill("1");
  await app.button("返回").tap();
  await expect(app.dialog).toContainText("是否取消？");
  await tapAbove(app, "确定");
  await app.button("编辑").tap();
  await expect(amounts.last()).toHaveValue("2600");

  await amounts.first().fill("12.3456");
  await amounts.nth(1).fill("");
  await expect(amounts.first()).toHaveValue("12.35");
  await expect(totals(app)).toHaveText("￥2612.35");
  const person = app.server.db.persons[0]!;
  app.server.db.persons[1]!["name"] = person["name"];
  await choose(app, "收款人员", person["code"]);
  await app.button("保存").tap();
  await expect(app.shown.locator(".hub-total")).toHaveText("￥2,612.35");
  expect(app.lastRequest("HTTP_ACT_FEESAVE").body).toMatchObject([
    { estimateFee: 12.35, persistStatus: "upd" },
    { estimateFee: null, payObjectPersonId: person["id"], payObjectPersonCode: person["code"] },
    { estimateFee: 2600, persistStatus: "upd" },
  ]);
  await showTab(app, "相关信息");
  await expect(figures(app, "产品赞助").last()).toHaveText("￥12.35");
});

test("a payee without a name is listed by code, and saved without a name", async ({ app }) => {
  const [person] = app.server.db.persons;
  const { id, code } = person!;
  person!["name"] = null;
  await begin(app, APPLICATION, FREE);
  await showTab(app, "费用");
  await app.button("编辑").tap();
  await choose(app, "收款人员", code);
  await expect(field(app, "收款人员").first()).toContainText("已选择");
  await app.button("保存").tap();
  await expect(app.shown.locator(".hub-total")).toBeVisible();
  expect(app.lastRequest("HTTP_ACT_FEESAVE").body).toContainEqual(
    expect.objectContaining({ payObjectPersonId: id, payObjectPersonCode: code, payObjectPersonName: "" }),
  );
});

test("promotion goods stay new over a failed save, and the hub's figures follow", async ({ app }) => {
  app.server.db.activityGoods = [];
  const SAVE = "reze-act/mer/apply-prom-items/batch-save";
  await begin(app, APPLICATION, { ...FREE, forNum: "tab2" });
  await expect(figures(app, "助促销品")).toHaveText(["0 (0)", "￥0.00"]);
  await openCard(app, "助促销品");
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计数量").nth(1).fill("3");
  await expect(field(app, "金额").nth(1)).toContainText("￥14.4");
  app.server.answer(SAVE, { reply: { status: 0, msg: "服务繁忙" } });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("服务繁忙");
  await app.button("保存").tap();
  await expect(row(app, "开瓶器")).toContainText("预计数量 3");
  expect(app.lastRequest(SAVE).body[1]).toMatchObject({
    persistStatus: "new",
    merApplyId: "activity101",
    estimateTotalFee: 14.4,
  });
  await app.button("返回").tap();
  await expect(figures(app, "助促销品")).toHaveText(["3 (1)", "￥14.40"]);
});

test("approved goods are claimed in list order, rows of the same goods together, and counted", async ({
  app,
}) => {
  const [first, , third] = app.server.db.activityGoods.filter(
    ({ merApplyId }) => merApplyId === "activity109",
  );
  app.server.db.activityGoods.push({ ...third, id: "twin" });
  await begin(app, APPLICATION, { applyId: "activity109", forNum: "tab2" });
  await openCard(app, "助促销品");
  await expect(barButtons(app)).toHaveText(["领用"]);
  // A colleague has claimed some since the list was loaded.
  third!["outboundAmount"] = 4;
  await app.button("领用").tap();
  await app.expectPage("pages/mkma/activityApplyChooseList");
  await expect(app.shown).toContainText("已出库 4");
  for (const name of ["冰桶", "品鉴杯"]) await row(app, name).tap();
  await expect(app.shown.locator(".tick-count")).toHaveText("已选 3");
  await app.button("确定").tap();
  await app.expectPage("pages/indentPromotionAdded");
  expect(await app.page.evaluate("__app.currentPage().query.promoData.bvos")).toMatchObject([
    {
      csrcbid: first!["id"],
      nnum: 10,
      cmaterialcode: first!["goodsCode"],
      csendstockorgid: first!["requireOrgId"],
    },
    { csrcbid: third!["id"] },
    { csrcbid: "twin" },
  ]);

  for (const index of [3, 2]) await app.button(`删除物料明细 ${index}`).tap();
  for (const option of ["费用归集客户", "预算属性", "收支项目"]) await pickOption(app, option);
  await app.idle();
  await app.button("保存并提交").tap();
  await agree(app);
  await app.expectPage("pages/mkma/activityApplyGenreList");
  await expect(row(app, "品鉴杯")).toContainText("已出库 10");
});

test("one failed figure spares the others; without components there are no cards and no fees", async ({
  app,
}) => {
  app.server.answer("HTTP_ACT_TEAMFINDBYAPPLY", { status: 500 });
  await begin(app, APPLICATION, { ...FREE, forNum: "tab2" });
  await expect(card(app, "推广团队")).toContainText("加载失败");
  await expect(figures(app, "助促销品")).toHaveText(["56 (3)", "￥689.00"]);
  await app.button("重试").tap();
  await expect(figures(app, "推广团队")).toHaveCount(2);
  await app.openPage(APPLICATION, { applyId: "activity104", forNum: "tab2" });
  await expect(figures(app, "活动安排")).toHaveText(["有需求", "有需求", "未填写"]);

  app.server.answer("HTTP_ACT_GETAPPLYCOMPONENT", { reply: [{ applyComponentCode: "apply02" }] });
  await app.openPage(APPLICATION, { applyId: "activity102", junpType: "detail" });
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
  await showTab(app, "费用");
  await app.idle();
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
});

test("a picture is added and deleted by its new id; a long press saves the QR code", async ({ app }) => {
  await app.login("sales", "phone");
  const group = app.shown.locator(".block", { hasText: "活动方案" });
  await app.openPage(APPLICATION, { applyId: "activity105" });
  await expect(group).toBeVisible();
  await expect(group.getByRole("button", { name: "拍照" })).toHaveCount(0);
  await app.openPage(APPLICATION, FREE);
  await group.getByRole("button", { name: "拍照" }).tap();
  await app.page.getByRole("button", { name: "从相册选择" }).tap();
  await expect(group.getByAltText("照片")).toBeVisible();
  const stored = app.server.db.activityAttachments.at(-1)!;
  expect(stored).toMatchObject({ applyId: "activity101", policyAttachGroupId: "group2", dr: 0 });
  await group.getByRole("button", { name: "删除图片" }).tap();
  await expect(group.getByAltText("照片")).toHaveCount(0);
  expect(app.lastRequest("HTTP_ACT_DELETEAPPLYATTACH").body).toEqual({ ids: stored["id"] });

  const before = ((await seen(app.page, "album")) as unknown[]).length;
  await app.button("签到码").tap();
  await app.page.getByAltText("签到二维码").dispatchEvent("pointerdown");
  await app.page.getByRole("button", { name: "保存图片" }).tap();
  await expect
    .poll(() => app.page.evaluate(`__phone.album[${before}]?.name`))
    .toMatch(/^activity_qrcode_\d+\.jpg$/);
});

test("fees that aren't stored yet are added once if the answer is lost", async ({ app, server }) => {
  app.allow(/ERR_|net::/);
  const offered = ["01", "02"].map((undertakeTypeCode) => ({ feeItemId: "fee1", undertakeTypeCode }));
  await begin(app, "pages/mkma/activityFeeEdit", {
    ...{ pageType: "apply", activityFees: offered },
    applyId: "activity101",
  });
  const amounts = app.shown.getByLabel("预计费用");
  await type(amounts.first(), "1 2 0");
  server.answer("HTTP_ACT_FEESAVE", "lost");
  await app.button("保存").tap();
  await expect(app.toast).toBeVisible();
  const stored = offered.map((fee, index) => ({ ...fee, id: `F${index}`, estimateFee: index ? null : 120 }));
  server.answer("HTTP_ACT_FEE", { reply: ok(stored) });
  await type(amounts.last(), "8 0");
  await app.button("保存").tap();
  await expect(amounts).toHaveCount(0);
  expect(app.sent("HTTP_ACT_FEESAVE")).toMatchObject([
    [{ persistStatus: "new" }, { persistStatus: "new" }],
    [
      { id: "F0", estimateFee: 120, persistStatus: "upd" },
      { id: "F1", estimateFee: 80, persistStatus: "upd" },
    ],
  ]);
});

test("sponsored products that were changed keep their totals when the basic information is saved", async ({
  app,
}) => {
  await begin(app, APPLICATION, { ...FREE, forNum: "tab2" });
  await openCard(app, "产品赞助");
  await app.button("编辑").tap();
  await app.shown.getByLabel("预计销量").first().fill("1000");
  await app.button("保存").tap();
  await app.button("返回").tap();
  await showTab(app, "基本信息");
  await app.button("编辑").tap();
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  expect(app.lastRequest("PUT HTTP_ACT_APPLY").body["totalEstimateSaleTarget"]).toBe(1150);
});
