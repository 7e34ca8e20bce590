import { ok, refuse } from "#standin/reply";
import { type App, expect, test } from "../support/app";

const path = (unit: string, tail: string) => `reze-analysis/terminal-analysis-${unit}/${tail}` as const;
const MARKETS = path("sdl", "market-children");

const tab = (app: App, name: string) => app.shown.getByRole("tab", { name, exact: true });
const chips = (app: App) => app.shown.getByRole("group", { name: "市场" }).getByRole("button");
const details = (app: App) => app.shown.locator(".dashboard-details li");
const charts = (app: App) => app.shown.locator(".chart");

async function open(app: App, page: string): Promise<void> {
  await app.openPage(`pages/NewAnalysis/${page}`);
  await app.idle();
}

/** Collects the POSTs as "unit/tail flags": a capital for a flag that is true, a small letter for one that is false. */
function watch(app: App): () => Promise<string[]> {
  const sent: string[] = [];
  app.page.on("request", (request) => {
    const [, tail] = request.url().split("terminal-analysis-");
    if (!tail || request.method() !== "POST") return;
    const { marketId: _, ...flags } = request.postDataJSON();
    const letters = Object.entries(flags).map(([name, isOn]) => (isOn ? name[2] : name[2]!.toLowerCase()));
    sent.push(`${tail} ${letters.join("")}`);
  });
  return async () => {
    await app.idle();
    return sent.splice(0);
  };
}

/** For each page: what it asks at the start, and then after each tap. */
const REQUESTS: Record<string, [start: string, ...taps: [text: string, asked: string][]]> = {
  ksTerminalanalysis: [
    "ks/terminal-total wMy,ks/terminal-count wMy",
    ["核心烟酒店", "ks/terminal-core-count wMy"],
    ["联盟商", "ks/terminal-union-count wMy"],
    ["本年", "ks/terminal-union-count wmY"],
  ],
  mrvTerminalanalysis: [
    "mrv/terminal-total M,mrv/terminal-count wmY",
    ["本周", "mrv/terminal-count Wmy"],
    ["鲁中大区", "mrv/terminal-total M,mrv/terminal-count Wmy"],
  ],
  sdlTerminalAnalysis: [
    "sdl/terminal-total wmY,sdl/terminal-count wmY",
    ["新增", "sdl/terminal-new-count wMy"],
    ["本周", "sdl/terminal-new-count Wmy"],
    ["无品项", "sdl/terminal-noprod-count wmY"],
    ["停用", "sdl/terminal-stop-count Wmy"],
    ["重置", "sdl/terminal-total Wmy,sdl/terminal-stop-count Wmy"],
  ],
  ksvisitanalysis: [
    "ks/visit-total wMy,ks/visit-id-count wM",
    ["本周", "ks/visit-id-count Wm"],
    ["拜访终端数", "ks/visit-count Wm"],
    ["30天未拜访终端", "ks/active-count/30 Wm"],
    ["90天未拜访终端", "ks/active-count/90 Wm"],
  ],
  mrvVisitanalysis: ["mrv/visit-total wM,mrv/visit-count wM", ["拜访完成率", "mrv/visit-finish-rate wM"]],
  sdlVisitAnalysis: ["sdl/visit-total wM,sdl/visit-count wM", ["拜访覆盖率", "sdl/visit-cover-rate wM"]],
  sdlTerminalActiveAnalysis: [
    "sdl/active-total wM,sdl/active-count/30 wM",
    ["鲁中大区", "sdl/active-total wM,sdl/active-count/30 wM"],
    ["重置", "sdl/active-total wM,sdl/active-count/30 Wm"],
    ["90天未拜访终端数", "sdl/active-count/90 Wm"],
  ],
  ksExecutionAnalysis: [
    "ks/execution-count/1 wM",
    ["小品会", "ks/execution-count/2 wM"],
    ["宴席", "ks/execution-count/3 wM"],
    ["重置", "ks/execution-count/3 wM"],
  ],
  mrvExecutionAnalysis: ["mrv/execution-count/1 wM", ["宴席", "mrv/execution-count/2 wM"]],
  sdlExecutionAnalysis: [
    "sdl/execution-count/1 wM",
    ["免品活动", "sdl/execution-count/2 wM"],
    ["铺市活动", "sdl/execution-count/3 wM"],
  ],
  sdlDisplayanalysis: [
    "sdl/display-total wM,sdl/display-count/4 wM",
    ["陈列8个面以上终端数", "sdl/display-count/8 wM"],
  ],
  sdlAtmosphereanalysis: [
    "sdl/atmosphere-total wM,sdl/atmosphere-count/3 wM",
    ["5种以上氛围终端数", "sdl/atmosphere-count/5 wM"],
  ],
  sdlBottlecapanalysis: ["sdl/bottlecap-count wmY", ["本月", "sdl/bottlecap-count wMy"]],
  mrvInspection: ["mrv/patrol-count wM", ["本周", "mrv/patrol-count Wm"]],
};

test("each dashboard asks its services with its own period flags", async ({ app }) => {
  test.slow();
  await app.login("manager");
  const sent = watch(app);
  for (const [page, [start, ...taps]] of Object.entries(REQUESTS)) {
    await open(app, page);
    expect((await sent()).join(), page).toBe(start);
    for (const [text, asked] of taps) {
      await tab(app, text).or(app.button(text)).tap();
      expect((await sent()).join(), `${page}: ${text}`).toBe(asked);
    }
  }
});

test("a manager opens his own unit's dashboard and drills down; the markets add up", async ({ app }) => {
  await app.login("kestrin");
  await expect(app.button("终端分析")).toHaveCount(1);
  await expect(app.button("瓶盖分析")).toHaveCount(0);
  await app.button("终端分析").tap();
  await app.expectPage("pages/NewAnalysis/ksTerminalanalysis");
  const terminalsOf = async (market: string) => {
    await app.button(market).tap();
    await expect(app.shown.locator(".dashboard-markets h2")).toContainText(market);
    await app.idle();
    return Number((await app.shown.locator(".dashboard-overview b").first().innerText()).replace(",", ""));
  };
  await terminalsOf("鲁中大区");
  const branch = await terminalsOf("淄博办事处");
  expect(branch).toBeGreaterThan(0);
  expect((await terminalsOf("张店市场")) + (await terminalsOf("临淄市场"))).toBe(branch);
  await expect(chips(app)).toHaveText(["淄博办事处", "张店市场", "临淄市场"]);
  expect(await terminalsOf("淄博办事处")).toBe(branch);
  await app.button("重置").tap();
  await expect(chips(app)).toHaveText(["全部", "鲁中大区", "胶东大区"]);
});

test("more than five markets are collapsed to four", async ({ app, server }) => {
  await app.login("sundrel");
  const markets = [..."甲乙丙丁戊己"].map((name) => ({ id: name, name, organizationType: "5" }));
  server.answer(MARKETS, { reply: ok(markets) });
  await open(app, "sdlBottlecapanalysis");
  await expect(chips(app)).toHaveCount(6);
  await app.button("更多市场").tap();
  await app.button("己").tap();
  await expect(chips(app).last()).toHaveText("点击收起");
  await app.button("全部").tap();
  await expect(chips(app)).toHaveText(["全部", ..."甲乙丙丁", ". . ."]);
  await app.idle();
  expect(server.requestsTo(path("sdl", "bottlecap-count")).map(({ body }) => body["marketId"])).toEqual([
    "",
    "己",
    "",
  ]);
  server.answer(MARKETS, { reply: ok(markets.slice(1)) });
  await app.button("重置").tap();
  await expect(chips(app)).toHaveText(["全部", ..."乙丙丁戊己"]);
});

test("a double tap on a market or on the reset asks once", async ({ app, server }) => {
  await app.login("sundrel");
  await open(app, "sdlVisitAnalysis");
  const sent = watch(app);
  for (const text of ["全部", "重置"]) {
    const held = [
      server.hold(path("sdl", "visit-count")),
      ...(text === "重置" ? [server.hold(MARKETS)] : []),
    ];
    await app.button(text).tap();
    await app.button(text).tap();
    for (const reply of held) await reply.release();
    expect(await sent(), text).toEqual(["sdl/visit-total wM", "sdl/visit-count wM"]);
  }
});

test("a failed or late reply never leaves old figures under a new choice", async ({ app, server }) => {
  await app.login("sundrel");
  await open(app, "sdlVisitAnalysis");
  server.answer(path("sdl", "visit-count"), { reply: refuse("统计任务未完成") });
  await tab(app, "本周").tap();
  await expect(app.toast).toHaveText("统计任务未完成");
  await expect(details(app)).toHaveCount(0);
  await expect(app.shown.locator(".dashboard-overview")).toContainText(/本月[\s\S]*拜访次数/);
  await app.button("重新加载").tap();
  await expect(details(app)).toHaveCount(5);
  await expect(tab(app, "本周")).toHaveAttribute("aria-selected", "true");

  const late = server.hold(path("sdl", "visit-finish-rate"));
  await tab(app, "拜访完成率").tap();
  await tab(app, "拜访覆盖率").tap();
  await expect(details(app).first()).toContainText("已拜访");
  await late.release();
  await app.idle();
  await expect(details(app).first()).toContainText("已拜访");
});

test("a channel keeps its colour when the service sorts it elsewhere, also in the analyses", async ({
  app,
  server,
}) => {
  const colourOf = (name: string) =>
    app.shown.locator("li", { hasText: name }).locator(".chart-swatch").getAttribute("style");
  const counts = (...names: string[]) => ({ reply: ok(names.map((name) => ({ name, numberVal: 1 }))) });
  await app.login("region");
  server.answer(path("mrv", "terminal-count"), counts("商超", "餐饮"));
  await open(app, "mrvTerminalanalysis");
  const colour = await colourOf("餐饮");
  server.answer(path("mrv", "terminal-new-count"), counts("餐饮", "夜场"));
  await tab(app, "新增").tap();
  expect(await colourOf("夜场")).not.toBe(colour);
  expect(await colourOf("餐饮")).toBe(colour);
  await app.openPage("pages/analysis/visitBehaviorDetail");
  await expect(app.shown).toContainText("按渠道");
  expect(await colourOf("餐饮")).toBe(colour);
});

test("what counts as no data", async ({ app, server }) => {
  await app.login("manager");
  const sections = (...values: (number | null)[]) =>
    values.map((numberVal, index) => ({ name: `项${index}`, numberVal }));
  const breakdown = (...values: number[]) => ({ childData: sections(...values) });
  const cases: [page: string, unit: string, tail: string, reply: unknown, charts: number, tips: number][] = [
    ["sdlBottlecapanalysis", "sdl", "bottlecap-count", sections(0, null), 0, 1],
    ["mrvInspection", "mrv", "patrol-count", sections(0, 0, 0, 0), 2, 0],
    ["ksExecutionAnalysis", "ks", "execution-count/1", [], 0, 1],
    ["mrvInspection", "mrv", "patrol-count", sections(null, null, null, null), 0, 1],
    // Two breakdowns: the one without any figure shows the empty state.
    [
      "sdlExecutionAnalysis",
      "sdl",
      "execution-count/1",
      [...sections(5, 0), breakdown(5, 0), breakdown(0, 0, 0)],
      1,
      1,
    ],
    ["mrvInspection", "mrv", "patrol-count", sections(3, 4), 1, 1],
  ];
  for (const [page, unit, tail, reply, chartCount, tips] of cases) {
    server.answer(path(unit, tail), { reply: ok(reply) });
    await open(app, page);
    await expect(app.shown.getByText("暂无数据"), page).toHaveCount(tips);
    await expect(charts(app), page).toHaveCount(chartCount);
  }
});

test("the chart library is fetched with the first chart, and the figures don't wait for it", async ({
  app,
}) => {
  let requests = 0;
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await app.page.route("**/*.js", async (route) => {
    const response = await route.fetch();
    const isLibrary = (await response.text()).includes("_echarts_instance_");
    if (isLibrary) {
      requests++;
      await released;
    }
    await route.fulfill({ response });
  });
  await app.login("sundrel");
  await app.idle();
  expect(requests).toBe(0);

  await app.openPage("pages/NewAnalysis/sdlDisplayanalysis");
  await expect(app.shown.locator(".dashboard-overview b")).toHaveCount(3);
  await expect.poll(() => requests).toBe(1);
  await expect(details(app)).toHaveCount(5);
  await expect(app.shown.locator("canvas")).toHaveCount(0);
  release();
  await expect(app.shown.locator("canvas")).toHaveCount(1);
});
