/** The two filter panels that no list opens at present. */
import { type App, expect, test } from "../support/app";
import { tap, tapLast } from "../support/steps";

async function confirm(app: App): Promise<object> {
  await tapLast(app, "完成");
  await expect(app.page.locator(".filter-body")).toHaveCount(0);
  return JSON.parse(await app.shown.locator("output").innerText());
}

test.beforeEach(({ app }) => app.login("sales"));

test("the older bill filter sends ids, and the kind's statuses in the order of the taps", async ({ app }) => {
  await app.openPage("pages/sampleErpFilters?kind=indentOrder");
  await tap(app, "筛选");
  for (const name of ["审批中", "自由", "是", "否", "运输方式 全部", "公路整车"]) await tapLast(app, name);
  expect(await confirm(app)).toEqual({
    ...{ applyStatus: "7,1", ntotaloutnum: "false", pk_sendtype: "transportMode01" },
    ...{ applyDate: "", applytoDate: "", indentCutomer: "", material: "", sendplace: "" },
  });
});

test("the payment filter hands over a method only while its row is shown", async ({ app, server }) => {
  await app.openPage("pages/sampleErpFilters");
  await tap(app, "筛选");
  await tapLast(app, "选择客户名称");
  await tapLast(app, "点击加载更多");
  await app.page.locator(".filter-cover .row-tap[role=button]").nth(20).tap();
  for (const name of ["近1个月", "在线支付", "微信"]) await tapLast(app, name);
  await app.picture("erp-receipt");
  expect(await confirm(app)).toMatchObject({
    ...{ orderAgentName: server.db.customers[20]!["name"], orderPayType: "1", orderSettlementWays: "5" },
    ...{ orderStartDate: expect.stringMatching(/^\d\d-\d\d-\d\d$/), orderDateRangeSelect: "2" },
  });

  await tap(app, "筛选");
  await expect(app.page.getByRole("button", { name: "微信" })).toHaveClass(/active/);
  for (const name of ["近1个月", "线下汇款"]) await tapLast(app, name);
  expect(await confirm(app)).toMatchObject({
    orderPayType: "2",
    orderSettlementWays: "",
    orderStartDate: "",
  });
});
