/** Customer fee bills, from a summary and from the work module. */
import { format, HOUR } from "#core/dates";
import { refuse } from "#standin/reply";
import { expect, test } from "../support/app";
import { row } from "../support/steps";
import { SUMMARY } from "./componentSmoke";
import { agree, begin, choose, filterBy } from "./steps";

const LIST = "pages/mkma/activityCustomerReimbursementList";
const FORM = "pages/mkma/activityCustomerReimbursementEdit";
const today = () => Date.parse(new Date().toLocaleDateString("sv"));

test("a bill is prepared, completed and stored once", async ({ app, page, server }) => {
  const [kept, assigned] = [
    {
      feeItemName: "场地费",
      actualFee: 3800,
      departmentId: "d1",
      departmentCode: "D1",
      departmentName: "总部",
    },
    { feeItemName: "餐饮费", actualFee: "2550", undertakeTypeCode: "02", persistStatus: "new" },
  ];
  const prepared = {
    ...{ sumApplyId: SUMMARY.sumApplyId, persistStatus: "new", payObjectTypeCode: "02", marketId: "m1" },
    ...{ saleOrganizationId: "org0212", saleOrganizationName: "Moravin事业部" },
    customerSubReims: [kept, assigned],
  };
  server.answer("HTTP_ACT_CUSTMERREFEELIST", { reply: { code: 0, data: prepared } });
  await begin(app, LIST, { ...SUMMARY, policyBaseId: "policy" });
  await app.button("新增").tap();
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("财务组织不能为空");
  expect(app.lastRequest("HTTP_ACT_CUSTMERREFEELIST").query).toEqual({
    applyId: SUMMARY.applyId,
    sumApplyId: SUMMARY.sumApplyId,
    policyBaseId: "policy",
  });
  await choose(app, "财务组织", "Sundrel");
  await choose(app, "交易类型", "货款抵扣");
  await choose(app, "客户", "金鼎酒行");
  await choose(app, "承担部门", "淄博办事处", 1);
  expect(app.lastRequest("HTTP_ACT_DEPARTMENT").query, "all of them").toMatchObject({ size: "999" });
  await app.button("保存").tap();

  await app.expectPage("pages/mkma/activityCustomerReimbursementDetail");
  const { id, code, name } = server.db.departments.find((one) => one["name"] === "淄博办事处")!;
  const { id: customerId } = server.db.customers.find((one) => one["name"] === "金鼎酒行")!;
  expect(app.lastRequest("POST HTTP_ACT_CUSTMERREIMS").body).toEqual({
    ...prepared,
    ...{ financialOrganizationId: "finance0215", financialOrganizationCode: "F0215" },
    financialOrganizationName: expect.stringMatching("Sundrel"),
    ...{ exchangeTypeId: "exchangeType2", exchangeTypeCode: "JY02", exchangeTypeName: "货款抵扣" },
    ...{ customerId, customerCode: "KH10002", customerName: "金鼎酒行" },
    reimApplyDate: await page.evaluate(today),
    customerSubReims: [kept, { ...assigned, departmentId: id, departmentCode: code, departmentName: name }],
  });
  await app.button("返回").tap();
  await app.expectPage(LIST);
  await expect(app.rows).toHaveText([/金鼎酒行.*￥6,350.00/s]);
});

test("with nothing to pay, the form says so and closes", async ({ app, server }) => {
  server.answer("HTTP_ACT_CUSTMERREFEELIST", { reply: { code: "1" } });
  await begin(app, LIST, SUMMARY);
  await app.button("新增").tap();
  await expect(app.dialog).toContainText("未发现需要支付给客户的费用，费用单生成失败！");
  await agree(app);
  await app.expectPage(LIST);
});

test("the work module's list opens a free bill, which is edited and submitted", async ({ app, server }) => {
  const stored = server.db.customerReims[0]!;
  const { reimApplyDate } = stored;
  await app.login("sales");
  await app.shown.getByText("客户费用单").tap();
  await row(app, stored["reimOrderNo"]).tap();
  await app.button("编辑").tap();
  await choose(app, "交易类型", "以酒抵费");
  await app.button("保存").tap();
  await app.expectPage("pages/indentCustomerReimbursementDetail");
  await expect(app.shown.getByText("以酒抵费")).toBeVisible();
  expect(app.lastRequest("PUT HTTP_ACT_CUSTMERREIMS").body).toMatchObject({
    id: stored["id"],
    reimApplyDate,
  });

  stored["customerSubReims"][0].actualFee = 4321;
  server.answer("HTTP_ACT_CUSTMERREIMSSUBMIT", { reply: refuse("本月已结账") });
  for (const outcome of ["本月已结账", "提交成功"]) {
    await app.button("提交").tap();
    await agree(app);
    await expect(app.toast).toHaveText(outcome);
  }
  await expect(app.shown.getByText("￥4,321.00").first()).toBeVisible();
  await expect(app.shown.getByText("审批中")).toBeVisible();
  await expect(app.shown.getByRole("button", { name: /编辑|提交/ })).toHaveCount(0);
  await app.button("返回").tap();
  await expect(row(app, stored["reimOrderNo"])).toContainText("审批中");
});

test("the filter finds the bills of its first and its last day, whatever their time", async ({
  app,
  server,
}) => {
  const day = today() - 8 * HOUR;
  for (const [index, bill] of server.db.customerReims.entries())
    Object.assign(bill, {
      customerReimStatusCode: "01",
      reimApplyDate: day + ([0, 8, 47, 48][index] ?? -1) * HOUR,
    });
  await begin(app, "pages/indentCustomerReimbursementList", {});
  await app.shown.getByRole("button", { name: /^筛选/ }).tap();
  for (const [label, time] of [["开始日期", day] as const, ["结束日期", day + 24 * HOUR] as const]) {
    await app.page.getByLabel(label).tap();
    await app.page.locator(`[data-day="${format(time, "yyyy-MM-dd")}"]`).tap();
  }
  await app.page.locator(".filter .confirm-btn").tap();
  await filterBy(app, "自由", "审批中");
  await expect(app.rows).toHaveCount(3);
  expect(app.lastRequest("HTTP_ACT_CUSTMERREIMSLIST").query).toEqual({
    page: "0",
    size: "10",
    search_EQ_customerReimStatus: "01,02",
    search_GTE_reimApplyDate_date: String(day),
    search_LT_reimApplyDate_date: String(day + 48 * HOUR),
  });
});

test("the ERP form checks its rows in order and sends nothing; a stored bill goes to the other form", async ({
  app,
  server,
}) => {
  const ERP_FORM = "pages/indentCustomerReimbursementEdit";
  const saving = async (text: string) => {
    await app.button("保存").tap();
    await expect(app.toast).toHaveText(text);
  };
  await begin(app, `${ERP_FORM}?isNew=true`, {});
  await app.button("添加明细").tap();
  for (const [label, missing] of Object.entries({
    财务组织: "财务组织",
    交易类型: "交易类型",
    费用项: "费用项",
    产品线: "产品线",
    承担组织: "组织",
  })) {
    await saving(`${missing}不能为空!`);
    await choose(app, label, "");
  }
  await saving("部门不能为空!");
  await app.button("删除").first().tap();
  await saving("费用项不能为空!");
  await app.button("删除").tap();
  await saving("敬请期待");
  expect(
    server.requestsTo("HTTP_INTERFACE_CALLKQ").filter(({ body }) => body["method"] === "m4642remote"),
  ).toEqual([]);

  await app.openPage(`${ERP_FORM}?isNew=false`, { cusdetailData: server.db.customerReims[0] });
  await app.expectPage(FORM);
  await expect(app.shown.getByText("餐饮费")).toBeVisible();
});
