/** Execution bills and patrol bills: creating, saving, voiding and sharing them. */
import { townDay, townTime } from "#standin/data/team";
import { pictureUrl } from "#standin/pictures";
import { ok } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { fromMenu, row, tapAbove } from "../support/steps";
import { choose, field, line, openTab, share } from "./steps";

const EDIT = "pages/activityVisitInspectionAdd";
const CREATE = "HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD";
const STORE = "HTTP_ACTIVITY_INSPECT_STORAGE";
const VERSION = "reze-act/app/mer/sum-inspect-bases/interf/query-version";
const [NEW, DONE] = ["order111", "order101"];

const order = (app: App, wanted: string) => app.server.db.activityOrders.find(({ id }) => id === wanted)!;

test("a bill is created only for a participant", async ({ app }) => {
  await app.login("sales");
  await app.openPage(EDIT, { sumInspectMarrkDate: new Date().setHours(23, 59) });
  await expect(app.shown).toContainText("暂无数据");
  await expect(app.dialog, "a bill for today").toHaveCount(0);
  await expect(app.button("保存")).toHaveCount(0);

  const plannedTime = Date.parse("2099-03-01T10:00+08:00");
  const activity = { applyBaseId: "scheme2", applySeniorTypeCode: "03", applyObject: "王府婚宴" };
  await app.openPage(`${EDIT}?t=1`, {
    ...activity,
    id: "signUp9",
    plannedTime,
    sumInspectMarrkDate: plannedTime,
  });
  await expect(app.page.getByRole("alertdialog")).toContainText("当前日期与执行日期不符");
  await tapAbove(app, "确定");
  await app.button("分享").tap();
  await expect(app.toast).toHaveText("请在APP中使用该功能!");
  expect(app.server.db.temporaryTokens).toEqual([]);
  expect(app.server.requestsTo(CREATE).map(({ body }) => body)).toEqual([
    { ...activity, applyAttendrId: "signUp9", marrkDate: "2099-03-01" },
  ]);

  await app.button("更多操作").tap();
  await tapAbove(app, "作废");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("删除成功！");
  expect(app.server.db.activityOrders.at(-1)).toMatchObject({ billStatus: "03" });
});

for (const [page, account, create, load, table] of [
  [EDIT, "sales", CREATE, "HTTP_ACTIVITY_VISIT_SUM_POTROL_DETAIL", "activityOrders"],
  [
    "pages/vhactivitypatroladd",
    "patrol",
    "HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_ADD",
    "HTTP_ACTIVITY_XUNCHA_GET_DETAIL",
    "patrolBills",
  ],
] as const)
  test(`${table}: a bill whose creation got no answer is opened, not created again`, async ({
    app,
    server,
  }) => {
    const activity = { applyBaseId: "scheme2", terminalStoreId: "outlet10020" };
    const personId = server.db.accounts.find(({ login }) => login === account)!["person"].id;
    // One that was filled in earlier today, and one for another sign-up at the same outlet.
    const others = { earlier: { billStatus: "04" }, other: { billStatus: "01", applyAttendrId: "signUp8" } };
    for (const [id, bill] of Object.entries(others))
      server.db[table].push({
        ...activity,
        ...bill,
        id,
        sumInspectBaseId: id,
        personId,
        marrkDate: Date.now(),
      });
    const before = server.db[table].length;
    await app.login(account);
    server.answer(create, "lost");
    await app.openPage(page, { id: "signUp9", ...activity, plannedTime: Date.now() });
    await app.button("重新加载").tap();
    await expect(app.button("保存")).toBeVisible();
    expect(server.db[table]).toHaveLength(before + 1);
    expect(app.lastRequest(load).query).toEqual({ id: server.db[table].at(-1)!["id"] });
  });

test("a new bill that can't be read isn't created again", async ({ app, server }) => {
  app.allow(/404/);
  await app.login("sales");
  server.answer(CREATE, { reply: ok("1873649201849058931") });
  server.answer("HTTP_ACTIVITY_VISIT_SUM_POTROL_DETAIL", { status: 404 }, 2);
  await app.openPage(EDIT, { terminalStoreId: "outlet10020" });
  await app.button("重新加载").tap();
  await app.idle();
  expect(app.sent(CREATE)).toHaveLength(1);
});

test("failed saves are reported, and their retries store each row once", async ({ app }) => {
  await app.login("sales");
  await app.openPage(EDIT, { sumInspectBaseId: NEW });
  await openTab(app, "费用");
  await app.button("添加").tap();
  for (const index of [0, 1]) await field(app, "merSumInspectFee_ext11").nth(index).fill("50");

  app.server.answer(VERSION, "dropped");
  await app.button("暂存").tap();
  await expect(app.toast).toHaveText(/断网/);
  app.server.answer(VERSION, "empty");
  await app.button("暂存").tap();
  await expect(app.toast).not.toHaveText(/断网|数据发生改变/);
  expect(app.server.requestsTo(STORE)).toEqual([]);
  app.server.answer(STORE, { reply: { status: 0 } });
  await app.button("暂存").tap();
  await expect(app.toast).toHaveText("遇到了一个错误～");
  // Each table shows an empty first row. It is left out where a row needs goods, a product line or a person.
  expect(app.sent(STORE)[0]).toMatchObject({
    ...{ id: NEW, version: 1, sumInspectDisplays: [{ id: "" }], sumInspectFees: [{ id: "" }, { id: "" }] },
    ...{ sumInspectPrices: [], sumInspectSales: [], sumInspectPersons: [] },
  });
  for (const version of [2, 3]) {
    await app.button("暂存").tap();
    await expect.poll(() => order(app, NEW)["version"]).toBe(version);
  }
  expect(order(app, NEW)["sumInspectFees"]).toMatchObject([{ ext11: "50" }, { ext11: "50" }]);
  // Each reply tells the rows' ids, so only the opening has read the bill.
  expect(app.server.requestsTo("HTTP_ACTIVITY_VISIT_SUM_POTROL_DETAIL")).toHaveLength(1);
  await app.expectPage(EDIT);
});

test("a bill whose save got no answer is saved again with what was typed since", async ({ app, server }) => {
  server.varies = true;
  await app.login("sales");
  const bill = Object.assign(order(app, NEW), { ext30: pictureUrl(1, "自") });
  await app.openPage(EDIT, { sumInspectBaseId: NEW });
  await openTab(app, "价格");
  await choose(app, line(app, "merSumInspectPrice_productCategoryId"));
  for (const [index, price] of ["88", "98", "108"].entries()) {
    if (index < 2) server.answer(STORE, "lost");
    await field(app, "merSumInspectPrice_retailPrice").fill(price);
    await app.button("暂存").tap();
    await expect.poll(() => bill["sumInspectPrices"]?.[0]?.retailPrice).toBe(price);
    await app.idle();
    // Meanwhile a second person adds photos through the bill's link.
    if (index === 1) Object.assign(bill, { ext30: `${bill["ext30"]},${pictureUrl(2, "友")}`, version: 9 });
  }
  expect(bill).toMatchObject({ version: 10, sumInspectPrices: [{}], sumInspectFees: [] });
  expect(bill["ext30"].split(",")).toHaveLength(2);
  await expect(app.shown.locator(".merSumInspect_ext30 img")).toHaveCount(2);
});

test("a bill counts as void if only the answer was lost", async ({ app, server }) => {
  await app.login("sales");
  await app.openPage(EDIT, { sumInspectBaseId: NEW });
  for (const [answer, outcome] of [
    ["dropped", /断网/],
    ["lost", "作废成功！"],
  ] as const) {
    server.answer("HTTP_ACTIVITY_APPLY_SUMINSPECTBASESCANAL", answer);
    await app.button("作废").tap();
    await tapAbove(app, "确定");
    await expect(app.toast).toHaveText(outcome);
    await app.idle();
  }
  await app.expectPage("pages/scheduleVisitIndex");
});

test("a fee is in cash or in goods", async ({ app }) => {
  await app.login("sales");
  order(app, DONE)["applyTypeIsShare"] = "0";
  await app.openPage(EDIT, { sumInspectBaseId: DONE });
  await openTab(app, "费用");
  await expect(app.shown.getByRole("button", { name: /作废|更多操作|分享/ })).toHaveCount(0);
  const [num, cash] = [field(app, "merSumInspectFee_num"), field(app, "merSumInspectFee_ext11")];
  const style = line(app, "merSumInspectFee_ext17");
  for (const goods of [num, field(app, "merSumInspectFee_ext02")])
    await expect(goods.first()).not.toBeEditable();
  await expect(num.last()).toBeEditable();

  await choose(app, style.first(), "用酒");
  await expect(num.first()).toBeEditable();
  await expect(cash.first()).toHaveValue("");
  await expect(cash.first()).not.toBeEditable();
  await choose(app, style.last(), "用现");
  await expect(num.last()).toHaveValue("");
  await expect(field(app, "merSumInspectFee_productInfoId_name").last()).toHaveText("");
  await app.button("暂存").tap();
  await expect
    .poll(() => app.sent(STORE).at(-1)?.["sumInspectFees"])
    .toMatchObject([{}, { productInfoId: "", price: "", num: "" }]);
});

test("the detail saves over its own version only", async ({ app }) => {
  await app.login("sales");
  const bill = order(app, DONE);
  bill["sumInspectFees"][0].notInTemplate = "kept";
  expect(bill["sumInspectSales"]).toMatchObject([{ num: 6, price: 65, amount: 390 }]);
  for (const goods of app.server.db.goods) goods["price"] = 999;
  await app.openPage("pages/activityVisitInspectionDetail", { sumInspectBaseId: DONE });
  await openTab(app, "销售");
  await expect(line(app, "merSumInspectSale_productInfoId")).not.toHaveText(/商品$/);
  await expect(line(app, "merSumInspectSale_price")).toContainText("65");
  for (const version of [2, 3]) {
    if (version === 2) app.server.answer("PUT HTTP_ACTIVITY_VISIT_SUMINSPECTBASES", "lost");
    await app.button("保存").tap();
    await expect.poll(() => bill["version"]).toBe(version);
    await app.idle();
  }
  expect(app.server.requestsTo("PUT HTTP_ACTIVITY_VISIT_SUMINSPECTBASES")[1]?.body).toMatchObject({
    billStatus: "02",
    sumInspectFees: [{ notInTemplate: "kept", persistStatus: "upd" }, { persistStatus: "upd" }],
    sumInspectSales: [{ num: "6", price: "65", amount: "390" }],
  });
  bill["version"] = 9;
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("数据发生改变，请退出后重新进入");
  expect(bill["version"]).toBe(9);
});

test("the link carries a token for the head's photo fields; failures are told", async ({ app }) => {
  await app.login("sales", "phone");
  const bill = Object.assign(order(app, NEW), { terminalStoreAddress: null });
  await app.openPage(EDIT, { sumInspectBaseId: NEW });
  const message = await share(app);
  const { token, grant } = app.server.db.temporaryTokens[0]!;
  expect(grant.imageTemplate).toMatchObject([{ key: "ext30" }, { key: "ext31" }, { key: "ext32" }]);
  expect(message).toMatchObject({
    href: `${app.server.url}/reze-web/pages/external/activityInspect.html?token=${token}&sumInspectBaseId=${NEW}`,
    ...{ title: bill["applyObject"], content: "暂无", service: "weixin", extra: { scene: "WXSceneSession" } },
  });

  const failures = { missing: "无效的分享服务！", unauthorized: "认证授权失败", failing: "分享失败!" };
  for (const [sharing, text] of Object.entries(failures)) {
    await app.page.evaluate(`__phone.sharing = "${sharing}"`);
    await app.button("分享").tap();
    await app.page.getByRole("button", { name: "发送给微信好友" }).tap();
    await expect(app.page.locator(".phone-toast").last()).toHaveText(text);
  }
});

test("a second tap on share asks for no second token", async ({ app, server }) => {
  await app.login("sales", "phone");
  await app.openPage(EDIT, { sumInspectBaseId: NEW });
  const held = server.hold("HTTP_BASE_GETTEMPTOKEN");
  await app.button("分享").tap();
  await app.button("分享").dispatchEvent("click");
  await held.release();
  await expect(app.page.getByRole("button", { name: "发送给微信好友" })).toBeVisible();
  await app.idle();
  expect(app.sent("HTTP_BASE_GETTEMPTOKEN")).toHaveLength(1);
});

test("a patrol bill is created on opening, and a temporary save leaves it", async ({ app }) => {
  await app.login("patrol");
  await app.openPage("pages/vhactivitypatroladd", { terminalStoreId: "outlet10001" });
  await field(app, "merSumPotrol_remark").fill("店主不在");
  await app.button("暂存").tap();
  await expect(app.toast).toHaveText("暂存成功");
  await app.expectPage("pages/home");
  const bill = app.server.db.patrolBills.at(-1)!;
  expect(bill).toMatchObject({ terminalStoreId: "outlet10001", billStatus: "04", remark: "店主不在" });

  await app.openPage("pages/scheduleVisitIndex");
  const patrol = app.rows.filter({ hasText: bill["applyObject"] }).last();
  await expect(patrol.locator(".visit-kind"), "no activity: the officer began it himself").toHaveText("临时");
  await patrol.tap();
  await app.button("作废").tap();
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("作废成功！");
  expect(app.server.requestsTo("HTTP_ACTIVITY_POTROL_CANAL")[0]?.query).toEqual({
    ids: [bill["id"], bill["id"]],
  });
});

test("a patrol bill's save is repeated after lost replies, and stores each row once", async ({ app }) => {
  await app.login("patrol");
  const bill = app.server.db.patrolBills.find(({ id }) => id === "patrol-scheme4-1")!;
  await app.openPage("pages/vhactivitypatroladd", { sumPotrolBaseId: bill["id"] });
  await openTab(app, "价格");
  await choose(app, line(app, "merSumPotrolPrice_productInfoId"));
  for (const price of ["88", "98"]) {
    app.server.answer("HTTP_ACTIVITY_POTROL_STORAGE", "lost");
    await field(app, "merSumPotrolPrice_retailPrice").fill(price);
    await app.button("暂存").tap();
    await expect.poll(() => bill["sumPotrolPrices"]).toMatchObject([{ retailPrice: price }]);
    await app.idle();
  }
  await app.button("保存").tap();
  await app.expectPage("pages/scheduleVisitIndex");
  expect(bill).toMatchObject({
    sumPotrolPrices: [{ retailPrice: "98" }],
    sumPotrolDisplays: [{ id: "patrol-scheme4-1display1" }],
  });
  expect(app.lastRequest("HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_UPDATE").body).toMatchObject({
    ...{ sumPotrolCompGoods: [], sumPotrolDisplays: [{}], sumPotrolSales: [], sumPotrolPrices: [{}] },
    ...{ sumPotrolGoods: [], sumPotrolFees: [] },
  });
});

test("a bill gets another activity on its own day, with what others have recorded, unless it is done", async ({
  app,
}) => {
  const marrkDate = townDay(townTime(2, 12));
  await app.login("sales");
  const editAfter = async (changes: object) => {
    await app.openPage(EDIT, { sumInspectBaseId: NEW });
    await app.shown.locator(".form-edit").waitFor();
    Object.assign(order(app, NEW), changes);
    await fromMenu(app, "编辑");
    await tapAbove(app, "确定");
  };
  await editAfter({ ext01: "/group1/door.jpg", marrkDate });
  await row(app, "中秋终端陈列奖励").tap();
  await app.expectPage("pages/scheduleVisitList");
  expect(order(app, NEW)).toMatchObject({ applyBaseId: "scheme1", ext01: "/group1/door.jpg", marrkDate });
  await editAfter({ billStatus: "02" });
  await expect(app.toast).toHaveText("单据已在别处修改，请核对后再操作");
});
