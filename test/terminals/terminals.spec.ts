/** Terminals from their lists to one of them: what is asked for, what is shown, where the ways lead. */
import { settings } from "#core/config";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { fromMenu, tapAbove } from "../support/steps";
import { comment } from "./steps";

const LIST = "HTTP_POS_GETLIST";
const EDIT = "POST HTTP_POS_EDIT";
const GROUP = settings.groupPurchaseChannelId;

const opened = (app: App) => app.page.locator(".view-main").getAttribute("data-page");
const button = (app: App, name: string) => app.page.getByRole("button", { name, exact: true }).last();
const lastQuery = (app: App) => app.server.requestsTo(LIST).at(-1)!.query;

/** The terminal that a test is about, with what the test says of it. */
function outlet(app: App, fields: object = {}) {
  return Object.assign(app.server.db.outlets[0]!, fields);
}

test("the filter narrows the channel terminals, and starts empty each time", async ({ app }) => {
  await app.login("sales", "phone");
  await app.openPage("pages/posterminal", { selfPid: "201" });
  await expect(app.shown.getByRole("heading")).toHaveText("渠道终端列表");
  await expect(app.rows).not.toHaveCount(0);
  const everywhere = { page: "0", size: "15", "search_NOTIN_canalType.id": GROUP };
  expect(lastQuery(app)).toEqual({ ...everywhere, "search_EQ_terminalBases.isEnable": "1" });

  await button(app, "筛选").tap();
  await expect(app.page.getByText("团购", { exact: true })).toHaveCount(0);
  await expect(app.page.getByText("终端类型")).toHaveCount(0);
  await button(app, "餐饮").tap();
  await button(app, "中餐馆").tap();
  await button(app, "酒店").tap();
  await button(app, "停用").tap();
  await app.page.locator(".layer").getByText("经销商", { exact: true }).tap();
  const dealer = app.server.db.customers[0]!;
  await app.page.locator(".layer").getByText(dealer["name"]).first().tap();
  await button(app, "确定").tap();
  await button(app, "完成").tap();
  await expect(app.shown.getByRole("status")).toHaveText(/共 \d 家终端/);
  expect(lastQuery(app)).toEqual({
    ...everywhere,
    "search_IN_canalType.id": "canal2",
    "search_IN_terminalBases.seniorTerminalType.id": "type0201,type0202",
    "search_IN_terminalSuppliers.customer.id": dealer["id"],
    "search_EQ_terminalBases.isEnable": "2",
  });

  await button(app, "筛选（已设置）").tap();
  await expect(button(app, "启用")).toHaveAttribute("aria-pressed", "true");
  await expect(button(app, "餐饮")).toHaveAttribute("aria-pressed", "false");
  await onPhone(app.page, "pressBack");
  await expect(app.page.locator(".layer")).toHaveCount(0);
  expect(await opened(app), "the back key closes the panel alone").toBe("POSTerminal");
  await onPhone(app.page, "pressBack");
  await expect.poll(() => opened(app)).toBe("HomePage");
});

test("the list of group purchases stays with its channel, whatever the filter says", async ({ app }) => {
  await app.login("sales");
  await app.openPage("pages/posterminal", { selfPid: "216" });
  await button(app, "筛选").tap();
  await button(app, "团购").tap();
  await button(app, "团购").tap();
  await button(app, "启用").tap();
  await button(app, "完成").tap();
  await expect.poll(() => lastQuery(app)["search_EQ_terminalBases.isEnable"]).toBe("");
  expect(lastQuery(app)["search_IN_canalType.id"]).toBe(GROUP);
});

test("patrol staff can't add terminals, and a list that failed to load has a retry", async ({ app }) => {
  await app.login("patrol");
  app.server.answer(LIST, { status: 500 });
  await app.openPage("pages/posterminal");
  await button(app, "重新加载").tap();
  await expect(app.rows.first()).toBeVisible();
  expect(lastQuery(app)).toEqual({ page: "0", size: "15", "search_EQ_terminalBases.isEnable": "1" });
  await expect(app.shown.getByLabel("新增终端")).toHaveCount(0);
});

test("a search finds terminals out of service, too, and leads to their page", async ({ app }) => {
  const { name } = outlet(app, { name: "大明湖100%酒坊", isEnable: 2, canalTypeId: "canal1" });
  await app.login("sales");
  await app.openPage("pages/posterminal", { selfPid: "201" });
  await button(app, "搜索终端").tap();
  await app.page.getByPlaceholder("请输入终端名称").fill("100%酒");
  await app.page.keyboard.press("Enter");
  await expect(app.rows).toHaveText([/停用/]);
  expect(lastQuery(app)).toMatchObject({ size: "100", "search_NOTIN_canalType.id": GROUP });
  await app.rows.first().tap();
  await expect(app.shown.getByRole("heading", { name })).toBeVisible();
  await button(app, "返回").tap();
  await expect.poll(() => opened(app)).toBe("ClienteleSearch");
});

test("a terminal shows what is known of it and nothing for what isn't", async ({ app }) => {
  const { id, code } = outlet(app, {
    name: `<b>"老王"</b>`,
    countyName: null,
    townName: "null",
    headPhoto: null,
    terminalPersons: null,
    terminalAttachGroupDtos: null,
    terminalScaleApplys: [
      { id: "a1", code: "XY1", effectiveStatus: "1", newLevelname: "A级" },
      { id: "a2", code: "XY2", effectiveStatus: 3 },
    ],
  });
  await app.login("sales");
  await app.openPage("pages/posterminaldetail", { posId: id, code, selfPid: "216" });
  const shown = app.shown.locator("main");
  await expect(shown.getByRole("heading").first()).toHaveText(`<b>"老王"</b>`);
  await expect(shown).toContainText("山东省济南市");
  await expect(shown).toContainText("营业执照/身份证");
  await expect(shown).toContainText("XY1");
  await expect(shown).toContainText("附件(0)");
  await expect(shown).not.toContainText(/null|undefined|XY2/);
  expect(app.server.requestsTo("HTTP_PERSONAL_ISAPPLY"), "nobody has started anything").toEqual([]);
  await app.shown.getByText("附件").tap();
  expect(await opened(app)).toBe("POSTerminalDetail");
});

test("an approver can agree to disable a terminal that he has opened from the list", async ({ app }) => {
  await app.login("branch");
  const task = app.server.db.approvals.find(
    ({ processDefinitionKey, steps, state }) =>
      processDefinitionKey === "terminal_disable_apply" &&
      state === 1 &&
      steps.some(
        (step: { finish: string; assigneeId: string }) =>
          step.finish === "0" && step.assigneeId === app.server.db.accounts[1]!["id"],
      ),
  )!;
  const { busiBillParam: posId, bussinessBillNo: code } = task;
  const { taskId } = task["steps"].find(({ finish }: { finish: string }) => finish === "0");
  // Another business unit serves it, too.
  const outlet = app.server.db.outlets.find(({ id }) => id === posId)!;
  outlet["terminalBases"].unshift({ id: "other", organizationId: "org0215" });
  const longer = { taskId: "other", bussinessBillNo: `${code}1` };
  const found = { reply: { status: 1, data: [longer, { taskId, bussinessBillNo: code }] } };
  await app.openPage("pages/posterminal", { selfPid: "201" });
  app.server.answer("HTTP_APPROVE_TASKORDERLIST", found, 2);
  await app.openPage("pages/posterminaldetail", {
    posId,
    code,
    selfPid: "201",
    fromPageUrl: "pages/posterminal",
  });
  await expect(app.shown.locator(".block").first()).toContainText(/终端停用申请.*停用原因\s*门店转让/s);
  await expect(app.shown.getByLabel("更多操作")).toHaveCount(0);
  await button(app, "同意").tap();
  await app.page.locator(".popup-alert").getByRole("button", { name: "确定" }).tap();
  await expect(app.page.getByText("审批成功")).toBeVisible();
  expect(app.server.requestsTo("POST HTTP_APPROVE_TASKCOMPLETE")[0]!.body).toMatchObject({
    taskId,
    comment: "同意  --来自OrvessaAPP",
  });
  await expect.poll(() => opened(app)).toBe("POSTerminal");
});

test("a disabling raised again after a rejection can be decided from what is done, too", async ({
  app,
  server,
}) => {
  const refused = server.db.outlets.find(({ state }) => state === 3)!;
  const { id, name } = refused;
  await app.login("sales");
  await app.openPage("pages/posterminaldetail", { posId: id });
  await fromMenu(app, "停用");
  await comment(app, "已无库存", "停用");
  await app.expectPage("pages/posterminal");

  // Both requests have the outlet's number, so the trace may hold the steps of both.
  const requests = server.db.approvals.filter(({ bussinessNo }) => bussinessNo === refused["baseId"]);
  const steps = requests.flatMap((request) => request["steps"]).reverse();
  server.answer("POST HTTP_APPROVE_TASKTRACE", { reply: { status: 1, data: steps } });
  // The approver's own business unit serves it, too.
  refused["baseId"] = "other";

  await app.login("branch");
  await app.openPage("pages/examineSubmit");
  await app.button("待办").tap();
  await tapAbove(app, "已办");
  await app.rows.filter({ hasText: name }).tap();
  await expect(app.shown).toContainText(/停用原因\s*已无库存/);
  await app.button("同意").tap();
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("审批成功");
});

test("the way there begins where the phone is", async ({ app }) => {
  const { id, name } = outlet(app, { name: "老王 & 小李, 1号店" });
  await app.login("sales");
  await app.openPage("pages/posterminaldetail", { posId: id });
  await button(app, "去这里").tap();
  await expect(app.page.getByText("请使用APP定位！")).toBeVisible();

  await app.login("sales", "phone");
  await app.openPage("pages/posterminaldetail", { posId: id });
  await button(app, "去这里").tap();
  await expect(app.shown.getByRole("heading", { name: `从这里 到 ${name}`, exact: true })).toBeVisible();
  await expect(app.page.frameLocator("iframe").locator("small")).toHaveText(`到 ${name}`);
});

test("changed attachments are saved at once, and stored only once after a lost answer", async ({ app }) => {
  const { id } = outlet(app, { isEnable: 1, state: 0 });
  await app.login("sales", "phone");
  await app.openPage("pages/posterminaldetail", { posId: id });
  const groups = () => outlet(app)["terminalAttachGroupDtos"] as { list: unknown[] | null }[];
  const count = () => groups().reduce((sum, { list }) => sum + (list?.length ?? 0), 0);
  const before = count();
  await app.shown.getByText("附件").tap();
  await button(app, "添加图片").tap();
  await button(app, "从相册选择").tap();
  await expect(app.page.getByText("图片", { exact: true })).toBeVisible();
  app.server.answer(EDIT, "lost");
  await app.shown.getByRole("button", { name: "确定" }).tap();
  await expect(app.shown).toContainText("附件的修改还没有保存");
  await expect(app.shown).toContainText(`附件(${before + 1})`);
  await button(app, "返回").tap();
  await expect(app.page.getByText("是否取消？")).toBeVisible();
  await button(app, "取消").tap();
  await fromMenu(app, "编辑");
  await expect(app.toast).toHaveText("附件的修改还没有保存");

  await button(app, "重新保存").tap();
  await expect(app.page.getByText("保存成功")).toBeVisible();
  await expect(app.shown).toContainText(`附件(${before + 1})`);
  expect(count()).toBe(before + 1);
  expect(app.server.requestsTo(EDIT)).toHaveLength(1);
});

test("a picture that is removed after a failed or unanswered save isn't stored in the end", async ({
  app,
  server,
}) => {
  const shop = server.db.outlets.find((one) =>
    one["terminalAttachGroupDtos"].every(({ list }: { list: unknown }) => !list),
  )!;
  await app.login("sales", "phone");
  await app.openPage("pages/posterminaldetail", { posId: shop["id"] });
  for (const answer of ["dropped", "lost"] as const) {
    await app.shown.getByText("附件").tap();
    await button(app, "添加图片").tap();
    await button(app, "从相册选择").tap();
    await expect(app.rows).toHaveCount(1);
    server.answer("HTTP_POS_EDIT", answer);
    await app.button("确定").tap();
    await expect(app.shown).toContainText("附件的修改还没有保存");
    await app.idle();
    await app.shown.getByText("附件", { exact: true }).tap();
    await app.shown.getByRole("button", { name: /^删除/ }).tap();
    await app.dialog.getByRole("button", { name: "确定" }).tap();
    await app.button("确定").tap();
    await expect(app.shown).toContainText("附件(0)");
    await expect(app.shown.locator(".terminal-unsaved")).toHaveCount(0);
    expect(shop["terminalAttachGroupDtos"][0].list ?? []).toEqual([]);
  }
});

// How a terminal was opened, and the page that back leads to from there.
const WAYS_BACK: [query: object, address: string, target: string][] = [
  [{ selfPid: "201", fromPageUrl: "pages/posterminal" }, "", "clientele"],
  [{ fromPageUrl: "pages/posadjustlist" }, "", "clientele"],
  [{ fromPageTag: "customerMap" }, "", "clientele"],
  [{ isvisit: true, fromPageUrl: "pages/scheduleVisitMessage" }, "", "clientele"],
  [{}, "?orderTaskType=SEND&orderDealType=off&orderSystemType=plat", "clientele"],
  [{ fromPageUrl: "pages/aroundcustomer" }, "", "POSTerminal"],
];

test("back leads to the page before or, from elsewhere, to a fresh list", async ({ app }) => {
  const { id } = outlet(app);
  await app.login("sales");
  for (const [query, address, target] of WAYS_BACK) {
    await app.openPage("pages/clientele");
    await app.openPage(`pages/posterminaldetail${address}`, { posId: id, ...query });
    await button(app, "返回").tap();
    await expect.poll(() => opened(app), JSON.stringify(query)).toBe(target);
  }
  expect(await app.page.evaluate(() => atob(localStorage.getItem("examineOrderStatus")!))).toBe(
    "SEND,off,plat",
  );
});
