import { takeSignPhoto } from "../signIn/steps";
import { type App, expect, test } from "../support/app";
import { tapLast } from "../support/steps";
import { fillReport, TEXTS, textField } from "./steps";

const tap = (app: App, text: string) => app.shown.getByText(text, { exact: true }).tap();
const salesman = ({ server }: App) => server.db.accounts.find(({ login }) => login === "sales")!["person"];

test("a salesman signs in on the spot, and his manager sees where", async ({ app, server }) => {
  server.db.dailySigns.length = 0;
  await app.login("sales", "phone");
  await tap(app, "今日签到");
  await app.button("签到").tap();
  await expect(app.shown.locator(".sign-place .row-title")).toHaveText("济南市");
  await tap(app, "签到类型");
  await tap(app, "上班打卡");
  await takeSignPhoto(app);
  await app.shown.getByLabel("备注", { exact: true }).fill("到岗");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText(/签到成功\d\d:\d\d/);
  await expect(app.shown.locator(".cbp_tmtimeline li")).toHaveText([/1.*上班打卡.*泉城广场.*到岗/s]);
  await expect(app.shown.getByText("下属签到")).toBeHidden();
  expect(server.db.dailySigns).toMatchObject([{ signType: "8", signCity: "济南市", latitude: 36.6612 }]);

  await app.login("branch", "phone");
  await tap(app, "今日签到");
  await tap(app, "下属签到");
  await app.rows.filter({ hasText: salesman(app).name }).tap();
  await expect(app.shown.locator(".cbp_tmtimeline li")).toHaveText([/到岗/]);
});

test("a salesman writes his report, his manager comments on it, and he reads that", async ({
  app,
  server,
}) => {
  test.slow();
  server.db.dailySigns = [{ id: "today", personId: salesman(app).id, signTime: Date.now() }];
  await app.login("sales", "phone");
  await tap(app, "工作日报");
  await app.button("写日报").tap();
  await fillReport(app);
  await expect(app.shown.locator(".report-figures")).toContainText("1签到次数");
  await app.button("语音输入").first().tap();
  await expect(textField(app, "content")).toHaveValue(`${TEXTS.content}今天进店拜访陈列整齐`);
  await app.shown.getByRole("button", { name: "拍照" }).tap();
  await tapLast(app, "从相册选择");
  await expect(app.shown.locator(".photo-strip img")).toBeVisible();
  await app.button("提交").tap();
  await expect(app.rows.filter({ hasText: "今天进店拜访" })).toBeVisible();

  await app.login("branch");
  await tap(app, "日报统计");
  await expect(app.shown.getByRole("tab")).toHaveText(["应提交(2)", "已提交(1)", "未提交(1)"]);
  await app.button("返回").tap();
  await tap(app, "工作日报");
  await app.rows.filter({ hasText: "今天进店拜访" }).tap();
  for (const text of [...Object.values(TEXTS), "1签到次数"]) await expect(app.shown).toContainText(text);
  await expect(app.shown.locator(".photo-strip img")).toHaveCount(1);
  await expect(app.button("更多操作")).toBeHidden();
  await app.button("写评论").tap();
  await app.button("4星").tap();
  await app.shown.getByLabel("评论内容").fill("继续保持");
  await app.button("发表").tap();
  await expect(app.shown.locator(".report-comments")).toContainText("评论(1)");

  await app.login("sales");
  await tap(app, "工作日报");
  await app.rows.filter({ hasText: "今天进店拜访" }).tap();
  await expect(app.shown.locator(".report-comments")).toContainText("继续保持");
  await expect(app.shown.locator(".report-comments .icon-xing1")).toHaveCount(4);
  await expect(app.button("删除评论")).toBeHidden();
});
