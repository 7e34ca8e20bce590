import { townDay, townTime } from "#standin/data/team";
import { refuse } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { fromMenu, tapAbove, tapLast } from "../support/steps";
import { fillReport, TEXTS, textField } from "./steps";

const SAVE = "POST HTTP_WORK_SAVE_DAILYS";
const UPDATE = "PUT HTTP_WORK_SAVE_DAILYS";
const LIST = "HTTP_WORK_REPORTLIST";

/** The salesman's report of yesterday. */
const ownReport = ({ server }: App) => server.db.dailyReports.find(({ id }) => id === "report021201011-1")!;

async function openOwnReport(app: App): Promise<void> {
  await app.login("sales");
  await app.openPage("pages/dailyReport");
  await app.rows.first().tap();
  await app.expectPage("pages/dailyDetail");
}

test("a refused report stays on the form; a quick add returns to the schedule's day", async ({
  app,
  server,
}) => {
  await app.login("sales");
  server.answer("POST HTTP_WORK_ADD_STATISTICS", { reply: { code: "404" } });
  await app.openPage("pages/dailyReportAdd?isNew=true&isFastAdd=true", {
    fromPageUrl: "pages/scheduleVisitIndex",
    fromPageQuery: { selectedDayId: townTime(-1, 0) },
  });
  await expect(app.toast).toHaveText("没有获取到统计数据，请联系管理员");
  expect(app.sent("POST HTTP_WORK_ADD_STATISTICS")).toEqual([{ personId: "user021201011" }]);
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("今日主要工作不能为空");
  expect(app.lastRequest("POST HTTP_BASE_TEMPLE_PROVIDE").body).toMatchObject({
    ...{ busiObject: "cwdaily", templateType: "mob-edit", organizationId: "org0212" },
  });
  await fillReport(app);
  for (const [message, told] of [
    ["ORA-00001: 违反唯一约束条件", "工作日报每日只能提交一次"],
    ["人员已停用", "人员已停用"],
  ] as const) {
    server.answer(SAVE, { reply: { status: 500, message } });
    await app.button("提交").tap();
    await expect(app.toast).toHaveText(told);
    await expect(textField(app, "resource")).toHaveValue(TEXTS.resource);
  }
  await app.button("提交").tap();
  await app.expectPage("pages/scheduleVisitIndex");
  await expect
    .poll(() => server.requestsTo("HTTP_VISIT_GETSCHEDULES").at(-1)?.query["date"])
    .toBe(townDay(townTime(-1, 12)));
  const { body } = server.requestsTo(SAVE).at(-1)!;
  expect(body).toMatchObject({
    ...TEXTS,
    memberId: "user021201011",
    ...{ orgId: "org0212", deptId: "dept02120101", areaId: "area0212010101" },
    attachments: [],
  });
  expect(body).not.toHaveProperty("report");
});

test("a report whose save got no answer takes what was written since", async ({ app, server }) => {
  await app.login("branch", "phone");
  server.varies = true;
  // A manager's list begins with what his salesmen have written since.
  server.db.dailyReports.push({ ...ownReport(app), id: "salesman", daytime: Date.now() + 60_000 });
  const before = server.db.dailyReports.length;
  await app.openPage("pages/dailyReportAdd?isNew=true");
  await fillReport(app);
  await app.button("拍照").tap();
  await tapLast(app, "从相册选择");
  await expect(app.shown.locator(".photo-strip img")).toBeVisible();
  server.answer(SAVE, "lost");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText(/断网/);
  for (const [marketInfo, outcome] of [
    ["新品上市", "lost"],
    ["竞品涨价", undefined],
  ] as const) {
    await app.idle();
    await textField(app, "marketInfo").fill(marketInfo);
    if (outcome) server.answer(UPDATE, outcome);
    await app.button("提交").tap();
    await expect.poll(() => server.db.dailyReports.at(-1)!["ext01"]).toBe(marketInfo);
  }
  await app.expectPage("pages/dailyReport");
  expect(server.db.dailyReports).toHaveLength(before + 1);
  expect(server.db.dailyReports.at(-1)).toMatchObject({ content: TEXTS.content, ext03: TEXTS.resource });
  // The picture went back as its stored entry, or it would be stored twice.
  expect(app.lastRequest(UPDATE).body["attachments"]).toMatchObject([{ id: expect.any(String) }]);
});

test("a second report of the day never replaces the first, even if its save got no answer", async ({
  app,
  server,
}) => {
  const first = { ...ownReport(app), id: "first", daytime: Date.now() - 60_000 };
  server.db.dailyReports.push(structuredClone(first));
  await app.login("sales");
  await app.openPage("pages/dailyReportAdd?isNew=true");
  await fillReport(app);
  server.answer(SAVE, "dropped");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText(/断网/);
  await app.idle();
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("工作日报每日只能提交一次");
  expect(server.db.dailyReports.at(-1)).toEqual(first);
});

test("an edit works on a copy, checks its texts and keeps an earlier day's statistics", async ({
  app,
  server,
}) => {
  const before = structuredClone(ownReport(app));
  await openOwnReport(app);
  await app.button("写评论").tap();
  await app.shown.getByLabel("评论内容").fill("半句话");
  await app.button("更多操作").tap();
  await expect(app.page.locator(".menu-rows .row")).toHaveText(["编辑"]);
  await tapLast(app, "编辑");
  await app.button("删除图片").tap();
  await app.button("取消").tap();
  await tapLast(app, "确定");

  await fromMenu(app, "编辑");
  await expect(textField(app, "marketProblem")).toHaveValue(before["ext02"]);
  await app.button("删除图片").tap();
  await textField(app, "marketInfo").fill("");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("市场信息不能为空!");
  await textField(app, "marketInfo").fill("新品上市");
  server.answer(UPDATE, { reply: { status: 500, message: "日报已锁定" } });
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("日报已锁定");
  await app.button("提交").tap();
  await app.expectPage("pages/dailyDetail");
  await expect(app.shown).toContainText("新品上市");
  expect(ownReport(app)).toMatchObject({ ext01: "新品上市", report: before["report"], attachments: [] });
  expect(server.requestsTo("POST HTTP_WORK_ADD_STATISTICS")).toEqual([]);
  await expect(app.shown.getByLabel("评论内容")).toHaveValue("半句话");

  await app.button("返回").tap();
  await tapLast(app, "确定");
  await app.expectPage("pages/dailyReport");
  await expect
    .poll(() => server.requestsTo(LIST).filter(({ query }) => query["page"] === "0").length)
    .toBe(2);
});

test("an edit keeps a text that the form no longer has, and takes one from another section", async ({
  app,
  server,
}) => {
  const before = structuredClone(ownReport(app));
  const { schema } = server.db.templates.find(({ busiObject }) => busiObject === "cwdaily")!;
  const [texts] = schema.head.comps;
  const items = texts.items.splice(3).slice(0, 1);
  schema.tabs.push({ tabName: "市场", visible: "1", order: 0, comps: [{ ...texts, items }] });
  await openOwnReport(app);
  await fromMenu(app, "编辑");
  await textField(app, "marketProblem").fill("");
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("市场问题不能为空!");
  await textField(app, "marketProblem").fill("缺少价签");
  await expect(textField(app, "resource")).toHaveCount(0);
  await app.button("提交").tap();
  await app.expectPage("pages/dailyDetail");
  expect(ownReport(app)).toMatchObject({ ext02: "缺少价签", ext03: before["ext03"] });
});

test("today's report keeps its statistics when no fresh ones come, and can be deleted", async ({
  app,
  server,
}) => {
  const { report, id } = Object.assign(ownReport(app), { creationTime: Date.now(), content: "今天写的" });
  await openOwnReport(app);
  server.answer("POST HTTP_WORK_ADD_STATISTICS", { status: 500 });
  await fromMenu(app, "编辑");
  await expect(app.toast).toHaveText("没有获取到统计数据，请联系管理员");
  await expect(textField(app, "content")).toHaveValue("今天写的");
  await app.button("提交").tap();
  await app.expectPage("pages/dailyDetail");
  expect(server.requestsTo(UPDATE)[0]?.body).toMatchObject({ id, report });

  await fromMenu(app, "删除");
  await tapLast(app, "确定");
  await app.expectPage("pages/dailyReport");
  await expect(app.rows.first()).toBeVisible();
  await expect(app.rows.filter({ hasText: "今天写的" })).toHaveCount(0);
});

test("a failed comment keeps its text and stars; one's own comment can be deleted", async ({
  app,
  server,
}) => {
  const COMMENT = "POST HTTP_WORK_DAILY_COMMENT";
  server.db.reportComments.length = 0;
  await openOwnReport(app);
  const input = app.shown.getByLabel("评论内容");
  await app.button("写评论").tap();
  await app.button("发表").tap();
  await expect(app.toast).toHaveText("请输入评论内容！");
  await input.fill("补充一点");
  await app.button("3星").tap();
  server.answer(COMMENT, { reply: refuse("请稍后再试") });
  await app.button("发表").tap();
  await expect(app.toast).toHaveText("请稍后再试");
  server.answer(COMMENT, "lost");
  await app.button("发表").tap();
  await expect(app.toast).toContainText("断网");
  await input.fill("补充两点");
  await app.button("发表").tap();
  await tapAbove(app, "仍要保存");
  const comments = app.shown.locator(".report-comments .row");
  await expect(comments).toHaveText([/补充两点/, /补充一点/]);
  await app.button("写评论").tap();
  await input.fill("再补充");
  await app.button("发表").tap();
  await expect(comments).toHaveText([/再补充/, /补充两点/, /补充一点/]);
  expect(server.requestsTo(COMMENT).map(({ body }) => body["star"])).toEqual([3, 3, 3, -1]);
  expect(app.lastRequest(COMMENT).body).toEqual({
    ...{ objId: ownReport(app)["id"], objType: "3", parentId: "", depth: "1", userId: "" },
    ...{ hasfile: "", files: null, content: "再补充", star: -1 },
  });

  await app.button("删除评论").first().tap();
  await tapLast(app, "删除");
  await expect(app.shown.locator(".report-comments")).toContainText("评论(2)");
  await app.button("返回").tap();
  await expect(app.rows.first().getByLabel("评论数")).toContainText("2");
});

test("the list sorts what is loaded, filters by day and respects the window", async ({ app, server }) => {
  await app.login("sales");
  await app.openPage("pages/dailyReport");
  await expect(app.rows.first()).toBeVisible();
  const newestFirst = await app.rows.allTextContents();
  const order = app.shown.getByRole("button", { name: /^日期/ });
  await order.tap();
  await expect(order).toContainText("arrow_up");
  await expect(app.rows).toHaveText(newestFirst.toReversed());

  const day = townDay(townTime(-1, 12));
  await app.button("筛选").tap();
  for (const end of ["开始日期", "结束日期"]) {
    await app.page.getByLabel(end, { exact: true }).tap();
    if (end === "开始日期" && townDay().endsWith("-01")) await tapLast(app, "上个月");
    await app.page.locator(`[data-day="${day}"]`).tap();
    await expect(app.page.locator(".rd-month")).toHaveCount(0);
  }
  await tapLast(app, "完成");
  await expect(app.rows).toHaveText([new RegExp(day)]);
  await expect(order).toContainText("arrow_down");
  const start = String(townTime(-1, 0));
  expect(server.requestsTo(LIST).at(-1)?.query).toMatchObject({
    search_GTE_daytime_date: start,
    search_LT_daytime_date: start,
  });

  const content = { startTime: "17:00", stopTime: "21:00", systemTime: townTime(0, 9) };
  server.answer("POST HTTP_WORK_SUMDAILY_ROULE", { reply: { status: "success", content } });
  await app.button("写日报").tap();
  await expect(app.toast).toHaveText("工作日报提交必须在规定时间：17:00到21:00,请在规定时间内提交");
  await app.expectPage("pages/dailyReport");
});

test("the summary keeps its category across days, and never shows another day's counts", async ({
  app,
  server,
}) => {
  const SUMMARY = "POST HTTP_WORK_SUMDAILY_DAILYS";
  await app.login("region");
  await app.openPage("pages/daliyreportanalyze");
  await expect(app.rows).toHaveCount(4);
  await app.shown.getByRole("tab", { name: "已提交" }).tap();
  await app.idle();
  server.answer(SUMMARY, { reply: { tjsum: 9 } });
  await app.button("前一天").tap();
  await expect(app.button("重新加载")).toBeVisible();
  await expect(app.shown.getByRole("tab")).toHaveText(["应提交", "已提交", "未提交"]);
  await app.button("重新加载").tap();
  await expect(app.rows.first()).toContainText(/\d\d:\d\d:\d\d/);
  const sumDay = townDay(townTime(-1, 12));
  expect(server.requestsTo(SUMMARY).at(-1)?.body).toEqual({
    sumDay,
    isShowDisSub: 0,
    pageNumber: 1,
    pageRows: 1000,
  });
});

test("a report that was written elsewhere is in the list after the refusal", async ({ app, server }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/dailyReport");
  await app.button("写日报").tap();
  await fillReport(app);
  const [daytime, creationTime] = [Date.now(), Date.now()];
  server.db.dailyReports.push({
    ...ownReport(app),
    id: "elsewhere",
    content: "别处写的",
    daytime,
    creationTime,
  });
  await app.button("提交").tap();
  await expect(app.toast).toHaveText("工作日报每日只能提交一次");
  await app.button("取消").tap();
  await tapLast(app, "确定");
  await expect(app.rows.first()).toContainText("别处写的");
});
