/** A summary's conferences, accommodation and catering: their actual quantities and totals. */
import { type App, expect, test } from "../support/app";
import { tapAbove, type } from "../support/steps";
import { totals } from "./steps";

const SUMMARY = { applyId: "activity101", sumApplyId: "S1", approveStatus: "0" };
const MEETINGS = "pages/mkma/activityMeetingDetail";
const quantity = (app: App) => app.shown.getByLabel("实际数量").last();

const KINDS = [
  ["Meeting", "conferences", "HTTP_ACT_CONFERENCESAVE", "二楼品鉴室", 2413.005, 3.01, "￥6,213.005"],
  ["Quarter", "accommodations", "HTTP_ACT_ACCOMMODATIONSAVE", "商务大床房", 942.288, 20.01, "￥6,846.288"],
  ["Restaurant", "caterings", "HTTP_ACT_CATERINGSAVE", "自助餐", 177.885, 8.01, "￥7,857.885"],
] as const;

for (const [stem, table, save, text, fee, actualNum, actualFee] of KINDS)
  test(`${table}: an actual quantity is saved with its fee, and counts in the totals`, async ({ app }) => {
    const [first, second] = structuredClone(app.server.db[table]);
    await app.login("sales");
    await app.openPage(`pages/mkma/activity${stem}Detail`, SUMMARY);
    await expect(app.shown.getByText(text)).toBeVisible();
    await app.button("编辑").tap();
    await quantity(app).fill("2.005");
    await quantity(app).blur();
    await expect(quantity(app)).toHaveValue("2.01");
    await app.button("保存").tap();

    await expect(app.button("编辑")).toBeVisible();
    await expect(app.shown.getByText(`实际费用￥${fee.toLocaleString("en")}`)).toBeVisible();
    expect(app.server.requestsTo(save).map(({ body }) => body)).toEqual([
      [first, { ...second, actualNum: 2.01, actualFee: fee, sumId: "S1", persistStatus: "upd" }],
    ]);
    await expect(totals(app)).toHaveText([`${actualNum}`, actualFee]);
  });

test("a refused save keeps the input, and abandoned edits change nothing", async ({ app }) => {
  await app.login("sales");
  await app.openPage(MEETINGS, SUMMARY);
  await app.button("编辑").tap();
  const first = app.shown.getByLabel("实际数量").first();
  await first.fill("12-");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("实际数量不是数值");
  await expect(first).toHaveValue("12-");
  await first.fill("");
  await quantity(app).fill("7");
  app.server.answer("HTTP_ACT_CONFERENCESAVE", { reply: { status: "501", message: "总结已提交" } });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("总结已提交");
  await expect(quantity(app)).toHaveValue("7");
  expect(app.server.requestsTo("HTTP_ACT_CONFERENCESAVE")[0]!.body).toMatchObject([
    { actualNum: null, actualFee: null, persistStatus: "upd", sumId: "S1" },
    { actualNum: 7 },
  ]);

  await app.button("返回").tap();
  await expect(app.dialog).toContainText("是否取消？");
  await tapAbove(app, "确定");
  await expect(app.button("编辑")).toBeVisible();
  await expect(totals(app)).toHaveText(["1", "￥3,800.00"]);
});

test("a fee without a price survives retyping its quantity", async ({ app }) => {
  const [stored] = app.server.db["conferences"]!;
  Object.assign(stored!, { price: null, actualNum: 10, actualFee: 3800 });
  await app.login("sales");
  await app.openPage(MEETINGS, SUMMARY);
  await app.button("编辑").tap();
  await type(app.shown.getByLabel("实际数量").first(), "End Backspace Backspace 2 0");
  await app.button("保存").tap();
  await expect(app.button("编辑")).toBeVisible();
  expect(app.sent("HTTP_ACT_CONFERENCESAVE")).toMatchObject([[{ actualNum: 20, actualFee: 3800 }, {}]]);
});

test("only a free summary can be edited; a failed or empty list has nothing to edit", async ({ app }) => {
  await app.login("sales");
  for (const approveStatus of [0, 1, "2", 3, null, undefined]) {
    await app.openPage(MEETINGS, { ...SUMMARY, approveStatus });
    await expect(app.shown.getByText("费用合计")).toBeVisible();
    await expect(app.button("编辑")).toHaveCount(approveStatus === 0 ? 1 : 0);
  }

  app.server.answer("HTTP_ACT_SUM_CONFERENCES", { status: 500 });
  await app.openPage(MEETINGS, SUMMARY);
  await expect(app.button("重新加载")).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);

  await app.openPage(MEETINGS, { ...SUMMARY, applyId: "none" });
  await expect(app.shown.getByText("暂无数据")).toBeVisible();
  await expect(app.button("编辑")).toHaveCount(0);
});

test("group photos are saved with position and summary on every row", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/mkma/activityPhotoList", SUMMARY);
  await app.button("编辑").tap();
  await quantity(app).fill("1.005");
  await app.button("保存").tap();
  await app.expectPage("pages/mkma/activityPhotoList");
  await expect(app.shown.getByText("实际费用￥161.60")).toBeVisible();
  expect(app.server.requestsTo("HTTP_ACT_SUM_PHOTO")[0]!.query).toEqual({ applyId: "activity101" });
  expect(app.server.requestsTo("HTTP_ACT_SUM_PHOTOSAVE")[0]!.body).toMatchObject([
    { d: 0, sumId: "S1", quantity: 40, persistStatus: "nrm" },
    { d: 1, sumId: "S1", quantity: 1.01, totalFee: 161.6, persistStatus: "upd" },
  ]);
  await expect(totals(app)).toHaveText(["41.01", "￥901.60"]);
});

test("the overview keeps arranged rows, and asks again for the team and after a failure", async ({
  app,
  server,
}) => {
  server.answer("HTTP_ACT_SUM_CATERINGS", { status: 500 });
  await app.login("sales");
  await app.openPage("pages/mkma/activityApplyArrange", { applyId: "activity101" });
  await expect(app.toast).toHaveText("查询报错");
  const tabs = Object.entries({ 住宿: "标准双床房", 推广团队: "首席品酒师", 餐饮: "聚丰园酒楼" });
  for (const [name, text] of [...tabs, ...tabs]) {
    await app.shown.getByRole("tab", { name }).tap();
    await expect(app.shown.getByText(text)).toBeVisible();
  }
  await app.idle();
  const services = [
    "HTTP_ACT_SUM_ACCOMMODATIONS",
    "HTTP_ACT_TEAMFINDBYAPPLY",
    "HTTP_ACT_SUM_CATERINGS",
  ] as const;
  expect(services.map((service) => server.requestsTo(service).length)).toEqual([1, 2, 2]);
});
