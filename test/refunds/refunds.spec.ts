import { field } from "../customers/steps";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { tap, tapLast } from "../support/steps";

const SAVE = "POST HTTP_INDENT_REFUNDAPPLY";
const UPDATE = "PUT HTTP_INDENT_REFUNDAPPLY";
const START = "HTTP_APPROVE_TASKSTART";
const UNKNOWN = "网络异常，未能确认单据是否已提交，请稍后重试";

async function submit(app: App, outcome: string | RegExp): Promise<void> {
  await app.button("提交").tap();
  await tapLast(app, "确定");
  await expect(app.toast).toHaveText(outcome);
}

/** Fills in a new refund, and returns how to look up what is stored of it. */
async function beginRefund(app: App) {
  await app.login("sales");
  await app.openPage("pages/indentRefund", { indentOrderId: "order101" });
  await field(app, "申请原因").fill("余量取消");
  return () => app.server.db.refunds.filter(({ saleorderId }) => saleorderId === "order101");
}

test("from an order to an approved refund, which closes the order", async ({ app, server }) => {
  test.slow();
  const order = structuredClone(server.db.salesOrders[0]!);
  const [item] = order["items"];
  await app.login("sales");
  await tap(app, "销售订单");
  await app.rows.first().tap();
  await app.button("退票").tap();
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("申请原因不能为空");
  await field(app, "申请原因").fill("客户不再提货");
  await submit(app, "退票申请单提交成功");
  await app.expectPage("pages/indentRefundList");
  await expect(app.rows.first()).toContainText("审批中");
  expect(app.sent(SAVE)).toEqual([
    {
      ...{ name: "退票申请单", reason: "客户不再提货", creatorId: "user021201011", deptId: "dept02120101" },
      applyDate: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
      ...{ psndoc_org: "0212", psndoc_orgname: "Moravin事业部" },
      ...{ personOrg: "0212", personOrgname: "Moravin事业部" },
      ...{ saleorderId: "order101", saleorderCode: order["vbillcode"] },
      ...{ saleorderStatus: "2", saleorderDate: order["dbilldate"] },
      ...{ custId: order["ccustomer_code"], custName: order["ccustomer_name"] },
      productId: item.cmaterialid,
      productName: item.cmaterialid_name,
      productCode: item.cmaterialid_code,
      ...{ productSpec: item.materialspec, productType: item.materialtype },
      price: String(item.vbdef7),
      nnum: String(item.nnum),
      orderrestNum: String(item.orderrest_num),
      nmny: String(item.norigtaxmny),
      taxprice: String(item.nqtorigtaxprice),
    },
  ]);

  for (const approver of ["branch", "region"]) {
    await app.login(approver);
    await tap(app, /^审批/);
    await app.shown.getByText(`${order["ccustomer_name"]}，退票数量 ${item.orderrest_num}`).first().tap();
    await expect(app.shown).toContainText("客户不再提货");
    await expect(app.shown.getByText(order["vbillcode"])).toBeVisible();
    await tap(app, "同意");
    await tapLast(app, "确定");
    await expect(app.toast).toHaveText("审批成功");
  }

  await app.login("sales", "phone");
  await tap(app, "销售订单");
  await expect(app.rows.first()).toContainText("关闭");
  await app.rows.first().tap();
  await app.button("退票").tap();
  await app.expectPage("pages/indentRefundMessage");
  await expect(app.shown.locator(".block-after").filter({ hasText: "审批通过" })).toBeVisible();
  await expect(app.button("收回")).toHaveCount(0);
  await onPhone(app.page, "pressBack");
  await app.expectPage("pages/indentDetailMessage");
  await app.button("退票").tap();
  await app.expectPage("pages/indentRefundMessage");
  await app.button("返回").tap();
  await app.expectPage("pages/indentRefundList");
});

test("nothing is saved without the order, no flow starts without a bill, and a retry adds no second bill", async ({
  app,
  server,
}) => {
  await app.login("sales");
  await app.idle();
  server.answer("HTTP_INTERFACE_CALLKQ", { status: 500 });
  await app.openPage("pages/indentRefund", { indentOrderId: "order101" });
  await expect(app.shown.getByRole("button", { name: /重试|重新加载/ })).toBeVisible();
  await expect(app.button("提交")).toHaveCount(0);
  await tap(app, /重试|重新加载/);
  await field(app, "申请原因").fill("余量取消");

  server.answer(SAVE, { reply: {} });
  await submit(app, "退票申请单提交失败");
  expect(app.sent(START)).toEqual([]);
  server.answer(START, { reply: { success: "0", msg: "未找到审批人" } });
  await submit(app, "未找到审批人");
  await submit(app, "退票申请单提交成功");
  const stored = server.db.refunds.filter(({ saleorderId }) => saleorderId === "order101");
  expect(stored).toMatchObject([{ stateCode: "1" }]);
  expect(app.sent(START).at(-1)).toEqual({
    ...{ processDefinitionkey: "refund_apply", comment: "退票申请单发起" },
    ...{ bussinessNo: stored[0]!["id"], bussinessBillNo: stored[0]!["code"] },
  });
});

test("a refund whose start went unanswered is in approval, so a later change is not written to it", async ({
  app,
  server,
}) => {
  const stored = await beginRefund(app);
  server.answer(START, "lost");
  server.answer("HTTP_INDENT_REFUNDDETAIL", "dropped", 2);
  await submit(app, UNKNOWN);
  await field(app, "申请原因").fill("改订新品");
  await submit(app, UNKNOWN);
  await expect(field(app, "申请原因")).toHaveValue("改订新品");

  await app.button("提交").tap();
  await tapLast(app, "确定");
  await expect(app.dialog).toContainText("之后如有修改，没有保存");
  await tapLast(app, "确定");
  await app.expectPage("pages/indentRefundList");
  expect(stored()).toMatchObject([{ stateCode: "1", reason: "余量取消" }]);
  expect(app.sent(UPDATE)).toEqual([]);
  expect(app.sent(START)).toHaveLength(1);
});

test("a refund whose create got no answer is looked up, and changed instead of created again", async ({
  app,
  server,
}) => {
  const stored = await beginRefund(app);
  server.answer(SAVE, "lost");
  await submit(app, /断网/);
  const [first] = structuredClone(stored());
  await field(app, "申请原因").fill("改订新品");
  await submit(app, "退票申请单提交成功");
  expect(app.sent(UPDATE)).toEqual([{ ...first, reason: "改订新品" }]);
  expect(stored()).toMatchObject([{ stateCode: "1", reason: "改订新品" }]);
  expect(app.sent(START)).toMatchObject([{ bussinessNo: first!["id"], bussinessBillNo: first!["code"] }]);
});

test("the owner withdraws, edits the reason alone, and deletes", async ({ app, server }) => {
  test.slow();
  const refund = server.db.refunds[0]!;
  refund["orderrestNum"] = "77.5";
  const withdrawThen = async (action: string) => {
    await app.button("收回").tap();
    await tapLast(app, "确定");
    await app.button("更多操作").tap();
    await tapLast(app, action);
  };
  await app.login("sales");
  await tap(app, "退票申请");
  await app.rows.first().tap();
  await withdrawThen("编辑");
  await field(app, "申请原因").fill("改订新品");
  await expect(app.shown).toContainText("77.5");
  const before = structuredClone(refund);
  await submit(app, "退票申请单修改成功");
  expect(app.sent(UPDATE)).toEqual([{ ...before, reason: "改订新品" }]);
  await app.expectPage("pages/indentRefundMessage");
  await expect(app.shown).toContainText("改订新品");

  await withdrawThen("删除");
  await expect(app.page.getByText("确认删除此单据？")).toBeVisible();
  await tapLast(app, "删除");
  await app.expectPage("pages/indentRefundList");
  await expect(app.rows.first()).toContainText("自由");
  await expect(app.shown).not.toContainText(refund["code"]);
});

test("an edit that is stored but not submitted shows on the detail; an approver rejects", async ({
  app,
  server,
}) => {
  test.slow();
  const refund = server.db.refunds[1]!;
  await app.login("sales");
  await app.openPage("pages/indentRefundMessage", { indentItemId: refund["id"] });
  const edit = async () => {
    await app.button("更多操作").tap();
    await tapLast(app, "编辑");
  };
  await edit();
  await field(app, "申请原因").fill("改订新品");
  server.answer(START, { reply: { success: "0", msg: "未找到审批人" } });
  await submit(app, "未找到审批人");
  await tap(app, "返回");
  await tapLast(app, "确定");
  await app.expectPage("pages/indentRefundMessage");
  await expect(app.shown).toContainText("改订新品");
  await edit();
  await submit(app, "退票申请单修改成功");

  await app.login("branch");
  await tap(app, /^审批/);
  await app.shown.getByText(`${refund["custName"]}，退票数量 ${refund["orderrestNum"]}`).first().tap();
  await tap(app, "驳回");
  await tapLast(app, "确定");
  await app.expectPage("pages/examineSubmit");
  expect(app.sent("HTTP_APPROVE_TASKREJECT")).toMatchObject([
    { agree: "true", comment: "驳回  --来自PellorinAPP" },
  ]);
  expect(refund["stateCode"]).toBe("3");
});

test("a dealer's refund goes to the managers of his salesman", async ({ app, server }) => {
  const order = server.db.salesOrders.find(
    ({ ccustomer_code: code, vbillcode, items, fstatusflag }) =>
      code === "KH10001" &&
      items.length === 1 &&
      fstatusflag === 2 &&
      !server.db.refunds.some(({ saleorderCode }) => saleorderCode === vbillcode),
  )!;
  await app.login("dealer");
  await app.openPage("pages/indentRefund", { indentOrderId: order["csaleorderId"] });
  await field(app, "申请原因").fill("客户不再提货");
  await submit(app, "退票申请单提交成功");
  await app.login("branch");
  await tap(app, /^审批/);
  await app.shown.getByText(order["ccustomer_name"]).first().tap();
  await expect(app.shown).toContainText("客户不再提货");
});

test("while the initiator check fails, the trace shows and only the creator may withdraw", async ({
  app,
  server,
}) => {
  for (const [account, buttons] of [
    ["branch", 0],
    ["sales", 1],
  ] as const) {
    await app.login(account);
    server.answer("HTTP_PERSONAL_ISAPPLY", { status: 500 });
    await app.openPage("pages/indentRefundMessage", { indentItemId: "refund101" });
    await expect(app.shown).toContainText("申请原因");
    await app.idle();
    await expect(app.button("收回")).toHaveCount(buttons);
    await expect(app.shown.locator(".approve-step").first()).toBeVisible();
    await expect(app.toast).toHaveCount(0);
  }
});

test("a filtered list pages on under its filter; the search keeps its results", async ({ app, server }) => {
  const FILTER = "reze-cooperation-trade/trade/refundapplys/appScreen";
  for (const [index, refund] of server.db.refunds.entries()) refund["stateCode"] = index < 12 ? "1" : "0";
  await app.login("sales");
  await app.openPage("pages/indentRefundList");
  await tap(app, "筛选");
  await app.page.locator(".filter").getByText("审批中", { exact: true }).tap();
  await tapLast(app, "完成");
  await expect.poll(() => app.sent(FILTER).length).toBeGreaterThan(0);
  await app.idle();
  await app.rows.last().scrollIntoViewIfNeeded();
  await expect(app.rows).toHaveCount(12);
  expect(app.sent(FILTER)[1]).toEqual({
    ...{ dr: 0, page: 1, person: "person021201011", custId: [], state: ["1"], beginDate: "", endDate: "" },
  });

  await tap(app, "搜索退票申请");
  await app.shown.getByRole("searchbox").fill(server.db.refunds[2]!["code"]);
  await app.button("搜索").tap();
  await app.rows.first().tap();
  expect(app.lastRequest("HTTP_INDENT_REFUNDSEARCH").query).toMatchObject({ person: "person021201011" });
  await expect(app.shown).toContainText("申请原因");
  await tap(app, "返回");
  await app.expectPage("pages/indentRefundSearch");
  await expect(app.rows).toHaveCount(1);
  for (const address of ["pages/indentRefundList", "pages/home"]) {
    await tap(app, "返回");
    await app.expectPage(address);
  }
});
