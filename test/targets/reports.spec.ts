import { ok, refuse } from "#standin/reply";
import { expect, test } from "../support/app";
import { confirm, field, RANGE, reportedTotal, tapRow, turnWheels, YEAR } from "./steps";

test("the confirmed period holds for figures, publishing and drills; a cancelled one changes nothing", async ({
  app,
  server,
}) => {
  await app.login("region");
  await app.openPage("pages/returnTarget", { year: RANGE, month: "3" });
  const next = `range${YEAR + 1}`;
  for (const button of ["取消", "确定"]) {
    await app.button(`${YEAR}年3月`).tap();
    await turnWheels(app, `${YEAR + 1}年`, "4月");
    await app.page.getByRole("button", { name: button, exact: true }).tap();
    await expect(app.page.locator(".picker-sheet")).toHaveCount(0);
  }
  expect(await reportedTotal(app)).toBe(0);
  const asked = () => app.sent("HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUP");
  expect(asked()).toMatchObject([
    { saleTargetRangeId: RANGE, month: 3 },
    { saleTargetRangeId: next, month: 4 },
  ]);

  server.answer("HTTP_SALESTARGETS_RETURNMARKETPUBLISH", { reply: ok("-1") });
  await app.button("提交").tap();
  await confirm(app);
  await expect(app.toast).toHaveText("提交失败");
  expect(server.requestsTo("HTTP_SALESTARGETS_RETURNMARKETPUBLISH")[0]!.query).toMatchObject({
    saleTargetRangeId: next,
  });

  await tapRow(app, "济南办事处");
  await expect
    .poll(() => asked()[2])
    .toEqual({ superSaleMarketId: "area02120101", saleTargetRangeId: next, month: 4 });
});

test("every sum is asked for the month that was chosen", async ({ app, server }) => {
  const salesman = {
    type: "salesman",
    targetType: "salesman",
    personId: "person021201011",
    pid: "area0212010101",
  };
  const reports: Record<string, [string, object?][]> = {
    sales: [["pages/targreport"], ["pages/returnTarget"]],
    branch: [
      ["pages/saletargreportMarket"],
      ["pages/saletargreport"],
      ["pages/saletargreport", salesman],
      ["pages/returnTarget"],
      ["pages/returnRargetReport"],
      ["pages/returnRargetReport", salesman],
    ],
    region: [["pages/saletargreportlarge"], ["pages/returnTarget"], ["pages/returnRargetReportMarket"]],
  };
  for (const [account, pages] of Object.entries(reports)) {
    await app.login(account);
    for (const [page, query] of pages) {
      const first = server.requests.length;
      await app.openPage(page, { ...query, year: RANGE, month: "3" });
      await reportedTotal(app);
      await app.idle();
      const sums = server.requests
        .slice(first)
        .filter(({ path }) => /^reze-sales-target\/app\/(?!.*ispublish)/.test(path));
      const months = sums.map((call) => [call.path, String({ ...call.query, ...call.body }["month"])]);
      expect(months.length, page).toBeGreaterThan(1);
      expect(months).toEqual(months.map(([path]) => [path, "3"]));
    }
  }
});

test("without ranges nothing is asked; a failed part shows its retry, not the old period's figures", async ({
  app,
  server,
}) => {
  await app.login("sales");
  server.answer("HTTP_SALESTARGETS_YEAR", { reply: ok([]) });
  await app.openPage("pages/targreport");
  await expect(app.shown).toContainText("尚未设置目标年度");
  expect(server.requestsTo("HTTP_SALESTARGETS_CHARGELIST")).toEqual([]);
  await app.button("重新加载").tap();
  expect(await reportedTotal(app)).toBeGreaterThan(0);

  server.answer("HTTP_SALESTARGETS_GETSUMPRODUCTGROPSTAFF", { reply: refuse("汇总失败") });
  await app.button(`${YEAR}年`).tap();
  await turnWheels(app, "2月");
  await confirm(app);
  await expect(app.shown).toContainText("加载失败：汇总失败");
  await expect(app.shown.locator(".targresum b")).toHaveText("--");
  await expect(app.rows.filter({ hasText: "唐王镇" })).toBeVisible();
});

test("a save returns to the salesman's report and reaches the branch's below it", async ({ app, server }) => {
  await app.login("branch");
  server.answer("POST HTTP_SALESTARGETS_REGIONALMARKET", {
    reply: ok({ blankSaleMarket: [{ id: "blank", name: "南山市场" }] }),
  });
  await app.openPage("pages/saletargreportMarket", { clickType: "clickSalesman" });
  const before = await reportedTotal(app);
  await app.shown.getByRole("tab", { name: "市场" }).tap();
  await expect(app.rows).toContainText("南山市场");
  await app.shown.getByRole("tab", { name: "业务员" }).tap();
  const { name } = server.db.persons.find(({ id }) => id === "person021201011")!;
  await tapRow(app, name);
  await tapRow(app, "唐王镇");
  await field(app, "泉城老窖考核目标").fill("5");
  await app.button("保存").tap();
  await expect(app.rows.filter({ hasText: "唐王镇" })).toContainText("5");
  await expect(app.shown.locator(".target-head h2")).toHaveText(name);
  expect(server.requestsTo("HTTP_SALESTARGETS_SUMSALETARGETSALESMANCUSTORMER")).toHaveLength(2);
  expect(app.sent("HTTP_SALESTARGETS_SALETARGETCREATE")).toMatchObject([
    { blankMarket: "blank1", saleTargetRangeId: RANGE },
  ]);
  expect(app.lastRequest("HTTP_SALESTARGETS_GETISPUBLISHBYMARKETID").query).toEqual({
    saleTargetRangeId: RANGE,
    marketId: "blank1",
  });
  await app.button("返回").tap();
  await app.expectPage("pages/saletargreportMarket");
  expect(await reportedTotal(app)).toBe(before + 5);
  await expect(app.shown.getByRole("tab", { name: "业务员" })).toHaveAttribute("aria-selected", "true");
});

test("an entry is read-only until its release status is known, and a refused save keeps every month's edits", async ({
  app,
  server,
}) => {
  await app.login("sales");
  server.answer("HTTP_SALESTARGETS_GETISPUBLISHBYCUSTOMERID", { status: 500 });
  await app.openPage("pages/saletargetadd", {
    pid: server.db.saleTargets[0]!["customerId"],
    type: "customer",
    year: RANGE,
  });
  await expect(app.button("重新加载")).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);
  await app.button("重新加载").tap();
  await app.button("编辑").tap();
  const showMonth = (month: number) => app.shown.getByRole("tab", { name: `${month}月`, exact: true }).tap();
  for (const month of [3, 4]) {
    await showMonth(month);
    await field(app, "明湖春协议目标").fill(`${month}.5`);
  }
  server.answer("HTTP_SALESTARGETS_DETAILESSAVE", { reply: ok({ "-1": "", 1: "" }) });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("保存失败");
  await showMonth(3);
  await expect(field(app, "明湖春协议目标")).toHaveValue("3.5");
  const sent = Object.values(app.sent("HTTP_SALESTARGETS_DETAILESSAVE")[0]!);
  expect(sent.filter(({ agreeValue }) => typeof agreeValue === "string")).toMatchObject([
    { month: 3, agreeValue: "3.5" },
    { month: 4, agreeValue: "4.5" },
  ]);
  await app.button("返回").tap();
  await expect(app.page.getByText("是否取消？")).toBeVisible();
});

test("a payback amount goes into its own product line only, whose sum is that of its months", async ({
  app,
  server,
}) => {
  const product = {
    productLineName: "高端酒",
    Summary: 99,
    months: [1, 2].map((month) => ({ ReturnmoyStandardContentDtos: [{ month, returnmoyRangeValue: 7.5 }] })),
  };
  await app.login("sales");
  server.answer("HTTP_SALESTARGETS_RETURNSALETARGETQUERY", { reply: ok([product, product]) });
  await app.openPage("pages/returnTargetAdd", {
    pid: "blank1",
    targetType: "blankMarket",
    type: "detailType",
    year: RANGE,
  });
  await field(app, "高端酒1月").fill("12.25");
  await expect(app.shown.locator(".block-after b")).toHaveText(["19.75", "15"]);
});

test("a salesman's targets are reported for the year shown, and a refusal is no success", async ({
  app,
  server,
}) => {
  const KEY = "HTTP_SALESTARGETS_REPORTED";
  await app.login("branch");
  await app.openPage("pages/saletargreport", { type: "salesman", personId: "person021201011", month: "3" });
  await app.button(`${YEAR}年3月`).tap();
  await turnWheels(app, `${YEAR + 1}年`);
  await confirm(app);
  server.answer(KEY, { reply: { status: 500, message: "目标尚未填报" } });
  await app.button("上报").tap();
  await expect(app.toast).toHaveText("目标尚未填报");
  await app.button("上报").tap();
  await expect(app.toast).toHaveText("上报成功");
  expect(app.sent(KEY).at(-1)).toEqual({ saleTargetRangeId: `range${YEAR + 1}` });
  await app.openPage("pages/saletargreport", { type: "markets" });
  await reportedTotal(app);
  await expect(app.button("上报")).toHaveCount(0);
});

test("the reported sums show without the issued ones", async ({ app, server }) => {
  await app.login("region");
  for (const [page, issued] of [
    ["pages/returnTarget", "HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUPRELEASED"],
    ["pages/saletargreportlarge", "HTTP_SALESTARGETS_PRODUCTGROUPRELEASED"],
  ] as const) {
    server.answer(issued, { status: 500 });
    await app.openPage(page);
    await expect(app.shown.locator(".downsum")).toContainText("--");
    await expect(app.shown.locator(".targresum b")).toHaveText(/^[1-9]/);
  }
});

test("issued payback values stand beside their own product lines", async ({ app, server }) => {
  const content = [11, 22, 33].map((saleRangeValue) => ({ saleRangeValue }));
  server.answer("HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUPRELEASED", { reply: ok([{ content }]) });
  await app.login("region");
  await app.openPage("pages/returnTarget");
  const issued = app.shown.locator(".target-line > .target-cell:nth-child(2)");
  await expect(issued).toHaveText([/下达/, "11", "22", "33"]);
});

test("two taps on the period open one set of wheels, however late the months come", async ({
  app,
  server,
}) => {
  const months = server.hold("HTTP_SALESTARGETS_GETALLMONTHS");
  await app.login("sales");
  await app.openPage("pages/targreport");
  const period = app.shown.locator(".target-period");
  await period.waitFor();
  await period.evaluate((button: HTMLElement) => button.click());
  await period.tap({ timeout: 1000 }).catch(() => {});
  await months.release();
  await expect(app.page.locator(".picker-sheet")).toHaveCount(1);
});
