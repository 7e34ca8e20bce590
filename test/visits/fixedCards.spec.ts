/** The older visit pages with their fixed cards: the activity visit, and the compact build's visit. */
import { townDay, townTime } from "#standin/data/team";
import { ok, refuse } from "#standin/reply";
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { openVisit, PLANNED, STARTED, standAt, step, visitOf } from "./steps";

const ACTIVITY = "pages/activityVisitMessage";
const confirm = ({ page }: App, name: string) =>
  page.getByRole("alertdialog").getByRole("button", { name }).tap();

async function fromMenu(app: App, entry: string): Promise<void> {
  await app.button("更多").tap();
  await app.page.locator(".menu-rows").getByText(entry).tap();
}

async function openActivityVisit(app: App): Promise<void> {
  await app.login("sales", "phone");
  await app.openPage(ACTIVITY, {
    scheduleId: PLANNED,
    customerId: "c1",
    sumInspectBaseId: "order111",
    plannedTime: Date.now(),
  });
}

async function openCompact(app: App, scheduleId: string): Promise<void> {
  await app.page.evaluate("__app.rest.isMin = true");
  await app.openPage("pages/scheduleVisitMessage", { scheduleId });
}

test("an activity visit signs in within 1000 m, and voids without reasons", async ({ app }) => {
  const { server } = app;
  await openActivityVisit(app);
  await standAt(app, PLANNED, 1.001);
  await app.button("签到").tap();
  await expect(app.toast).toHaveText("当前位置不在1000m有效范围内");
  await standAt(app, PLANNED, 1);
  await app.button("签到").tap();
  await expect(app.shown).toContainText("签到成功");
  await expect(app.shown.locator(".visit-head")).toContainText("进行中");
  expect(server.requestsTo("POST HTTP_VISIT_SIGN")[0]!.query).toMatchObject({
    id: PLANNED,
    address: "济南市历下区泺源大街1号",
  });

  await fromMenu(app, "作废");
  await confirm(app, "作废");
  await app.expectPage("pages/scheduleVisitMessageDetail");
  await expect(app.shown).toContainText("已作废");
});

test("the activity's bill finds its form by the visited terminal", async ({ app }) => {
  await openActivityVisit(app);
  const { chanalType, seniorTerminalType } = visitOf(app.server, PLANNED);
  await app.shown.locator(".day-rows .row").tap();
  await app.expectPage("pages/activityVisitInspectionAdd");
  await app.shown.locator(".form-edit").waitFor();
  expect(app.server.requestsTo("POST HTTP_BASE_TEMPLE_PROVIDE").at(-1)!.body).toMatchObject({
    ...{ channelType: chanalType, terminalType: seniorTerminalType },
  });
});

test("a voided visit can only be read, and a finished one shows its state", async ({ app, server }) => {
  const visit = Object.assign(visitOf(server, STARTED), { visitDate: Date.now() });
  await app.login("sales", "phone");
  const head = app.shown.locator(".visit-head");
  const openActivity = () => app.openPage(ACTIVITY, { scheduleId: STARTED, plannedTime: Date.now() });
  const openings = [openActivity, () => openCompact(app, STARTED)];
  for (const open of openings) {
    Object.assign(visit, { status: 3, isSigned: 1 });
    await open();
    await expect(head).toContainText("已完成");
    await expect(app.button("宣传物料 填写")).toBeVisible();

    Object.assign(visit, { status: 2, isSigned: 0 });
    await open();
    await expect(head).toContainText("已作废");
    await expect(app.button("拜访小结 查看")).toBeVisible();
    for (const name of ["宣传物料 填写", "拜访小结 编辑", "销量上报 新增", "签到"])
      await expect(app.button(name)).toHaveCount(0);
  }
});

test("a store without a position gets the phone's first, and can be signed in at afterwards", async ({
  app,
}) => {
  const { page, server } = app;
  const outlet = server.db.outlets.find(({ id }) => id === visitOf(server, PLANNED)["terminalId"])!;
  Object.assign(outlet, { latitude: null, longitude: null });
  await openActivityVisit(app);
  await app.button("签到").tap();
  await expect(page.locator(".dialog-title")).toHaveText(/^\W*\w*是否用当前签到位置更新客户位置？$/);
  await confirm(app, "确定");
  await expect(app.toast).toHaveText("使用当前地址信息更新客户地址成功");
  expect(server.requestsTo("POST HTTP_CUSTOMERS_DETAIL_ALTERADDR")[0]!.body).toMatchObject({
    id: "c1",
    detailAddr: "",
    latitude: expect.any(String),
  });
  expect(server.requestsTo("POST HTTP_VISIT_SIGN")).toEqual([]);
  await app.button("签到").tap();
  await expect(app.shown).toContainText("签到成功");
});

test("the photo cards are saved, then edited in place of a second one", async ({ app }) => {
  const { page, server } = app;
  await openActivityVisit(app);
  await app.button("宣传物料 填写").tap();
  expect(app.lastRequest("POST HTTP_VISIT_DETAIL").body).toEqual({ scheduleId: PLANNED, customerId: "c1" });
  await app.button("保存").tap();
  await app.button("宣传物料 编辑").tap();
  await app.shown.getByRole("switch").first().tap();
  await app.button("保存").tap();
  await app.expectPage(ACTIVITY);
  await expect(app.shown).toContainText("活动执行单");
  const [first, second] = server.requestsTo("POST HTTP_VISIT_PUBLICITYMATERIAL").map(({ body }) => body);
  expect(first).toMatchObject({
    id: "",
    recordId: PLANNED,
    stickerIsFinished: 0,
    adPicUrls: "",
    ...{ orgId: "org0212", orgName: "Moravin事业部", orgCode: null },
    ...{ marketId: "area0212010101", personId: "person021201011", userId: "user021201011" },
  });
  expect(first).not.toHaveProperty("stickerPicUrls");
  expect(second).toMatchObject({ id: server.db.fixedCards.at(-1)!["id"], bannersIsFinished: 1 });

  await app.button("铺货检查 填写").tap();
  const refused = async (text: string) => {
    await app.button("保存").tap();
    await expect(app.toast).toHaveText(text);
  };
  await refused("仓库能力不能为空!");
  await app.shown.getByRole("textbox", { name: "仓库能力" }).fill("200");
  await app.shown.getByRole("textbox", { name: "现存量" }).fill("0");
  await refused("检查项目不能为空!");
  await app.shown.locator(".form-label", { hasText: "检查项目" }).tap();
  await app.expectPage("corpPages/newAgentGoodOptions");
  await app.rows.first().tap();
  await refused("图片不能为空!");
  await app.button("拍照").tap();
  await page.locator(".layer").getByText("拍照").tap();
  await expect(app.shown.locator("img[data-src]")).toBeVisible();
  await app.button("保存").tap();

  await app.button("铺货检查 查看").tap();
  await app.button("编辑").tap();
  await app.shown.getByRole("textbox", { name: "现存量" }).fill("35");
  await app.button("保存").tap();
  await app.expectPage("pages/scheduleVisitShopDetail");
  await expect(app.shown.locator(".fact", { hasText: "现存量" })).toContainText("35");
  expect(server.db.fixedCards.at(-1)).toMatchObject({ parentId: "35", checkTypeCode: expect.any(String) });
});

test("a card whose save got no answer is stored once", async ({ app, server }) => {
  await openActivityVisit(app);
  const SAVE = "HTTP_VISIT_PUBLICITYMATERIAL";
  const count = server.db.fixedCards.length;
  const save = async () => {
    await app.button("保存").tap();
    await app.idle();
  };
  const description = () => app.shown.getByRole("textbox", { name: "描述" }).first();
  await app.button("宣传物料 填写").tap();
  await description().fill("横幅已挂");
  for (const text of ["横幅两条", "横幅三条"]) {
    server.answer(SAVE, "lost");
    await save();
    await description().fill(text);
  }
  await save();
  await app.expectPage(ACTIVITY);
  expect(server.db.fixedCards.slice(count)).toMatchObject([{ bannersDescription: "横幅三条" }]);
});

test("a sales report takes numbers only, and its list leads back to the visit it came from", async ({
  app,
}) => {
  const { page, server } = app;
  await openActivityVisit(app);
  server.answer("HTTP_BASE_CUSTOMERBRAND", { status: 500 });
  await app.button("销量上报 新增").tap();
  await expect(app.button("重新加载")).toBeVisible();
  await expect(app.button("保存")).toHaveCount(0);
  await app.button("重新加载").tap();
  const boxes = app.shown.getByRole("textbox");
  for (const [index, text] of ["12.5kg", "0", "3.125", "4"].entries()) await boxes.nth(index).fill(text);
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("请完整填写数据");
  await boxes.first().fill("12.5");
  await app.shown.getByText("月份").tap();
  await expect(page.locator(".picker-item").first()).toHaveText("2018年");
  await page.locator(".layer").getByRole("button").last().tap();
  await app.button("保存").tap();
  await app.expectPage("pages/scheduleSaleList");
  expect(server.db.fixedCards.at(-1)).toMatchObject({
    customerId: "c1",
    ...{ year: townDay().slice(0, 4), month: String(Number(townDay().slice(5, 7))) },
    replenishtion: [{ NReplenishtion: 12.5, FReplenishtion: 0 }, { NReplenishtion: 3.125 }],
  });

  await app.rows.tap();
  await fromMenu(app, "编辑");
  await boxes.first().fill("99");
  await app.button("取消").tap();
  await confirm(app, "确定");
  await fromMenu(app, "编辑");
  await expect(boxes.first()).toHaveValue("12.5");
  await boxes.first().fill("13");
  await app.button("保存").tap();
  await expect(app.rows).toContainText("本月补货 13");
  await app.rows.tap();
  await fromMenu(app, "删除");
  await confirm(app, "删除");
  await expect(app.shown).toContainText("暂无数据");
  await app.button("返回").tap();
  await app.expectPage(ACTIVITY);
});

test("the read view keeps its day while the sales reports are looked at", async ({ app, server }) => {
  const plannedTime = visitOf(server, STARTED)["visitDate"] - 3 * 86_400_000;
  await app.login("sales");
  await app.openPage("pages/scheduleVisitMessageDetail", { scheduleId: STARTED, plannedTime });
  const day = (await app.shown.locator(".visit-day").getAttribute("aria-label"))!;
  await app.shown.getByText("销量上报记录").tap();
  await app.expectPage("pages/scheduleSaleList");
  await app.button("返回").tap();
  await expect(app.shown.locator(".visit-day")).toHaveAttribute("aria-label", day);
});

test("a report made on the live page returns there, and is sent again only if the user wants it", async ({
  app,
  server,
}) => {
  await app.login("sales", "phone");
  const count = server.db.fixedCards.length;
  // A brand with two salespeople.
  const brand = { brandId: "brand1", brandName: "泉城老窖" };
  const brands = ["user1", "user2"].map((staffUserId) => ({ ...brand, staffUserId }));
  server.answer("HTTP_BASE_CUSTOMERBRAND", { reply: ok(brands) });
  await openVisit(app, STARTED);
  await app.shown.getByText("销量上报", { exact: true }).tap();
  for (let index = 0; index < 4; index++) await app.shown.getByRole("textbox").nth(index).fill("1");
  server.answer("HTTP_VISIT_ADDSALEREPORT", "lost");
  await app.button("保存").tap();
  await expect(app.toast).toContainText("断网");
  await app.shown.getByRole("textbox").first().fill("2");
  await app.button("保存").tap();
  await confirm(app, "仍要保存");
  await app.expectPage("pages/scheduleVisitMessage");
  // Without its day, the visit couldn't be signed in any more.
  expect((await app.opened()).query).toHaveProperty("plannedTime");
  const { customerId } = visitOf(server, STARTED);
  const report = (first: number) => ({
    ...{ recordId: STARTED, customerId },
    replenishtion: [
      { staffUserId: "user1", NReplenishtion: first },
      { staffUserId: "user2", NReplenishtion: 1 },
    ],
  });
  expect(server.db.fixedCards.slice(count)).toMatchObject([report(1), report(2)]);
});

test("a report made after a step belongs to the same customer as one before it", async ({ app }) => {
  visitOf(app.server, STARTED)["personId"] = "colleague";
  await app.login("sales", "phone");
  await openVisit(app, STARTED, { customerId: "c1" });
  await step(app.page, "拜访总结").tap();
  await app.shown.locator("textarea").first().fill("已换货");
  await app.button("保存").tap();
  await app.expectPage("pages/scheduleVisitMessage");
  await app.shown.getByText("销量上报", { exact: true }).tap();
  await app.expectPage("pages/scheduleVisitAddSale");
  expect(await app.page.evaluate("__app.currentPage().query")).toMatchObject({
    customerId: "c1",
    isMySchedule: false,
  });
});

test("a stored card is saved in full, also where the user changes nothing", async ({ app, server }) => {
  const stored = {
    posterIsFinished: null,
    adIsFinished: "1",
    adDescription: null,
    adPicUrls: "/standin/picture/1/a,/standin/picture/2/b",
  };
  server.db.fixedCards.push({ id: "old", recordId: PLANNED, card: "PUBLICITY_MATERIALS", ...stored });
  await openActivityVisit(app);
  await app.button("宣传物料 编辑").tap();
  await app.button("保存").tap();
  await app.expectPage(ACTIVITY);
  const { body } = app.lastRequest("POST HTTP_VISIT_PUBLICITYMATERIAL");
  expect(body).toMatchObject({
    ...{ posterIsFinished: 0, posterPicUrls: "", posterPicUrls_array: [] },
    ...{ adIsFinished: 1, adDescription: "", adPicUrls_array: stored.adPicUrls.split(",") },
    ...{ stickerIsFinished: 0, stickerDescription: "" },
  });
  expect(body).not.toHaveProperty("stickerPicUrls");
});

test("a missing position is stored for the outlet itself, not for its dealer", async ({ app, server }) => {
  const { terminalId, customerId } = visitOf(server, PLANNED);
  const place = ({ latitude, longitude }: Record<string, unknown> = {}) => [latitude, longitude];
  const outlet = () => server.db.outlets.find(({ id }) => id === terminalId)!;
  const dealer = server.db.customers.find(({ id }) => id === customerId);
  const before = place(dealer);
  await app.login("sales", "phone");
  await standAt(app, PLANNED);
  const here = place(outlet());
  const openings = [
    () => app.openPage(ACTIVITY, { scheduleId: PLANNED, plannedTime: Date.now() }),
    () => openCompact(app, PLANNED),
  ];
  for (const open of openings) {
    Object.assign(outlet(), { latitude: null, longitude: null });
    await open();
    await app.button("签到").tap();
    await confirm(app, "确定");
    await expect(app.toast).toHaveText("使用当前地址信息更新客户地址成功");
    expect(place(outlet()).map(Number)).toEqual(here);
    expect(place(dealer)).toEqual(before);
  }
});

test("a visit planned for a customer is signed in at the customer's own position", async ({
  app,
  server,
}) => {
  const customer = server.db.customers[0]!;
  const visit = visitOf(server, PLANNED);
  Object.assign(visit, { terminalId: null, terminalName: null, customerId: customer["id"] });
  await app.login("sales", "phone");
  await openCompact(app, PLANNED);
  const { latitude, longitude } = customer;
  await onPhone(app.page, "setPosition", { latitude: latitude + 1, longitude, addresses: "济南市" });
  await app.button("签到").tap();
  await expect(app.toast).toHaveText("当前位置不在1000m有效范围内");
  await onPhone(app.page, "setPosition", { latitude, longitude, addresses: "济南市" });
  await app.idle();
  await app.button("签到").tap();
  await expect(app.shown).toContainText("签到成功");

  Object.assign(visit, { isSigned: 0, status: 0 });
  await app.page.evaluate("__app.rest.isMin = false");
  await openVisit(app, PLANNED);
  await app.button("签到").tap();
  await expect(app.shown).toContainText("签到成功");
});

test("the compact schedule opens a past visit with the cards that were filled in", async ({
  app,
  server,
}) => {
  const yesterday = townTime(-1, 8);
  const visit = Object.assign(visitOf(server, PLANNED), { visitDate: yesterday, status: 3, isSigned: 1 });
  server.db.fixedCards.push({ id: "past", recordId: PLANNED, card: "SUMMARY", summary: "店主同意加端架" });
  await app.login("sales", "phone");
  await app.page.evaluate("__app.rest.isMin = true");
  await app.openPage("pages/scheduleVisitIndex", { selectedDayId: yesterday });
  await app.rows.filter({ hasText: visit["terminalName"] }).tap();
  await expect(app.shown).toContainText("店主同意加端架");
});

test("a compact visit whose sign-in got no answer isn't deleted", async ({ app, server }) => {
  await app.login("sales", "phone");
  await openCompact(app, PLANNED);
  await standAt(app, PLANNED);
  server.answer("POST HTTP_VISIT_SIGN", "lost");
  await app.button("签到").tap();
  await expect(app.toast).toContainText("断网");
  await app.idle();
  await fromMenu(app, "删除");
  await expect(app.toast).toHaveText("已签到的拜访记录不可删除");
  await expect(app.shown).toContainText("签到成功");
});

test("a card that couldn't be read again is read before it is edited", async ({ app, server }) => {
  const card = { id: "old", recordId: PLANNED, card: "PUBLICITY_MATERIALS" };
  server.db.fixedCards.push(card);
  await openActivityVisit(app);
  const description = app.shown.getByRole("textbox", { name: "描述" }).first();
  await app.button("宣传物料 查看").tap();
  await app.button("编辑").tap();
  await description.fill("横幅已挂");
  await app.button("保存").tap();
  await app.expectPage("pages/scheduleVisitPropagandaDetail");
  server.answer("HTTP_VISIT_DETAIL", { status: 500 }, 2);
  await app.button("返回").tap();
  await app.expectPage(ACTIVITY);
  await app.idle();
  await app.button("宣传物料 编辑").tap();
  await app.idle();
  await app.expectPage(ACTIVITY);
  await app.button("宣传物料 编辑").tap();
  await expect(description).toHaveValue("横幅已挂");
});

test("the compact visit keeps a prospect's summary, and is deleted only while it is untouched", async ({
  app,
}) => {
  const { server } = app;
  server.db.customers.find(({ id }) => id === visitOf(server, PLANNED)["customerId"])!["ispotential"] = "1";
  await app.login("sales", "phone");
  await openCompact(app, PLANNED);
  await app.shown.locator(".visit-head h2").tap();
  await app.expectPage("pages/clienteleMessage");
  await app.button("返回").tap();
  await app.expectPage("pages/scheduleVisitMessage");
  await app.button("拜访小结 填写").tap();
  await app.button("保存").tap();
  await expect(app.toast).toHaveText(/合作意向不能为空\s*内容不能为空/);
  await app.shown.getByRole("textbox", { name: "合作意向" }).fill("有意代理");
  await app.shown.getByRole("textbox", { name: "内容" }).fill("下周再谈");
  await app.button("保存").tap();
  await app.button("拜访小结 查看").tap();
  expect(app.sent("POST HTTP_VISIT_SUMMARY")).toEqual([
    {
      ...{ scheduleId: PLANNED, customerId: visitOf(server, PLANNED)["customerId"], isMySchedule: true },
      ...{ ispotential: "1", intention: "有意代理", visitSummary: "下周再谈", contents: "" },
    },
  ]);
  await app.expectPage("pages/scheduleVisitSummaryDetail");
  await expect(app.shown).toContainText("下周再谈");
  await app.button("返回").tap();
  await fromMenu(app, "删除");
  await expect(app.toast).toHaveText("已存在拜访卡数据的拜访记录不可删除");

  await standAt(app, PLANNED);
  await app.button("签到").tap();
  await expect(app.shown).toContainText("签到成功");
  expect(visitOf(server, PLANNED)["signAddress"]).toContain("泺源大街");
  await fromMenu(app, "删除");
  await expect(app.toast).toHaveText("已签到的拜访记录不可删除");

  await openCompact(app, "visit141");
  await fromMenu(app, "删除");
  await confirm(app, "删除");
  await app.expectPage("pages/scheduleVisitIndex");
  expect(visitOf(server, "visit141")).toBeUndefined();

  await openCompact(app, "visit233");
  await expect(app.shown).toContainText("尚未填写");
  await expect(app.shown.getByRole("button", { name: /更多|签到|填写|新增/ })).toHaveCount(0);
});

test("a card edited through its read view is current on the activity visit", async ({ app }) => {
  await openActivityVisit(app);
  await app.button("拜访小结 填写").tap();
  const text = app.shown.getByRole("textbox", { name: "拜访小结" });
  await text.fill("初稿");
  await app.button("保存").tap();
  await app.button("拜访小结 查看").tap();
  await app.button("编辑").tap();
  await text.fill("定稿");
  await app.button("保存").tap();
  await app.expectPage("pages/scheduleVisitSummaryDetail");
  await app.button("返回").tap();
  await app.expectPage(ACTIVITY);
  await expect(app.shown).toContainText("定稿");
});

test("an activity visit's remark survives a saved card and is stored with the visit", async ({ app }) => {
  await openActivityVisit(app);
  await app.shown.getByRole("textbox", { name: "备注" }).fill("堆头已摆好");
  await app.button("宣传物料 填写").tap();
  await app.button("保存").tap();
  await app.button("保存更改").tap();
  await app.expectPage("pages/scheduleVisitMessageDetail");
  expect(visitOf(app.server, PLANNED)).toMatchObject({
    remark: "堆头已摆好",
    subjectName: expect.any(String),
  });
});

test("without a stored visit the activity page shows the terminal, and no card can be saved", async ({
  app,
}) => {
  const { id, name } = app.server.db.outlets[0]!;
  await app.login("sales", "phone");
  const terminal = { terminalId: id, terminalName: name, plannedTime: Date.now() };
  await app.openPage(ACTIVITY, { url: "pages/referVisitCustomer", ...terminal });
  await expect(app.shown).toContainText(name);
  await app.shown.getByText("拜访主题", { exact: true }).tap();
  await app.rows.filter({ hasText: "日常拜访" }).tap();
  await expect(app.shown.getByRole("button", { name: /签到|更多|保存/ })).toHaveCount(0);
  await app.shown.locator(".visit-steps .row").first().tap();
  await expect(app.shown).toContainText("请先安排拜访，再填写");
  expect(await app.page.evaluate("__app.currentPage().query")).toMatchObject({
    terminalStoreId: id,
    isreferUrl: 1,
    subjectId: expect.any(String),
  });
  await expect(app.button("保存")).toHaveCount(0);
});

test("the activity visit saves a stored card's photos as they are added and deleted", async ({ app }) => {
  const { page, server } = app;
  const SAVE = "POST HTTP_VISIT_PUBLICITYMATERIAL";
  const photos = app.shown.locator(".posterPicUrls img[data-src]");
  const remove = async () => {
    await app.shown.locator(".posterPicUrls").getByRole("button", { name: "删除" }).tap();
    await confirm(app, "删除");
  };
  await openActivityVisit(app);
  await app.button("宣传物料 填写").tap();
  await app.button("保存").tap();
  await app.expectPage(ACTIVITY);
  const cards = server.db.fixedCards.length;
  await app.shown.locator('[data-field="posterPicUrls"]').tap();
  const upload = server.hold("reze-kb/file/callback/file-upload-base64");
  await page.locator(".layer").getByText("拍照").tap();
  await upload.arrived;
  // Left now, the page couldn't save the photo any more.
  await app.button("返回").tap();
  await confirm(app, "取消");
  await app.shown.getByRole("textbox", { name: "备注" }).fill("海报已贴");
  await app.button("保存更改").tap();
  await expect(app.toast).toHaveText("你还有照片未上传成功!");
  await upload.release();
  await expect(photos).toHaveCount(1);
  const path = await photos.getAttribute("data-src");
  expect(server.db.fixedCards).toHaveLength(cards);
  expect(server.db.fixedCards.at(-1)).toMatchObject({ posterPicUrls: path, adPicUrls: "" });

  server.answer(SAVE, { reply: refuse("拜访已关闭") });
  await remove();
  await expect(app.toast).toHaveText("拜访已关闭");
  await expect(photos).toHaveCount(1);
  await remove();
  await expect(photos).toHaveCount(0);
  expect(server.db.fixedCards.at(-1)).toMatchObject({ posterPicUrls: "" });
});

test("a photo change never undoes an edit, and a photo whose save fails can be sent again", async ({
  app,
}) => {
  const { page, server } = app;
  const SAVE = "POST HTTP_VISIT_DISTRIBUTION";
  const card = { id: "d1", recordId: PLANNED, card: "DISTRIBUTION", storageCapacity: "80", picUrls: null };
  const stored = () => server.db.fixedCards.at(-1)!;
  const photos = app.shown.locator(".picUrls img[data-src]");
  const takePhoto = async () => {
    await app.shown.locator('[data-field="picUrls"]').tap();
    await page.locator(".layer").getByText("拍照").tap();
  };
  server.db.fixedCards.push(card);
  await openActivityVisit(app);
  await app.button("铺货检查 查看").tap();
  // The card has changed, and the visit page fails to read it on the user's return.
  stored()["storageCapacity"] = "120";
  await app.expectPage("pages/scheduleVisitShopDetail");
  server.answer("POST HTTP_VISIT_DETAIL", { reply: refuse("系统繁忙") });
  await app.button("返回").tap();
  await expect(app.toast).toHaveText("系统繁忙");

  server.answer(SAVE, { reply: refuse("请稍后再试") });
  await takePhoto();
  await expect(app.toast).toHaveText("请稍后再试");
  server.answer(SAVE, "lost");
  server.varies = true;
  await app.button("重新上传").tap();
  // The save has arrived.
  await expect(app.button("重新上传")).toHaveCount(0);
  await expect(photos).toHaveCount(1);
  const [path] = (await photos.getAttribute("data-src"))!.split("?");
  expect(stored()).toMatchObject({ storageCapacity: "120", picUrls: path });

  await app.button("删除图片").tap();
  await expect(app.toast).toHaveText("图片不能为空!");
});

test("a card saved from a page with an unsaved remark leads back to that page", async ({ app }) => {
  await openActivityVisit(app);
  const remark = app.shown.getByRole("textbox", { name: "备注" });
  await remark.fill("老板周五在店");
  await step(app.page, "拜访总结").tap();
  await app.expectPage("pages/scheduleVisitAddSummary");
  await app.shown.locator(".form-edit textarea").first().fill("已补货");
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("保存成功");
  await app.expectPage(ACTIVITY);
  await expect(step(app.page, "拜访总结")).toContainText("已完成");
  await expect(remark).toHaveValue("老板周五在店");
  await app.button("保存更改").tap();
  await app.expectPage("pages/scheduleVisitMessageDetail");
  expect(visitOf(app.server, PLANNED)).toMatchObject({ remark: "老板周五在店" });
});

test("a visit opened over another one leaves that one's unsaved remark alone", async ({ app }) => {
  await openActivityVisit(app);
  const remark = app.shown.getByRole("textbox", { name: "备注" });
  await remark.fill("老板周五在店");
  await app.openPage(ACTIVITY, { scheduleId: STARTED, customerId: "c1", sumInspectBaseId: "order111" });
  await expect(remark).toHaveValue("");
  await app.button("返回").tap();
  await app.button("保存更改").tap();
  await app.expectPage("pages/scheduleVisitMessageDetail");
  expect(visitOf(app.server, PLANNED)).toMatchObject({ remark: "老板周五在店" });
});

test("a remark saved through 编辑 replaces the one left unsaved on the visit", async ({ app }) => {
  await openActivityVisit(app);
  const remark = app.shown.getByRole("textbox", { name: "备注" });
  await remark.fill("先放着");
  await app.button("更多").tap();
  await app.page.locator(".menu-rows").getByText("编辑").tap();
  await app.expectPage("pages/scheduleVisitAddDetail");
  await remark.fill("周五再来");
  await app.button("保存").tap();
  await app.expectPage(ACTIVITY);
  await expect(remark).toHaveValue("周五再来");
  await expect(app.button("保存更改")).toHaveCount(0);
  expect(visitOf(app.server, PLANNED)).toMatchObject({ remark: "周五再来" });
});
