import { ok } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { fromMenu, tapAbove } from "../support/steps";
import { confirm, field, RANGE, tapRow, turnWheels, YEAR } from "./steps";

async function editFreeBill(app: App): Promise<void> {
  await app.login("sales");
  await app.openPage("pages/targadjustment");
  await tapRow(app, "自由");
  await fromMenu(app, "编辑");
}

async function pickTarget(app: App): Promise<void> {
  await app.shown.getByRole("button", { name: "添加调整目标" }).tap();
  await app.expectPage("pages/targadjustmentRefer");
  await app.rows.first().tap();
  await app.button("确定").tap();
}

async function fillNewBill(app: App, target: string): Promise<void> {
  await app.login("sales");
  await app.openPage("pages/targadjustmentadd");
  await pickTarget(app);
  await field(app, /^考核目标/).fill(target);
}

/** The bill is stored, but its approval doesn't start. */
async function submitRefused(app: App): Promise<void> {
  app.server.answer("HTTP_APPROVE_TASKSTART", { reply: { success: "0", msg: "流程未配置" } });
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("流程未配置");
}

test("a new bill that may be stored already is sent again only after a question", async ({ app, server }) => {
  await fillNewBill(app, "150");
  server.answer("HTTP_SALESTARGETS_SALEAPPLYSUBMIT", "lost");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText(/断网/);
  await field(app, /^考核目标/).fill("160");
  await app.button("提交").tap();
  await expect(app.dialog).toContainText("再次保存可能会重复");
  await tapAbove(app, "取消");
  await expect(field(app, /^考核目标/)).toHaveValue("160");
  expect(app.sent("HTTP_SALESTARGETS_SALEAPPLYSUBMIT")).toHaveLength(1);
});

test("an edited bill keeps its remark and year, and a second try after a refused start adds no line twice", async ({
  app,
  server,
}) => {
  const bill = server.db.saleApplies.find(({ state }) => state === 0)!;
  Object.assign(bill, { saleTargetRangeId: `range${YEAR - 1}`, saleTargetRangeYear: String(YEAR - 1) });
  await editFreeBill(app);
  await expect(field(app, "备注")).toHaveValue("宴席订单增加");
  await app.shown.getByText("目标年度").tap();
  await expect(app.page.locator(".picker-item-selected")).toHaveText(`${YEAR - 1}年`);
  await turnWheels(app, `${YEAR}年`);
  await confirm(app);

  await app.button("删除第1条目标").tap();
  await pickTarget(app);
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("第2条目标:考核目标及协议目标都未变化");

  const added = app.shown.getByLabel(/^考核目标/).last();
  await added.fill("1");
  await submitRefused(app);
  await added.fill("2");
  await app.button("提交").tap();
  await app.expectPage("pages/targadjustmentdetail");
  await expect(app.button("收回")).toBeVisible();

  const marks = app
    .sent("HTTP_SALESTARGETS_SALEAPPLYUPDATE")
    .map((body) => body["saleApplyItems"].map((line: { persistStatus: string }) => line.persistStatus));
  expect(marks).toEqual([
    ["new", "fdel", "upd"],
    ["upd", "upd"],
  ]);
  expect(bill).toMatchObject({
    remark: "宴席订单增加",
    saleTargetRangeId: RANGE,
    saleApplyItems: [{ updateRangeValue: "2" }, {}],
  });
  await app.button("返回").tap();
  await expect(app.rows.filter({ hasText: bill["applyCode"] })).toContainText("审批中");
});

test("taking a bill back reloads the list beneath it once", async ({ app, server }) => {
  await app.login("sales");
  await app.openPage("pages/returnTargetAdjustment");
  await tapRow(app, "审批中");
  await app.button("收回").tap();
  const loads = () => server.requests.filter(({ path }) => path.endsWith("/staff-apply-content")).length;
  const before = loads();
  await confirm(app);
  await expect(app.button("提交")).toBeVisible();
  await app.idle();
  expect(loads()).toBe(before + 1);
});

test("picks outlive a filter that hides them, and a payback bill is sent whole", async ({ app, server }) => {
  await app.login("sales");
  await app.openPage("pages/ReturnTargAdjustmentAdd");
  await expect(app.shown).toContainText(String(YEAR));
  await app.shown.getByRole("button", { name: "添加调整目标" }).tap();
  await app.button("确定").tap();
  await expect(app.toast).toHaveText("请选择要调整的目标");
  await tapRow(app, "中端酒");
  await app.button("筛选").tap();
  await app.page.getByRole("button", { name: "定制酒" }).tap();
  await app.page.getByRole("button", { name: "完成" }).tap();
  await expect(app.shown).toContainText("暂无数据");
  expect(
    server.requestsTo("reze-sales-target/app/returnmoy-man-apply/staff-apply-sale-content").at(-1)!.body,
  ).toEqual({
    ...{ productGroupIds: [], brandIds: [], productLine: ["line4"], customerIds: [] },
    ...{ saleTargetRangeId: RANGE, page: 0, size: 50 },
  });
  await app.button("确定").tap();
  await expect(app.shown.locator(".target-line-text")).toHaveText("1月 · 中端酒");

  await field(app, /^考核目标/).fill("7.5");
  await app.button("提交").tap();
  await app.expectPage("pages/returnTargetAdjustment");
  const { id, applyCode, returnmoyApplyItems } = server.db.returnmoyApplies.at(-1)!;
  const target = server.db.paybackTargets.find(
    (one) => one["id"] === returnmoyApplyItems[0].returnmoyStandardContentId,
  )!;
  expect(app.sent("reze-sales-target/app/returnmoy-apply/submit")).toEqual([
    {
      ...{ marrkId: "person021201011", marrkName: "郭子轩", marrkCode: "021201011" },
      ...{ billStatusId: "", billStatusCode: "", billStatusName: "", changeRangeValue: "", remark: "" },
      ...{ returnmoyTargetRangeId: RANGE, returnmoyTargetRangeYear: String(YEAR) },
      ...{ returnmoyMarketId: "area0212010101", returnmoyMarketCode: "0212010101" },
      ...{ returnmoyMarketName: "历下市场", organizationId: "org0212", organizationName: "Moravin事业部" },
      ...{ returnmoyYearrangeValue: target["returnmoyRangeValue"], updateYearrangeValue: 7.5 },
      returnmoyApplyItems: [
        { ...target, id: "", returnmoyStandardContentId: target["id"], updateRangeValue: "7.5" },
      ],
    },
  ]);
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toEqual([
    {
      ...{ processDefinitionkey: "returnmoy_apply", comment: "回款目标调整单发起" },
      ...{ bussinessNo: id, bussinessBillNo: applyCode },
    },
  ]);
});

test("the list pages on until a page brings nothing new", async ({ app, server }) => {
  const KEY = "HTTP_SALESTARGETS_SALEAPPLYLIST";
  const page = (first: number) => ({
    reply: ok(Array.from({ length: 10 }, (_, index) => ({ id: `b${first + index}` }))),
  });
  await app.login("sales");
  for (const first of [0, 10, 10]) server.answer(KEY, page(first));
  await app.openPage("pages/targadjustment");
  await expect(async () => {
    await app.shown.locator(".list-end").scrollIntoViewIfNeeded();
    await expect(app.shown.getByText("已加载全部")).toBeVisible({ timeout: 300 });
  }).toPass();
  await expect(app.rows).toHaveCount(20);
  expect(app.sent(KEY).map((body) => body["page"])).toEqual([0, 1, 2]);
});

test("only an answered search is remembered, for both kinds; a found draft can be deleted by its author", async ({
  app,
  server,
}) => {
  await app.login("sales");
  await app.openPage("pages/ReturnTargAdjustmentSearch");
  server.answer("reze-sales-target/app/returnmoy-apply/staff-apply-search", { status: 500 });
  for (const keyword of ["失败", "HKTZ"]) {
    await app.shown.locator("input").fill(keyword);
    await app.shown.locator("input").press("Enter");
    await app.idle();
  }
  await tapRow(app, "自由");
  await app.button("更多操作").tap();
  await app.page.getByRole("button", { name: "删除" }).tap();
  await confirm(app);
  await app.expectPage("pages/returnTargetAdjustment");
  await expect(app.rows).toHaveCount(3);
  await app.openPage("pages/targAdjustmentSearch");
  await expect(app.shown.locator(".search-his-item-text")).toHaveText(["HKTZ"]);

  const draft = server.db.saleApplies.find(({ state }) => state === 0)!;
  await app.openPage("pages/targadjustment");
  await tapRow(app, "自由");
  await fromMenu(app, "删除");
  await tapAbove(app, "确定");
  await app.expectPage("pages/targadjustment");
  expect(server.db.saleApplies).not.toContain(draft);
  const other = server.db.returnmoyApplies[0]!;
  other["state"] = 0;
  await app.login("branch");
  await app.openPage("pages/ReturnTargadjustmentdetail", { saleApplyId: other["id"] });
  await expect(app.shown).toContainText(other["applyCode"]);
  await app.idle();
  await expect(app.button("更多操作")).toHaveCount(0);
});

test("a bill list is never asked without its dates", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/returnTargetAdjustment");
  await app.button("筛选").tap();
  await expect(app.page.getByRole("textbox", { name: "开始日期" })).toHaveValue(/^\d/);
  await expect(app.page.getByRole("button", { name: /^清空.*日期/ })).toHaveCount(0);
});

test("select-all adds the listed targets to earlier picks, and is ticked only while all are picked", async ({
  app,
  server,
}) => {
  const KEY = "HTTP_SALESTARGETS_TARGETREFER";
  const targets = (...ids: string[]) => ({
    reply: ok({ content: ids.map((id) => ({ id, customerName: id })), totalElements: ids.length }),
  });
  const all = app.shown.getByRole("checkbox", { name: "全选" });
  await app.login("sales");
  await app.openPage("pages/targadjustmentadd");
  await app.idle();
  for (const page of [targets("甲", "乙"), targets("丙", "丁")]) server.answer(KEY, page);
  await app.shown.getByRole("button", { name: "添加调整目标" }).tap();
  await tapRow(app, "乙");
  await app.button("筛选").tap();
  await app.page.getByRole("button", { name: "完成" }).tap();
  await expect(app.rows.first()).toContainText("丙");
  await app.shown.getByText("全选").tap();
  await expect(all).toBeChecked();
  await tapRow(app, "丙");
  await expect(all).not.toBeChecked();
  await app.button("确定").tap();
  await expect(app.shown.getByText(/^\d\. /)).toHaveText(["1. 乙", "2. 丁"]);
});

test("after a lost answer no line is added twice; leaving a stored bill shows it as stored", async ({
  app,
  server,
}) => {
  const bill = server.db.saleApplies.find(({ state }) => state === 0)!;
  await editFreeBill(app);
  await pickTarget(app);
  await app.shown
    .getByLabel(/^考核目标/)
    .nth(2)
    .fill("777");
  server.answer("HTTP_SALESTARGETS_SALEAPPLYUPDATE", "lost");
  server.answer("HTTP_APPROVE_TASKSTART", { reply: { success: "0", msg: "流程未配置" } });
  await app.button("提交").tap();
  await expect(app.toast).toBeVisible();
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("流程未配置");
  expect.soft(bill["saleApplyItems"]).toHaveLength(3);

  await app.button("返回").tap();
  await confirm(app);
  await app.expectPage("pages/targadjustmentdetail");
  await expect(app.shown).toContainText("777");
  await app.button("返回").tap();
  await expect(app.rows.filter({ hasText: bill["applyCode"] })).toContainText("957");
});

test("the year wheel shows the service's texts as text, and may still be turning when it closes", async ({
  app,
  server,
}) => {
  const year = "<b>2031</b>";
  const ranges = [
    { id: RANGE, year: YEAR },
    { id: `"><i>`, year },
  ];
  server.answer("HTTP_SALESTARGETS_YEAR", { reply: ok(ranges) });
  await app.login("sales");
  await app.openPage("pages/targadjustmentadd");
  await app.shown.getByText("目标年度").tap();
  await turnWheels(app, `${year}年`);
  const wheel = await app.page.locator(".picker-items").elementHandle();
  await confirm(app);
  await expect(app.shown.getByText(year)).toBeVisible();
  await expect(app.page.locator(".picker-sheet")).toHaveCount(0);
  await wheel!.dispatchEvent("scroll");
});

test("a bill whose start went unanswered is in approval, so later changes are not written to it", async ({
  app,
  server,
}) => {
  await fillNewBill(app, "150");
  server.answer("HTTP_APPROVE_TASKSTART", "lost");
  server.answer("HTTP_SALESTARGETS_SALEAPPLYDETAIL", "dropped");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("网络异常，未能确认单据是否已提交，请稍后重试");
  await field(app, /^考核目标/).fill("15");
  await app.button("提交").tap();
  await expect(app.dialog).toContainText("之后如有修改，没有保存");
  await expect(field(app, /^考核目标/)).toHaveValue("15");
  await confirm(app);
  await app.expectPage("pages/targadjustment");
  expect(server.db.saleApplies.at(-1)).toMatchObject({
    state: 1,
    saleApplyItems: [{ updateRangeValue: "150" }],
  });
  expect(app.sent("HTTP_SALESTARGETS_SALEAPPLYUPDATE")).toEqual([]);
});

test("a second save after a refused start keeps the bill's status and has each line once", async ({
  app,
  server,
}) => {
  await fillNewBill(app, "150.5");
  await submitRefused(app);
  const bill = server.db.saleApplies.at(-1)!;
  const target = server.db.saleTargets.find(
    ({ id }) => id === bill["saleApplyItems"][0].saleStandardContentId,
  )!;
  const { saleRangeValue, agreeValue } = target;
  expect(app.sent("HTTP_SALESTARGETS_SALEAPPLYSUBMIT")).toEqual([
    {
      ...{ marrkId: "person021201011", marrkName: "郭子轩", marrkCode: "021201011" },
      ...{ billStatusId: "", billStatusCode: "", billStatusName: "", changeRangeValue: "", remark: "" },
      ...{ saleTargetRangeId: RANGE, saleTargetRangeYear: String(YEAR) },
      ...{ saleMarketId: "area0212010101", saleMarketCode: "0212010101", saleMarketName: "历下市场" },
      ...{ organizationId: "org0212", organizationName: "Moravin事业部" },
      ...{ saleYearRangeValue: saleRangeValue, updateYearRangeValue: 150.5 },
      saleApplyItems: [
        {
          ...{ ...target, id: "", saleStandardContentId: target["id"] },
          ...{ updateRangeValue: "150.5", updateAgreeValue: agreeValue },
        },
      ],
    },
  ]);
  Object.assign(bill, { billStatusCode: "01", billStatusName: "自由" });
  await field(app, /^考核目标/).fill("160");
  await app.button("提交").tap();
  await app.expectPage("pages/targadjustment");
  const [sent] = app.sent("HTTP_SALESTARGETS_SALEAPPLYUPDATE");
  expect(sent).toMatchObject({ id: bill["id"], applyCode: bill["applyCode"], updateYearRangeValue: 160 });
  expect(app.sent("HTTP_APPROVE_TASKSTART").at(-1)).toEqual({
    ...{ processDefinitionkey: "customer_sale_target", comment: "目标调整单发起" },
    ...{ bussinessNo: bill["id"], bussinessBillNo: bill["applyCode"] },
  });
  expect(bill).toMatchObject({ state: 1, billStatusCode: "01", billStatusName: "自由" });
  expect(bill["saleApplyItems"]).toEqual([expect.objectContaining({ updateRangeValue: "160" })]);
});
