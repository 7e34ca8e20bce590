/** Each analysis asks its own service for the period that its tabs show. */
import { townDay, townTime } from "#standin/data/team";
import { type App, expect, test } from "../support/app";
import { reopenAt } from "../support/clock";
import { back } from "../support/steps";
import { tab } from "./steps";

type Key = Parameters<App["sent"]>[0];

/** The local midnight at which a period begins. */
function startOf(period: "day" | "week" | "month" | "year"): number {
  const now = new Date();
  const day = { day: now.getDate(), week: now.getDate() - ((now.getDay() + 6) % 7), month: 1, year: 1 }[
    period
  ];
  return new Date(now.getFullYear(), period === "year" ? 0 : now.getMonth(), day).getTime();
}

const EXPANSION = ["TERMINALEXPAND_SUBSUMMARY", "TERMINALEXPAND_DETAIL"];
/** By subject: the service behind the cards, that of a card's detail page, and that of the entry page. */
const SUBJECTS: Record<string, string[]> = {
  terminalExpand: [...EXPANSION, "TERMINALEXPAND_DETAIL"],
  terminalActive: ["TERMINALACTIVE_SUBSUMMARY", "TERMINALACTIVE_DETAIL", "TERMINALACTIVE_DETAIL"],
  terminalSale: ["TERMINALSALE_BOTTLECAPLEVEL", "TERMINALSALE_BOTTLECAPDETAIL", "TERMINALSALE_DETAIL"],
  actTerminal: ["TERMINALACT_SUBSUMMARY", "TERMINALACT_DETAIL", "TERMINALACT_DETAIL"],
  actMarket: ["MARKETACT_SUBSUMMARY", "MARKETACT_DETAIL", "MARKETACT_DETAIL"],
  actGroup: [...EXPANSION, "TERMINALEXPAND_DETAIL"],
  actSpecial: [...EXPANSION, "TERMINALEXPAND_DETAIL"],
  visitBehavior: ["VISITBEHAVIOR_SUBSUMMARY", "VISITBEHAVIOR_DETAIL"],
  inspectBehavior: ["INSPECTBEHAVIOR_SUBSUMMARY", "INSPECTBEHAVIOR_DETAIL"],
};

test("every subject asks its own services for the chosen period", async ({ app }) => {
  test.slow();
  await app.login("manager");
  for (const [subject, services] of Object.entries(SUBJECTS))
    for (const [index, service] of services.entries()) {
      const page = `${subject}${["Perspective", "Detail", "IndexDetail"][index]}`;
      const key = `POST HTTP_ANALYSIS_${service}` as Key;
      const before = app.sent(key).length;
      await app.openPage(`pages/analysis/${page}`);
      await app.idle();
      await tab(app, "本月").tap();
      await app.idle();
      const asked = app.sent(key).slice(before);
      expect(
        asked.map(({ dateRange }) => dateRange.startDate),
        page,
      ).toEqual([startOf("day"), startOf("month")]);
      expect(asked[1]!["manageRange"], page).toMatchObject({ organizationId: "org0212" });
    }
});

test("the overviews ask for today, this month and this year", async ({ app }) => {
  const starts = (...services: string[]) =>
    services.map(
      (service) => app.sent(`POST HTTP_ANALYSIS_${service}` as Key).at(-1)?.["dateRange"].startDate,
    );
  await app.login("manager");
  await app.page.locator(".tab-bar").getByText("分析").tap();
  await expect
    .poll(() =>
      starts(
        ...["TERMINALEXPAND_SUMMARY", "TERMINALSALE_BOTTLECAPNUM", "TERMINALSALE_ACTIVITYINSPECT"],
        "TERMINALEXPAND_DAYTREND",
      ),
    )
    .toEqual([startOf("day"), startOf("day"), startOf("day"), startOf("month")]);

  await app.openPage("pages/analysis/analysisIndex");
  await expect
    .poll(() =>
      starts(
        ...["TERMINALACTIVE_BOTTLEGETTOTALNUM", "TERMINALACT_ACTGETTOTALNUM", "TERMINALSALE_PUSCHARSALE"],
        ...["TERMINALEXPAND_SUMMARY", "TERMINALEXPAND_DAYTREND"],
      ),
    )
    .toEqual([startOf("year"), startOf("year"), startOf("year"), startOf("day"), startOf("month")]);
});

test("each level page names its subject, and the organisation that was tapped", async ({ app }) => {
  const pairs: [page: string, query: object, services: [string, string], busiProperty: object][] = [
    [
      "inspectAnalysis",
      { actTypeId: "activityType01", actTypeName: "陈列奖励" },
      ["TERMINALACT_ACTGETONELEVELNUM", "TERMINALACT_ACTGETCHILDLEVELNUM"],
      { applyType: "activityType01", id: "activityType01", name: "陈列奖励" },
    ],
    [
      "bottleCapNum",
      { name: "泉城老窖" },
      ["TERMINALACTIVE_BOTTLEGETONELEVELNUM", "TERMINALACTIVE_BOTTLEGETCHILDLEVELNUM"],
      { applyType: "泉城老窖" },
    ],
    [
      "purcharSaleAnalysis",
      { actTypeId: "sale" },
      ["TERMINALSALE_PUSCHARSALE_GETONELEVELNUM", "TERMINALSALE_PUSCHARSALE_GETCHILDLEVELNUM"],
      { id: "sale" },
    ],
  ];
  const dateRange = { startDate: startOf("year"), endDate: expect.any(Number) };
  await app.login("manager");
  for (const [page, query, [own, below], busiProperty] of pairs) {
    await app.openPage(`pages/analysis/${page}`, query);
    await app.rows.filter({ hasText: "鲁中大区" }).tap();
    await app.expectPage(`pages/analysis/${page}Next`);
    await app.idle();
    const sent = [own, below].map((service) => app.sent(`POST HTTP_ANALYSIS_${service}` as Key).at(-1));
    const analysisOrgDto = { id: "area021201", organizationType: 3 };
    expect(sent, page).toEqual([
      { manageRange: { organizationId: "" }, dateRange, busiProperty },
      { manageRange: null, dateRange, busiProperty, analysisOrgDto },
    ]);
  }
});

test("pages that stayed open overnight ask for the new day", async ({ app }) => {
  const { page } = app;
  const perspective = "POST HTTP_ANALYSIS_VISITBEHAVIOR_SUBSUMMARY";
  const askedDay = (key: Key) => townDay(app.sent(key).at(-1)!["dateRange"].startDate);
  await app.login("manager");
  await page.locator(".tab-bar").getByText("分析").tap();
  await app.idle();
  await reopenAt(page, townTime(1, 8));
  await expect(app.shown.locator("time")).toHaveText(townDay(townTime(1, 8)));
  await expect
    .poll(() => askedDay("POST HTTP_ANALYSIS_TERMINALEXPAND_SUMMARY"))
    .toBe(townDay(townTime(1, 8)));

  await app.openPage("pages/analysis/visitBehaviorPerspective");
  await app.shown.getByText("详情").first().tap();
  await app.expectPage("pages/analysis/visitBehaviorDetail");
  await app.idle();
  await reopenAt(page, townTime(2, 8));
  await expect.poll(() => askedDay("POST HTTP_ANALYSIS_VISITBEHAVIOR_DETAIL")).toBe(townDay(townTime(2, 8)));
  await back(app);
  await expect.poll(() => askedDay(perspective)).toBe(townDay(townTime(2, 8)));
  await expect(app.shown.locator(".analysis-card").first()).toBeVisible();
});

test("pages that send a period instead of dates reload after a night, too", async ({ app, server }) => {
  const { page } = app;
  const services: Record<string, Key> = {
    analysisbehavior: "HTTP_VISIT_CHANNELTYPESTAT",
    analysisactivity: "HTTP_ACT_INDEXSTAT",
    "analysis/perBehaviorPerspective": "POST HTTP_ANALYSIS_AVERAGEVISIT_SUBSUMMARY",
    analysisSale: "HTTP_SALESTARGETS_SALEFINISHRATE_MANAGER",
    analysisPayback: "HTTP_SALESTARGETS_PAYBACKINDEX",
    analysisCustomerkhfx: "HTTP_CUSTOMER_ANALYSTAT_DETAIL",
    saleAreaRank: "HTTP_SALESTARGETS_MARKETRANGINGS",
    "NewAnalysis/mrvInspection": "reze-analysis/terminal-analysis-mrv/patrol-count",
  };
  await app.login("manager");
  for (const [index, [address, service]] of Object.entries(services).entries()) {
    await app.openPage(`pages/${address}`);
    await app.idle();
    expect(server.requestsTo(service), address).toHaveLength(1);
    await reopenAt(page, townTime(index + 1, 8));
    await expect.poll(() => server.requestsTo(service).length, address).toBe(2);
  }
});
