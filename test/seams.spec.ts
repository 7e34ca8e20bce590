/** The ways from one area into another, by tapping: tiles, tabs, quick actions, and bills from all their openers. */
import type { Locator } from "@playwright/test";
import { provided } from "#standin/provide";
import { call } from "./screen/samplePages";
import { onPhone } from "./session/simulatedPhone";
import { type App, expect, test } from "./support/app";
import { faultsOf } from "./support/faults";

/** In how many tests the tiles of each account are tapped. One test of sixty would time out on a busy machine. */
const ROUNDS = {
  ...{ sales: 3, branch: 4, region: 4, manager: 4, sundrel: 4, kestrin: 4 },
  ...{ patrol: 1, dealer: 1, multi: 4 },
};
const HOME = "pages/home";

const tiles = (app: App) => app.shown.locator("button.home-modules");
const tabs = (app: App) => app.page.locator(".homeNavBar .tab-link");
const backTo = (app: App, url: string) => call(app.page, "goBack", { url, force: true });
const idsOf = (found: Locator) => found.evaluateAll((all) => all.map((one) => one.dataset["pageid"]!));

async function login(app: App, account: string): Promise<void> {
  await app.login(account, "phone");
  await expect(tiles(app).first()).toBeVisible();
  await app.idle();
  for (const guide of await app.page.locator(".dealer-guide button").all()) await guide.tap();
}

/** Waits for a sound page: the expected one, or any other than `from`. */
async function arrive(app: App, what: string, { from = "", page = "", shows = "" }): Promise<void> {
  const faults = async () => {
    await app.idle();
    const address = await app.address();
    return !address || address === from ? ["nothing opened"] : faultsOf(app, page || address, shows);
  };
  await expect.soft.poll(faults, what).toEqual([]);
}

/** Every tile, or each `rounds`-th from the one at `round`. */
async function tapTiles(app: App, from: string, { round = 0, rounds = 1 } = {}): Promise<void> {
  const ids = await idsOf(tiles(app));
  for (const id of ids.filter((_, index) => index % rounds === round)) {
    await app.shown.locator(`[data-pageid="${id}"]`).tap();
    await arrive(app, `tile ${id} of ${from}`, { from });
    await backTo(app, from);
    await app.expectPage(from);
  }
}

for (const [account, rounds] of Object.entries(ROUNDS)) {
  for (let round = 0; round < rounds; round++)
    test(`every tile of ${account} opens a page (${round + 1} of ${rounds})`, async ({ app }) => {
      test.slow();
      await login(app, account);
      await tapTiles(app, HOME, { round, rounds });
    });

  test(`every tab of ${account} opens a page`, async ({ app }) => {
    await login(app, account);
    for (const tab of (await tabs(app).all()).reverse()) {
      const from = await app.address();
      await tab.tap();
      await arrive(app, `tab ${await tab.innerText()}`, { from });
    }
  });
}

test("every tile that an area provides is on some account's home page", async ({ app }) => {
  test.slow();
  const shown: string[] = [];
  for (const account of ["sales", "branch", "sundrel", "kestrin", "patrol", "dealer"]) {
    await login(app, account);
    shown.push(...(await idsOf(tiles(app))));
  }
  expect(provided.tiles.filter(({ id }) => !shown.includes(id))).toEqual([]);
});

test("every tile of the page of all modules opens a page", async ({ app }) => {
  test.slow();
  await login(app, "sales");
  await tiles(app).filter({ hasText: "更多" }).tap();
  await expect(tiles(app)).toHaveCount(11);
  await tapTiles(app, "pages/moreWorkModule");
});

test("every quick action of the schedule opens its form", async ({ app }) => {
  const choose = async (name: string) => {
    await app.button("快捷操作").tap();
    await app.page.locator(".quick-actions").getByRole("button", { name }).tap();
  };
  await login(app, "sales");
  await tabs(app).filter({ hasText: "日程" }).tap();
  for (const [name, page] of [
    ["新增拜访", "pages/referVisitCustomer"],
    ["新增零售商", "pages/clienteleAdded"],
    ["写日报", "pages/dailyReportAdd"],
    ["活动申请", "pages/mkma/activityApplyBasicInfoEdit"],
  ] as const) {
    await choose(name);
    await arrive(app, name, { page });
    await backTo(app, "pages/scheduleVisitIndex");
  }
  await choose("新增目标");
  await expect(app.page.locator("#targaddlist")).toBeVisible();
});

/** By approval type: the stand-in's process or ERP bill type, and the bill's page. */
const BILLS = [
  ["1", "customer_form_6", "clienteleApplyMessage"],
  ["2", "4313", "indentPriceMessage"],
  ["3", "4320", "indentCreditMessage"],
  ["4", "4642", "indentPromotionMessage"],
  ["5", "refund_apply", "indentRefundMessage"],
  ["6", "customer_sale_target", "targadjustmentdetail"],
  ["7", "returnmoy_apply", "ReturnTargadjustmentdetail"],
  ["8", "mer_apply_conference", "mkma/activityApplyDetail"],
  ["9", "mer_policy_village", "mkma/activityPolicyDetail"],
  ["10", "mer_sum_conference", "mkma/activitySummaryDetail"],
  ["11", "cust_transfer", "clientTransferMessage"],
  ["12", "terminal_degree_apply", "posadjustdetail"],
  ["12", "terminal_stop_apply", "posadjustdetail"],
  ["13", "terminal_disable_apply", "posterminaldetail"],
] as const;

/** Leaves one task of this kind waiting for `branch`, and no other task or message. */
function keepOneTask({ server: { db } }: App, kind: string): void {
  const { id, person } = db.accounts.find(({ login }) => login === "branch")!;
  const isOpen = (step: { assigneeId: string; finish: string }) =>
    step.assigneeId === id && step.finish === "0";
  db.messages = [];
  db.approvals = db.approvals
    .filter(({ processDefinitionKey, steps }) => processDefinitionKey === kind && steps.some(isOpen))
    .slice(0, 1);
  db.erpTasks = db.erpTasks
    .filter(({ usercode, billType }) => usercode === person.code && billType.startsWith(kind))
    .filter(({ actiontype, allOrFinished }) => actiontype === "CHECK" && allOrFinished === 1)
    .slice(0, 1);
}

for (const [approveType, kind, name] of BILLS)
  test(`a bill of kind ${kind} opens from the inbox, a message and a push`, async ({ app, page }) => {
    test.slow();
    const bill = { page: `pages/${name}` };
    const toDecide = { ...bill, shows: "驳回" };
    keepOneTask(app, kind);
    await login(app, "branch");

    await tiles(app).filter({ hasText: "审批" }).tap();
    if (/^\d/.test(kind)) await app.shown.getByRole("tab", { name: "ERP单据" }).tap();
    await app.rows.tap();
    await arrive(app, "from the inbox", toDecide);
    await backTo(app, HOME);

    await tabs(app).filter({ hasText: "信息" }).tap();
    await app.rows.first().tap();
    await app.expectPage("pages/informationMess");
    await app.rows.tap();
    await expect(app.button("查看单据")).toBeVisible();
    const task = await page.evaluate<object>("__app.currentPage().query.inforParam");
    expect(task).toMatchObject({ approveType });
    await app.button("查看单据").tap();
    await arrive(app, "from a message", toDecide);

    // Pushes don't know the terminals' bills.
    const isPushed = !kind.startsWith("terminal");
    if (isPushed) {
      await backTo(app, HOME);
      await onPhone(page, "tap", { bussinessParams: task });
      await arrive(app, "from a push", toDecide);
    }

    await login(app, "sales");
    const rejected = { ...task, oper: "2" };
    if (isPushed) await onPhone(page, "tap", { bussinessParams: rejected });
    else {
      await app.openPage("pages/informationMessDetail", { msgTypeId: "001", inforParam: rejected });
      await app.button("查看单据").tap();
    }
    await arrive(app, "for its owner", bill);
  });
