/** Terminal agreements and display agreements. */
import { format } from "#core/dates";
import { ok, refuse } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { fromMenu, tap, tapAbove } from "../support/steps";
import { approve, choose, comment } from "../terminals/steps";

const LIST = "pages/posadjustlist";
const DETAIL = "pages/posadjustdetail";
const LOAD = "HTTP_POS_GET_TERMINALSCALEAPPLYSDETAIL";
const SAVE = "HTTP_POS_GET_TERMINALSCALEAPPLYSADD";
const CLEAR = "POST HTTP_POS_GET_TERMINALSCALEAPPLYS_CLEAR_PROCESSINSTANCE";
const START = "POST HTTP_APPROVE_TASKSTART";
const input = (app: App, label: string) => app.shown.getByLabel(label).last();

/** The seeds are free, in approval, approved and rejected in turn. */
async function openSeed(app: App, index: number) {
  const agreement = app.server.db.agreements[index]!;
  await app.login("sales", "phone");
  await app.openPage(LIST);
  await app.rows.filter({ hasText: agreement["code"] }).locator(".row-tap").tap();
  await app.expectPage(DETAIL);
  return agreement;
}

async function pickToday(app: App, label: string): Promise<void> {
  await tap(app, label);
  // Wheels start at today; a calendar has to be told.
  await app.page
    .locator(".modal-in")
    .locator(`[data-day="${format(Date.now(), "yyyy-MM-dd")}"], button:text-is("确定")`)
    .tap();
  await expect(app.page.locator(".picker-sheet")).toHaveCount(0);
}

test("an outlet that another business unit has filed offers the dealers of the user's own", async ({
  app,
  server,
}) => {
  const shop = server.db.outlets[0]!;
  shop["organizationId"] = "org0215";
  await app.login("sales", "phone");
  await app.openPage("pages/posterminaldetail", { posId: shop["id"], selfPid: "201" });
  await fromMenu(app, "协议");
  await choose(app, "经销商", shop["terminalSuppliers"][0].customerName);
});

test("a form without a sales target doesn't ask for one", async ({ app, server }) => {
  const { schema } = server.db.templates.find(({ busiObject }) => busiObject === "terminalScaleApply")!;
  const [head] = schema.head.comps;
  // One required field is left, the grade.
  head.items = head.items.filter(({ key }: { key: string }) => ["newLevelid", "remark"].includes(key));
  schema.tabs = [];
  await app.login("sales", "phone");
  await app.openPage("pages/posterminaldetail", { posId: server.db.outlets[0]!["id"], selfPid: "201" });
  await fromMenu(app, "协议");
  await choose(app, "申请等级", "A级");
  await tap(app, "保存并提交");
  await expect(app.toast).toHaveText("终端协议申请单发起成功");
});

test("a new agreement is stored twice only if the user wants that, and submitted though a start is refused", async ({
  app,
  server,
}) => {
  test.slow();
  const shop = server.db.outlets[0]!;
  const dealer = server.db.customers[0]!;
  const count = server.db.agreements.length;
  const today = new Date().setHours(0, 0, 0, 0);
  await app.login("sales", "phone");
  server.answer("HTTP_POS_SUPPLY_DEALER", { reply: ok([dealer]) });
  await app.openPage("pages/posterminaldetail", { posId: shop["id"], selfPid: "201" });
  await fromMenu(app, "协议");
  await choose(app, "申请等级", "A级");
  await expect(input(app, "目标销量（万）")).not.toBeEditable();
  await pickToday(app, "协议开始日期");
  await pickToday(app, "协议结束日期");
  for (const [label, text, total] of [
    ["陈列月数", "2", "0"],
    ["每月陈列费", "0.1", "0.2"],
    ["陈列月数", "3", "0.3"],
  ] as const) {
    await input(app, label).fill(text);
    await expect(input(app, "陈列费合计")).toHaveValue(total);
  }
  await tap(app, "拍照");
  await expect(app.shown.locator('img[data-src^="/group1"]')).toBeVisible();
  await choose(app, /^协议项目/, 0);
  await input(app, "陈列数量").fill("4");
  await tap(app, "保存并提交");
  await expect(app.toast).toHaveText("目标销量（件）不能为空！");
  await input(app, "目标销量（件）").fill("99");
  await choose(app, "申请等级", "B级");
  await expect(input(app, "目标销量（件）")).toHaveValue("");
  await choose(app, "申请等级", "A级");
  await input(app, "目标销量（件）").fill("100");

  server.answer(SAVE, "lost");
  await tap(app, "保存并提交");
  await expect(app.toast).toContainText("断网");
  await tap(app, "保存并提交");
  await tapAbove(app, "取消");
  server.answer(START, { reply: ok({ success: 0, msg: "没有审批人" }) });
  await tap(app, "保存并提交");
  await tapAbove(app, "仍要保存");
  await expect(app.page.getByText("没有审批人,将以自由态存储,请联系管理员")).toBeVisible();
  await tapAbove(app, "确定");
  await input(app, "目标销量（件）").fill("120");
  await tap(app, "保存并提交");
  await app.expectPage("pages/posterminal");
  expect(server.db.agreements).toHaveLength(count + 2);
  const agreement = server.db.agreements[0]!;
  expect(agreement).toMatchObject({
    ...{ terminalid: shop["id"], terminalcode: shop["code"], terminalname: shop["name"] },
    ...{ originLevelid: shop["terminalGradeId"], newLevelcode: "A" },
    ...{ customerCode: dealer["code"], customerName: dealer["name"] },
    ...{ targetSalenum: "120", ext5: "0.3" },
    ...{ ext26: shop["seniorTerminalTypeId"], ext29: shop["seniorTerminalTypeName"] },
    ...{ ext27: shop["canalTypeId"], ext28: shop["canalTypeName"] },
    terminalScaleapplyItems: [{ itemname: "陈列协议", displayNum: "4" }],
  });
  expect(app.sent(SAVE)[0]).toMatchObject({
    ...{ id: "", persistStatus: "new", auditStatus: "0", personId: "person021201011" },
    customerId: dealer["id"],
    protocolBegindate: today,
    protocolEnddate: today + 86_399_000,
  });
  const { busiBillParam, ...start } = app.sent(START)[1]!;
  expect(start).toEqual({
    processDefinitionkey: "terminal_degree_apply",
    comment: "终端协议申请单",
    bussinessNo: agreement["id"],
    bussinessBillNo: agreement["code"],
  });
  expect(JSON.parse(atob(busiBillParam))).toEqual({
    chanalType: shop["canalTypeId"],
    seniorTerminalType: shop["seniorTerminalTypeId"],
    terminalGradeId: shop["terminalGradeId"],
  });

  for (const account of ["branch", "region"]) await approve(app, account, `${shop["name"]}，申请等级：A级`);
  expect(agreement).toMatchObject({ auditStatus: "2", ext17: "1" });
  expect(shop["terminalGradeId"]).toBe(agreement["newLevelid"]);
  await app.openPage(`${DETAIL}?billId=${agreement["id"]}&orderTaskType=CHECK&orderDealType=off`);
  await tap(app, "取消审批");
  await expect(app.toast).toHaveText("协议已终审，不可取消审批!");
});

test("a rejected agreement is resubmitted as a new one, though its old workflow can be cleared only once, and its page stays", async ({
  app,
  server,
}) => {
  const old = await openSeed(app, 3);
  const flow = server.db.approvals.find(({ bussinessNo }) => bussinessNo === old["id"])!;
  await app.login("region", "phone");
  await app.openPage(DETAIL, { posId: old["id"] });
  await expect(app.shown.locator(".approve-step").first()).toBeVisible();
  await expect(app.button("重新提交")).toHaveCount(0);
  await openSeed(app, 3);
  await expect(app.button("重新提交")).toBeVisible();
  await tap(app, "重新提交");
  await expect(input(app, "目标销量（件）")).toHaveValue(String(old["targetSalenum"]));
  server.answer(CLEAR, { reply: ok({ success: "0", msg: "原流程正在审批" }) });
  await tap(app, "保存并提交");
  await expect(app.toast, "nothing was stored").toHaveText("原流程正在审批");
  expect(app.sent(SAVE)).toEqual([]);
  server.answer(CLEAR, "lost");
  await tap(app, "保存并提交");
  await expect(app.toast).toContainText("断网");
  server.answer(SAVE, { reply: refuse("协议期重叠") });
  await tap(app, "保存并提交");
  await expect(app.toast).toHaveText("协议期重叠");

  // The company has dropped the old agreement by now. Its page is the last to know it.
  await tap(app, "返回");
  await tapAbove(app, "确定");
  await app.expectPage(DETAIL);
  await app.idle();
  await tap(app, "重新提交");
  await expect(input(app, "目标销量（件）")).toHaveValue(String(old["targetSalenum"]));
  await tap(app, "保存并提交");
  await app.expectPage(LIST);
  const clearing = { processInstanceIds: [flow["id"]], scaleapplyId: old["id"] };
  expect(app.sent(CLEAR)).toEqual([clearing, clearing, clearing, clearing]);
  expect(app.sent(SAVE)[1]).toMatchObject({
    id: "",
    persistStatus: "new",
    auditStatus: "0",
    customerName: old["customerName"],
  });
});

test("an agreement that has been approved since it was opened isn't resubmitted", async ({ app }) => {
  const agreement = await openSeed(app, 1);
  await expect(app.button("重新提交")).toBeVisible();
  agreement["auditStatus"] = "2";
  await tap(app, "重新提交");
  await expect(app.toast).toHaveText("单据已在别处修改，请核对后再操作");
  await app.expectPage(DETAIL);
  await expect(app.button("重新提交")).toHaveCount(0);
});

test("after a resubmission whose start is refused, the old agreement can't be resubmitted again", async ({
  app,
  server,
}) => {
  await openSeed(app, 3);
  await tap(app, "重新提交");
  await expect(input(app, "目标销量（件）")).not.toHaveValue("");
  server.answer(START, { reply: ok({ success: 0, msg: "没有审批人" }) });
  await tap(app, "保存并提交");
  await tapAbove(app, "确定");
  await tap(app, "返回");
  await tapAbove(app, "确定");
  await app.expectPage(LIST);
  await expect(app.rows.first()).toContainText(server.db.agreements[0]!["code"]);
  await expect(app.page.locator('[data-page="POSAdjustDetail"]')).toHaveCount(0);
});

test("an agreement whose start went unanswered is in approval, so later changes are not written to it", async ({
  app,
  server,
}) => {
  const agreement = await openSeed(app, 0);
  await fromMenu(app, "编辑");
  await input(app, "目标销量（件）").fill("100");
  const start = server.hold(START, "lost");
  await tap(app, "保存并提交");
  await expect.poll(() => app.sent(START)).toHaveLength(1);
  server.answer(LOAD, "dropped");
  await start.release();
  await expect(app.toast).toHaveText("网络异常，未能确认单据是否已提交，请稍后重试");
  await input(app, "目标销量（件）").fill("10");
  await tap(app, "保存并提交");
  await expect(app.dialog).toContainText("之后如有修改，没有保存");
  await tapAbove(app, "确定");
  await app.expectPage(LIST);
  expect(agreement).toMatchObject({ auditStatus: "1", targetSalenum: "100" });
  expect(app.sent(SAVE)).toHaveLength(1);
});

test("an early termination survives a failed save and a refused start, and is approved from the inbox", async ({
  app,
  server,
}) => {
  const agreement = await openSeed(app, 2);
  await tap(app, "提前终止");
  server.answer("POST HTTP_POS_STOPAPPLYS_SAVE", { reply: refuse("暂时不能终止") });
  await comment(app, "拆迁");
  await expect(app.toast).toHaveText("暂时不能终止");
  server.answer(START, { reply: ok({ success: 0 }) });
  await tapAbove(app, "确定");
  await expect(app.page.getByText("请重试！")).toBeVisible();
  await tapAbove(app, "确定");
  await tap(app, "提前终止");
  await expect(app.toast).toHaveText("终止协议申请流程发起成功");
  await expect(app.button("提前终止")).toHaveCount(0);
  expect(
    server.db.agreementStops.filter(({ scaleapplyId }) => scaleapplyId === agreement["id"]),
  ).toHaveLength(1);

  const stop = server.db.agreementStops.at(-1)!;
  expect(app.sent("POST HTTP_POS_STOPAPPLYS_SAVE")[1]).toMatchObject({
    ...{ scaleapplyId: agreement["id"], state: 0, auditType: "1", stopReason: "拆迁", applyReject: "" },
  });
  const { busiBillParam, ...start } = app.sent(START)[1]!;
  expect(start).toEqual({
    processDefinitionkey: "terminal_stop_apply",
    comment: "协议终止申请原因:拆迁",
    bussinessNo: stop["id"],
    bussinessBillNo: agreement["code"],
  });
  expect(JSON.parse(atob(busiBillParam))).toMatchObject({ originalBillcode: agreement["id"] });

  for (const account of ["branch", "region"]) await approve(app, account, "终止原因：拆迁");
  expect(agreement["effectiveStatus"]).toBe("3");
});

test("an agreement that can't be withdrawn any more takes a request to reject it", async ({ app }) => {
  await openSeed(app, 5);
  await tap(app, "收回");
  await tapAbove(app, "确定");
  await comment(app, "目标填错了");
  await expect(app.shown).toContainText("申请驳回原因：目标填错了");
});

test("a free agreement is edited under its own id, and submitted with each row once", async ({
  app,
  server,
}) => {
  const agreement = await openSeed(app, 0);
  const before = agreement["terminalScaleapplyItems"].length;
  const count = server.db.agreements.length;
  // A push leads to another agreement, first from the detail page and then from the form.
  const seeAnother = async (opener: string) => {
    const context = btoa(JSON.stringify({ chanalType: "another" }));
    const inforParam = { oper: "1", approveType: "12", billNO: "agreement8", busiBillParam: context };
    await app.openPage("pages/informationMessDetail", { isRead: "1", msgTypeId: "001", inforParam });
    await app.shown.getByText("查看单据").tap();
    await app.expectPage(DETAIL);
    for (const page of ["pages/informationMessDetail", opener]) {
      await tap(app, "返回");
      await app.expectPage(page);
    }
  };
  await seeAnother(DETAIL);
  await fromMenu(app, "编辑");
  await tap(app, "添加");
  await choose(app, /^协议项目/, "品鉴用酒");
  await input(app, "陈列数量").fill("7");
  // Its answer gets lost, and the next try adds no row twice.
  server.answer(SAVE, "lost");
  await tap(app, "保存并提交");
  await expect(app.toast).toBeVisible();
  await seeAnother("pages/posadjustgrade");
  await tap(app, "保存并提交");
  await app.expectPage(LIST);
  expect(server.db.agreements).toHaveLength(count);
  expect(agreement["auditStatus"]).toBe("1");
  const items = agreement["terminalScaleapplyItems"];
  expect(items).toHaveLength(before + 1);
  expect(items.at(-1)).toMatchObject({ itemname: "品鉴用酒", displayNum: "7" });
  const shop = server.db.outlets.find(({ id }) => id === agreement["terminalid"])!;
  expect(JSON.parse(atob(app.sent(START)[0]!["busiBillParam"]))).toEqual({
    chanalType: shop["canalTypeId"],
    seniorTerminalType: shop["seniorTerminalTypeId"],
    terminalGradeId: shop["terminalGradeId"],
  });
});

test("a deleted agreement leaves the list", async ({ app }) => {
  const { code } = await openSeed(app, 0);
  await expect(app.button("更多操作")).toBeVisible();
  await expect(app.button("提前终止")).toHaveCount(0);
  await fromMenu(app, "删除");
  await tapAbove(app, "确定");
  await app.expectPage(LIST);
  await expect(app.shown).toContainText("共 59 份协议");
  await expect(app.shown).not.toContainText(code);

  for (const [selfPid, channel] of [
    ["202", "search_NOTEQ_ext27"],
    ["217", "search_EQ_ext27"],
  ] as const) {
    await app.openPage(`${LIST}?module=${selfPid}`, { selfPid });
    await expect(app.shown).toContainText(/共 \d+ 份协议/);
    const { query } = app.lastRequest("HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL");
    expect(query).toEqual({ page: "0", size: "15", [channel]: "61858359-10fc-4eeb-8ee3-260d404a2bb8" });
  }
});

test("a chain's terminal may get a display agreement, whose form names all that is missing and leaves the history", async ({
  app,
  server,
}) => {
  const shop = server.db.outlets.find(({ parentId }) => parentId)!;
  const dealer = server.db.customers[0]!;
  const today = new Date();
  await app.login("sales", "phone");
  await app.openPage("pages/posterminaldetail", { posId: shop["id"], selfPid: "201" });
  await fromMenu(app, "协议");
  await tapAbove(app, "陈列协议");
  await app.expectPage("pages/posterminaldisplayadjust");
  await tap(app, "保存");
  await expect(app.toast).toHaveText(
    "协议开始日期不能为空 协议结束日期不能为空 是否付费陈列必填 第1行协议品项不能为空",
  );
  await pickToday(app, "协议开始日期");
  await tap(app, "协议结束日期");
  await tapAbove(app, "下个月");
  await app.page.locator(".modal-in").getByText("15", { exact: true }).tap();
  await app.shown.getByRole("radio", { name: "否" }).tap();
  await choose(app, "经销商", dealer["name"]);
  await choose(app, "协议品项", 0);
  await tap(app, "保存");
  await expect(app.toast).toHaveText("第1行陈列面不能为空");
  await input(app, "陈列面").fill("2");
  server.answer("POST HTTP_POS_STORE_AGREE", "lost");
  await tap(app, "保存");
  await expect(app.toast).toContainText("断网");
  await tap(app, "保存");
  await tapAbove(app, "仍要保存");
  await app.expectPage("pages/posdisplayadjustlist");
  await expect(app.shown).toContainText("共 17 份协议");
  for (const form of ["POSAdjustGrade", "POSTerminalDisplayAdjust"])
    await expect(app.page.locator(`[data-page="${form}"]`)).toHaveCount(0);
  expect(app.sent("POST HTTP_POS_STORE_AGREE")[0]).toEqual({
    ...{ terminalid: shop["id"], terminalcode: shop["code"], terminalname: shop["name"] },
    ...{ parentId: shop["parentId"], parentCode: shop["parentCode"], parentName: shop["parentName"] },
    ...{ customerId: dealer["id"], customerCode: dealer["code"], customerName: dealer["name"] },
    protocolBegindate: new Date(today).setHours(0, 0, 0, 0),
    protocolEnddate: new Date(today.getFullYear(), today.getMonth() + 1, 16).getTime() - 1,
    isPayfee: "0",
    ...{
      terminalMarketId: "area0212010101",
      terminalMarketCode: "0212010101",
      terminalMarketName: "历下市场",
    },
    ...{ organizationId: "org0212", organizationCode: "0212", organizationName: expect.any(String) },
    storeAgreeItems: [
      {
        ...{ id: "", itemid: "category1", itemcode: "01", itemname: "浓香型" },
        ...{ displayNum: "2", persistStatus: "new" },
      },
    ],
  });
});

test("an edit of a display agreement keeps the stored rows", async ({ app, server }) => {
  const [first, second] = structuredClone(server.db.displayAgreements[0]!["storeAgreeItems"]);
  await app.login("sales");
  await tap(app, "陈列协议");
  await app.expectPage("pages/posdisplayadjustlist");
  await app.rows.first().tap();
  await tap(app, "编辑");
  await app.expectPage("pages/posterminaldisplayadjust");
  await choose(app, "协议品项", first.itemname);
  await expect(app.toast).toHaveText(`已存在${first.itemname}`);
  await input(app, "陈列面").fill("9");
  server.answer("PUT HTTP_POS_STORE_AGREE", "lost");
  await tap(app, "保存");
  await expect(app.toast).toContainText("断网");
  await tap(app, "保存");
  await app.expectPage("pages/posdisplayadjustdetail");
  expect(server.db.displayAgreements[0]!["storeAgreeItems"]).toHaveLength(2);
  await expect(app.rows.last()).toContainText("陈列面 9");
  expect(app.sent("PUT HTTP_POS_STORE_AGREE")[0]!["storeAgreeItems"]).toMatchObject([
    { id: first.id, persistStatus: "fdel" },
    { id: second.id, persistStatus: "fdel", displayNum: second.displayNum },
    { id: "", persistStatus: "new", itemid: first.itemid },
    { id: "", persistStatus: "new", itemid: second.itemid, displayNum: "9" },
  ]);
});
