/** The terminal form, and the actions of a terminal's page. */
import { refuse } from "#standin/reply";
import { type App, expect, test } from "../support/app";
import { expectRefusal, fromMenu, tap, tapAbove } from "../support/steps";
import { approve, choose, comment } from "./steps";

const FORM = "pages/posterminaladd";
const DETAIL = "pages/posterminaldetail";
const field = (app: App, name: string) => app.shown.getByRole("textbox", { name });

async function enter(app: App, name: string, text: string): Promise<void> {
  await field(app, name).fill(text);
  await field(app, name).blur();
  await app.idle();
}

async function chooseDistrict(app: App, ...names: string[]): Promise<void> {
  await tap(app, "省市区");
  for (const name of names) await app.shown.getByRole("option", { name }).tap();
  await app.expectPage(FORM);
}

async function takePhoto(app: App): Promise<void> {
  await tap(app, "拍照");
  await expect(app.shown.locator('img[data-src^="/group1"]')).toBeVisible();
}

async function addSupplier(app: App, category: string | number = 0): Promise<void> {
  await choose(app, "经销商", 0);
  await choose(app, "进店品项", category, { confirms: true });
}

test("a new shop is filed from the map, visited, edited and disabled", async ({ app, server }) => {
  test.slow();
  await app.login("sales", "phone");
  await app.openPage("pages/referVisitCustomer", { plannedTime: Date.now() });
  await tap(app, "新增终端");
  await expectRefusal(app, "门头照片不能为空!");
  await takePhoto(app);
  await chooseDistrict(app, "山东省", "济南市", "章丘区");

  // The nearest place is on file already.
  await tap(app, "地图选点");
  await app.rows.filter({ hasText: "已建档" }).first().tap();
  await expect(app.page.locator("#choseTerminalType")).toBeVisible();
  await app.page.locator("#cancelChose").tap();
  await expect(app.shown.getByRole("button", { name: "省市区" })).not.toContainText("章丘区");
  await expect(field(app, "详细地址")).not.toHaveValue("");
  await expectRefusal(app, "终端名称不能为空!");
  await enter(app, "终端名称", "泉城新店");

  await choose(app, "渠道类型", "流通");
  await choose(app, /^终端类型/, "便利店");
  await enter(app, "终端联系人", "王老板");
  await enter(app, "联系电话", "13800000000");
  await expectRefusal(app, "第1行进店品相不能为空!");
  await choose(app, "经销商", 0);
  await expectRefusal(app, "第1行进店品相不能为空!");
  await choose(app, "进店品项", 0, { confirms: true });
  await tap(app, "添加供货商");
  await choose(app, "经销商", 1);
  await choose(app, "进店品项", 0, { confirms: true });
  await expect(app.toast).toContainText("已经存在");
  await choose(app, "进店品项", 1, { confirms: true });

  server.answer("HTTP_POS_SAVE", { reply: refuse("编码规则未配置") });
  await expectRefusal(app, "编码规则未配置");
  await tap(app, "保存");
  await app.expectPage("pages/scheduleVisitAdd");
  await expect(app.shown).toContainText("泉城新店");
  const shop = server.db.outlets[0]!;
  const idOf = (table: "canalTypes" | "terminalTypes", kind: string) =>
    server.db[table].find(({ name }) => name === kind)!["id"];
  const owner = { organizationId: "org0212", personId: "person021201011" };
  const supplier = { ...owner, customerId: expect.stringMatching(/^customer/), seniorCustomerId: null };
  expect(app.sent("HTTP_POS_SAVE").at(-1)).toMatchObject({
    ...{ ...owner, isEnable: 1, name: "泉城新店", contictsPerson: "王老板", contictsPhone: "13800000000" },
    ...{ provinceId: "370000000000", cityId: "370100000000", countyId: expect.stringMatching(/^3701/) },
    latitude: expect.stringMatching(/^36\./),
    longitude: expect.stringMatching(/^11\d\./),
    canalTypeId: idOf("canalTypes", "流通"),
    seniorTerminalTypeId: idOf("terminalTypes", "便利店"),
    ...{ secondaryTerminalTypeId: null, terminalGradeId: "grade01C", cityMarketId: "area0212010101" },
    ...{ parentId: null, remark: "", terminalAttachments: null },
    headPhoto: expect.stringContaining("/group1"),
    terminalSuppliers: [
      { ...supplier, productCategoryId: "category1", persistStatus: "new" },
      { ...supplier, productCategoryId: expect.any(String), persistStatus: "new" },
    ],
  });
  await expect(app.page.locator('[data-page="POSTerminalAdd"]')).toHaveCount(0);
  await app.shown.getByText("陈列检查").tap();
  await app.expectPage("pages/scheduleVisitMessage");

  await app.openPage(DETAIL, { posId: shop["id"] });
  await fromMenu(app, "编辑");
  await expect(field(app, "终端名称")).not.toBeEditable();
  await enter(app, "终端联系人", "李老板");
  await choose(app, "城市单元", "市中市场");
  await tap(app, "保存");
  await app.expectPage(DETAIL);
  await expect(app.shown).toContainText("李老板");
  await expect(app.shown).toContainText("市中市场");
  const [kept, stopped] = shop["terminalSuppliers"];
  const [market] = shop["terminalMarkets"];
  const [person] = shop["terminalPersons"];
  expect(app.sent("HTTP_POS_EDIT").at(-1)).toMatchObject({
    ...{ id: shop["id"], persistStatus: "upd", contictsPerson: "李老板", remark: "" },
    terminalSuppliers: [kept, stopped].map(({ id, customerId, customerCode, customerName }) => ({
      ...{ id, customerId, persistStatus: "upd" },
      originalCustomerId: customerId,
      originalCustomerCode: customerCode,
      originalCustomerName: customerName,
    })),
    terminalMarkets: [
      { originalCityMarketId: market.cityMarketId, originalCityMarketName: market.cityMarketName },
    ],
    terminalPersons: [{ originalPersonId: person.personId, originalPersonCode: person.personCode }],
  });

  await fromMenu(app, "停止供货");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("请先选择一项");
  await app.page.locator(".stop-supply").getByText(stopped.customerName).tap();
  await tapAbove(app, "确定");
  await expect(app.shown).not.toContainText(stopped.customerName);
  await expect(app.shown).toContainText(kept.customerName);
  expect(server.requestsTo("POST HTTP_POS_DELETE_BY_CUSTOMERANDTERMINAL").map(({ query }) => query)).toEqual([
    { customerIds: `${stopped.customerId},`, terminalStoreId: shop["id"] },
  ]);

  await fromMenu(app, "停用");
  // The request has arrived, as the terminal's state tells.
  server.answer("HTTP_APPROVE_TASKSTART", "lost");
  await comment(app, "门店转让", "停用");
  await app.expectPage("pages/posterminal");
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toEqual([
    {
      processDefinitionkey: "terminal_disable_apply",
      comment: "终端停用申请单发起，停用原因：门店转让",
      bussinessNo: shop["baseId"],
      bussinessBillNo: shop["code"],
      busiBillParam: shop["id"],
    },
  ]);
  await approve(app, "branch", "停用终端：泉城新店");
  // From a page that knows no task.
  await app.login("region");
  await app.openPage(DETAIL, { posId: shop["id"] });
  await tap(app, "同意");
  await tapAbove(app, "确定");
  await expect.poll(() => shop["isEnable"]).toBe(2);

  await app.login("sales");
  await app.openPage(DETAIL, { posId: shop["id"] });
  await fromMenu(app, "启用");
  await tapAbove(app, "确定");
  await expect(app.toast).toHaveText("启用成功!");
  expect(shop["isEnable"]).toBe(1);
});

test("a take-over adds the user's supplier to the terminal on file, which may lack its photo", async ({
  app,
  server,
}) => {
  const shop = server.db.outlets.find((one, index) => index > 30 && !one["headPhoto"])!;
  const before = structuredClone(shop["terminalSuppliers"]);
  await app.login("sales", "phone");
  await app.openPage("pages/posterminal", { selfPid: "201" });
  await tap(app, "新增终端");
  await takePhoto(app);
  await tap(app, "删除图片");
  await expect(app.button("删除图片")).toHaveCount(0);

  await chooseDistrict(app, "山东省", "济南市", shop["countyName"]);
  const taken = before[0].productCategoryName;
  const free = server.db.goodsCategories.find(({ id }) => id !== before[0].productCategoryId)!["name"];
  await addSupplier(app, taken);
  await enter(app, "详细地址", shop["address"]);
  await enter(app, "终端名称", shop["name"]);
  await app.page.locator("#rightChose").tap();
  await enter(app, "终端联系人", "王老板");
  await enter(app, "联系电话", "13800000000");
  const refusal = app.page.getByText(`该终端已存在${taken}`);
  await tap(app, "保存");
  await expect(refusal, "it was chosen before the take-over").toBeVisible();
  await tapAbove(app, "确定");
  await expect(app.shown.locator(".terminal-existing"), "whom to ask").toContainText(before[0].personName);
  // A second tap unticks it.
  for (const category of [taken, free]) await choose(app, "进店品项", category, { confirms: true });
  await choose(app, "进店品项", taken, { confirms: true });
  await expect(refusal).toBeVisible();
  await tapAbove(app, "确定");

  const upload = server.hold("POST HTTP_UPLOAD_FILE");
  await tap(app, "拍照");
  await expect(app.button("删除图片")).toBeVisible();
  await expectRefusal(app, "请等待图片上传完成后重试");
  await upload.release();
  await app.idle();
  await tap(app, "保存");
  await app.expectPage(DETAIL);
  expect(app.sent("HTTP_POS_EDIT")).toMatchObject([
    { id: shop["id"], terminalSuppliers: [{ persistStatus: "new" }, ...before] },
  ]);
  await tap(app, "返回");
  await app.expectPage("pages/posterminal");
});

test("another place undoes a take-over, even if the check for duplicates fails", async ({ app, server }) => {
  await app.login("sales", "phone");
  await app.openPage(`${FORM}?isNew=true`);
  await chooseDistrict(app, "山东省", "济南市", "历下区");
  await tap(app, "地图选点");
  const places = app.rows.filter({ hasText: "已建档" });
  await places.first().tap();
  await app.page.locator("#rightChose").tap();
  const taken = await field(app, "终端名称").inputValue();
  await enter(app, "终端联系人", "王老板");
  await enter(app, "联系电话", "13800000000");
  await addSupplier(app, 3);

  server.answer("POST HTTP_POS_ADD_DUPLICATE_CHECKING", { reply: refuse("存在多家同名终端") });
  await tap(app, "地图选点");
  await places.nth(1).tap();
  await expect(app.page.getByText("存在多家同名终端")).toBeVisible();
  await tapAbove(app, "确定");
  await expect(field(app, "终端名称")).not.toHaveValue(taken);
  await expect(field(app, "终端联系人")).toHaveValue("");
  await expect(app.shown.getByRole("button", { name: /^经销商/ })).not.toContainText("请选择");
  await expectRefusal(app, "门头照片不能为空!");
  expect(app.sent("HTTP_POS_EDIT")).toEqual([]);
});

test("a dealer's staff can't save a category that another dealer supplies", async ({ app, server }) => {
  const shop = server.db.outlets.find(({ terminalSuppliers }) => terminalSuppliers.length === 2)!;
  const [own, others] = shop["terminalSuppliers"];
  Object.assign(own, {
    customerId: server.db.customers[0]!["id"],
    productCategoryId: others.productCategoryId,
  });
  await app.login("dealer");
  await app.openPage(DETAIL, { posId: shop["id"] });
  await fromMenu(app, "编辑");
  await tap(app, "保存");
  await expect(app.dialog).toContainText(
    `该终端已存在品项：${others.productCategoryName}，请联系【${others.customerName}】`,
  );
  expect(app.sent("HTTP_POS_EDIT")).toEqual([]);
});

test("another dealer drops the former one's wholesaler, and another channel its terminal type", async ({
  app,
}) => {
  await app.login("sales", "phone");
  await app.openPage(`${FORM}?isNew=true`);
  await app.idle();
  await expect(app.shown.getByRole("button", { name: /^经销商/ })).toContainText("请选择");
  await choose(app, "经销商", 0);
  await choose(app, "二批商", 0);
  await choose(app, "经销商", 1);
  await expect(app.shown.getByRole("button", { name: /二批商/ })).toContainText("请选择");
  await choose(app, "渠道类型", "流通");
  await choose(app, /^终端类型/, "便利店");
  await choose(app, "渠道类型", "餐饮");
  await expect(app.shown.getByRole("button", { name: /^终端类型/ })).toContainText("请选择");
});

test("a dealer chosen in place of another business unit's belongs to the user's own unit", async ({
  app,
  server,
}) => {
  const shop = server.db.outlets[0]!;
  const [supplier] = shop["terminalSuppliers"];
  Object.assign(supplier, { organizationId: "org0215", personId: "colleague" });
  await app.login("sales", "phone");
  await app.openPage("pages/posterminaldetail", { posId: shop["id"] });
  await fromMenu(app, "编辑");
  await choose(app, "经销商", 0);
  await tap(app, "保存");
  await expect(app.toast).toHaveText("修改成功");
  expect(shop["terminalSuppliers"]).toMatchObject([
    { id: supplier.id, organizationId: "org0212", personId: "person021201011" },
  ]);
});

test("after an edit in another city, the next new terminal checks the map against that city's counties", async ({
  app,
  server,
}) => {
  await app.login("sales", "phone");
  await app.openPage(`${FORM}?isNew=true`);
  await chooseDistrict(app, "江苏省", "南京市", "玄武区");
  await app.openPage(FORM, { posDTO: server.db.outlets[0] });
  await app.openPage("pages/posterminal");
  await tap(app, "新增终端");
  await tap(app, "地图选点");
  await app.rows.filter({ hasText: "已建档" }).first().tap();
  await expect(app.page.locator("#choseTerminalType")).toBeVisible();
});

test("a taken credit code only warns, and the registry fills in name and code", async ({ app, server }) => {
  const [shop, other] = server.db.outlets;
  await app.login("sales", "phone");
  shop!["headPhoto"] ??= "/group1/door.jpg";
  await app.openPage(FORM, { posDTO: shop });
  await expect(app.button("删除图片")).toHaveCount(0);
  await enter(app, "社会信用代码", other!["socioCreditCode"]);
  await expect(app.page.getByText("社会信用代码重复，请仔细检查、避免错误！")).toBeVisible();
  await tapAbove(app, "确定");
  await expect(field(app, "社会信用代码")).toHaveValue(other!["socioCreditCode"]);
  await enter(app, "工商名称", "null");
  await tap(app, "查询工商信息");
  await expect(app.toast).toHaveText("请输入正确的客户信息");
  await enter(app, "工商名称", "泉城");
  await tap(app, "查询工商信息");
  await app.shown.getByText("济南泉城商贸有限公司").tap();
  await expect(field(app, "工商名称")).toHaveValue("济南泉城商贸有限公司");
  await expect(field(app, "社会信用代码")).toHaveValue(/^91370100/);
});

async function fillInNewShop(app: App): Promise<void> {
  await app.openPage("pages/posterminal", { selfPid: "216" });
  await tap(app, "新增终端");
  await chooseDistrict(app, "山东省", "济南市", "历下区");
  await tap(app, "地图选点");
  await app.rows.filter({ hasText: "已建档" }).first().tap();
  await app.page.locator("#cancelChose").tap();
  await enter(app, "终端名称", "泉城新店");
  await choose(app, "渠道类型", "团购");
  await enter(app, "终端联系人", "王老板");
  await enter(app, "联系电话", "13800000000");
  await addSupplier(app);
}

test("a new terminal is stored once though its answer gets lost, as the next save looks for it", async ({
  app,
  server,
}) => {
  const count = server.db.outlets.length;
  const CHECK = "POST HTTP_POS_ADD_DUPLICATE_CHECKING";
  await app.login("sales", "phone");
  await app.openPage("pages/moreWorkModule");
  await fillInNewShop(app);
  server.answer("HTTP_POS_SAVE", "lost");
  await tap(app, "保存");
  await expect(app.toast).toContainText("断网");
  await enter(app, "终端联系人", "李老板");
  await enter(app, "终端名称", "泉城二店");
  server.answer(CHECK, { status: 502 });
  await expectRefusal(app, "发现服务器接口异常了～");
  await tap(app, "保存");
  await app.expectPage("pages/posterminal");
  expect(app.sent("HTTP_POS_SAVE")).toHaveLength(1);
  expect(server.db.outlets.slice(0, -count)).toMatchObject([
    {
      ...{ name: "泉城二店", contictsPerson: "李老板", terminalSuppliers: [{}], terminalMarkets: [{}] },
      terminalPersons: [{ personId: "person021201011" }],
    },
  ]);
  await tap(app, "返回");
  await app.expectPage("pages/moreWorkModule");

  // Without the check nobody can tell the form's own terminal from another.
  await fillInNewShop(app);
  server.answer(CHECK, { status: 502 });
  await enter(app, "终端名称", "泉城三店");
  server.answer("HTTP_POS_SAVE", "dropped");
  await tap(app, "保存");
  await expect(app.toast).toContainText("断网");
  await tap(app, "保存");
  await tapAbove(app, "仍要保存");
  await expect(app.toast).toHaveText("保存成功");
});

test("a supplier that is deleted and entered again stays, and a repeated save adds nothing twice", async ({
  app,
  server,
}) => {
  const shop = server.db.outlets.find(({ terminalSuppliers }) => terminalSuppliers.length === 1)!;
  const [{ customerId, customerName, productCategoryId, productCategoryName }] = shop["terminalSuppliers"];
  const supplier = { customerId, productCategoryId };
  const files = () => shop["terminalAttachGroupDtos"][0].list ?? [];
  const count = files().length;
  await app.login("sales", "phone");
  await app.openPage(DETAIL, { posId: shop["id"] });
  await fromMenu(app, "编辑");
  await tap(app, "删除供货商 1");
  await tap(app, "添加供货商");
  await choose(app, "经销商", customerName);
  await choose(app, "进店品项", productCategoryName, { confirms: true });
  await tap(app, "保存");
  await app.expectPage(DETAIL);
  expect(shop["terminalSuppliers"]).toMatchObject([supplier]);

  await fromMenu(app, "编辑");
  await tap(app, "添加供货商");
  await addSupplier(app, 3);
  await tap(app, /^附件/);
  await tap(app, "添加图片");
  await tapAbove(app, "从相册选择");
  await expect(app.shown.getByText("图片", { exact: true })).toBeVisible();
  await tap(app, "确定");
  server.answer("HTTP_POS_EDIT", "lost");
  await tap(app, "保存");
  await expect(app.toast).toContainText("断网");
  await tap(app, "保存");
  await app.expectPage(DETAIL);
  expect(shop["terminalSuppliers"]).toMatchObject([supplier, {}]);
  expect(files()).toHaveLength(count + 1);
});

test("what is typed and tapped during the check for duplicates counts", async ({ app, server }) => {
  await app.login("sales", "phone");
  await fillInNewShop(app);
  const CHECK = "POST HTTP_POS_ADD_DUPLICATE_CHECKING";
  let check = server.hold(CHECK);
  await field(app, "终端名称").fill("泉城三店");
  await field(app, "联系电话").tap();
  await field(app, "联系电话").press("ControlOrMeta+a");
  await check.arrived;
  await field(app, "联系电话").pressSequentially("13811112222");
  await check.release();
  await expect(field(app, "联系电话")).toHaveValue("13811112222");

  check = server.hold(CHECK);
  await field(app, "终端名称").fill("泉城四店");
  await tap(app, "保存");
  await check.arrived;
  expect(app.sent("HTTP_POS_SAVE")).toEqual([]);
  await check.release();
  await expect(app.toast).toHaveText("保存成功");
  expect(server.db.outlets[0]).toMatchObject({ name: "泉城四店", contictsPhone: "13811112222" });
});

test("a late answer about a former name never turns another place into that shop", async ({
  app,
  server,
}) => {
  const former = server.db.outlets.find(
    (one, index) => index > 3 && one["countyName"] === "历下区" && one["headPhoto"],
  )!;
  await app.login("sales", "phone");
  await app.openPage(`${FORM}?isNew=true`);
  await chooseDistrict(app, "山东省", "济南市", "历下区");
  await enter(app, "详细地址", former["address"]);
  const check = server.hold("POST HTTP_POS_ADD_DUPLICATE_CHECKING");
  await field(app, "终端名称").fill(former["name"]);
  await tap(app, "地图选点");
  await app.expectPage("pages/mapplus");
  await check.release();
  await app.idle();
  await app.rows.filter({ hasText: "已建档", hasNotText: former["name"] }).first().tap();
  const question = app.page.locator("#choseTerminalType");
  await expect(question).toHaveCount(1);
  await expect(question).not.toContainText(former["name"]);

  // A push closes the question unanswered.
  const name = await field(app, "终端名称").inputValue();
  await app.openPage("pages/informationMess");
  await expect(question).toHaveCount(0);
  await tap(app, "返回");
  await expect(question).toContainText(name);
  await expect(field(app, "终端名称")).toHaveValue(name);
});
