import { type App, expect, test } from "../support/app";
import { confirm, field, reportedTotal, tapRow } from "./steps";

async function openTile(app: App, account: string, tile: string): Promise<void> {
  await app.login(account);
  await app.shown.locator(".home-modules").getByText(tile, { exact: true }).tap();
}

const ROADS = [
  {
    name: "销量目标",
    table: "saleTargets",
    input: "泉城老窖考核目标",
    bills: "saleApplies",
    detail: "pages/targadjustmentdetail",
    ofSalesman: "HTTP_SALESTARGETS_SUMSALETARGETSALESMANCUSTORMER",
  },
  {
    name: "回款目标",
    table: "paybackTargets",
    input: "高端酒3月",
    bills: "returnmoyApplies",
    detail: "pages/ReturnTargadjustmentdetail",
    ofSalesman: "HTTP_SALESTARGETS_RETURNGETCUSTOMERCONTETN",
  },
] as const;

for (const { name, table, input, bills, detail, ofSalesman } of ROADS)
  test(`${name}: entered, summed at each level, published, adjusted with approval, withdrawn`, async ({
    app,
    server,
  }) => {
    test.slow();
    server.db[table].length = 0;
    const customer = server.db.customers.find(
      ({ ownerId, channelTypeCode }) => ownerId === "person021201011" && channelTypeCode === "01",
    )!["name"];

    await openTile(app, "sales", name);
    for (const [holder, value] of [
      [customer, "12.7"],
      ["唐王镇", "8"],
    ]) {
      await tapRow(app, holder);
      await field(app, input).fill(value);
      await app.button("保存").tap();
      await expect(app.rows.filter({ hasText: holder })).toContainText(value);
    }
    expect(await reportedTotal(app)).toBe(20.7);

    await openTile(app, "branch", name);
    expect(await reportedTotal(app)).toBe(20.7);
    await app.shown.getByRole("tab", { name: "业务员" }).tap();
    await tapRow(app, "20.7");
    await expect(app.rows.filter({ hasText: customer })).toContainText("12.7");
    expect(app.lastRequest(ofSalesman).query).toMatchObject({ personId: "person021201011" });

    await openTile(app, "region", name);
    expect(await reportedTotal(app)).toBe(20.7);
    await expect(app.shown.locator(".targresum .color-text-red")).toBeVisible();
    await app.button("提交").tap();
    await confirm(app);
    await expect(app.button("收回")).toBeVisible();

    await openTile(app, "sales", name);
    await tapRow(app, customer);
    await expect(app.shown.locator(".target-entry")).toContainText("12.7");
    await app.idle();
    await expect(app.shown.locator("input, .bottom-bar")).toHaveCount(0);

    await openTile(app, "sales", `${name}调整`);
    await app.button("新增").tap();
    await app.idle();
    await app.shown.getByRole("button", { name: "添加调整目标" }).tap();
    await app.button("筛选").tap();
    await app.page
      .getByRole("button", {
        name: name === "销量目标" ? `${new Date().getMonth() + 1}月` : "高端酒",
        exact: true,
      })
      .tap();
    await app.page.getByRole("button", { name: "完成" }).tap();
    await tapRow(app, "12.7");
    await app.button("确定").tap();
    await field(app, /^考核目标/).fill("30");
    if (name === "销量目标") await field(app, /^协议目标/).fill("35");
    await app.button("提交").tap();
    await expect(app.rows.first()).toContainText(/审批中.*12\.7 → 30/s);

    for (const approver of ["branch", "region"]) {
      await openTile(app, approver, "审批");
      await app.shown.getByText(server.db[bills].at(-1)!["applyCode"]).tap();
      await app.expectPage(detail);
      await expect(app.shown.locator(".fact", { hasText: "调整后合计" })).toContainText("30");
      await app.button("同意").tap();
      await confirm(app);
      await expect(app.toast).toHaveText("审批成功");
    }

    await openTile(app, "region", name);
    expect(await reportedTotal(app)).toBe(38);
    await app.button("收回").tap();
    await confirm(app);
    await expect(app.toast).toHaveText("收回成功");

    await openTile(app, "sales", name);
    await tapRow(app, customer);
    await app.button("编辑").tap();
    await expect(field(app, input)).toHaveValue("30");
  });
