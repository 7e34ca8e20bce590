/** The application, retailer and prospect forms: their edits, conversions and failures. */
import { refuse } from "#standin/reply";
import { logIn } from "../session/byHand";
import { type App, expect, test } from "../support/app";
import { expectRefusal, loginScreen, tap, tapLast } from "../support/steps";
import { addPhotos, field, fill, inPicker, pickMarketArea, pickOption, pickRegion } from "./steps";

const UPDATE = "PUT HTTP_CUSTOMERS_SAVE";

async function edit(app: App, form: string): Promise<void> {
  await tap(app, "更多操作");
  await tapLast(app, "编辑");
  await app.expectPage(form);
}

async function editFreeApplication(app: App): Promise<void> {
  await app.login("sales");
  await tap(app, "客户申请");
  await app.rows.filter({ hasText: "SQ10101" }).tap();
  await edit(app, "pages/clienteleApplyAdded");
}

test("a cancelled edit leaves no trace, and a failed save keeps the form", async ({ app, server }) => {
  const stored = server.db.applications[0]!;
  const taxtypeId = "1f559bb5-936f-4c71-bd86-e15f0c0958bc";
  Object.assign(stored, {
    dotnum: 0,
    phone: null,
    townId: "old town",
    taxtypeId,
    bank: "",
    marketAreaId: "old",
    marketAreaCode: "old",
  });
  await editFreeApplication(app);
  await fill(app, { 法人: "改过又取消" });
  await tap(app, "取消");
  await tapLast(app, "确定");
  await app.expectPage("pages/clienteleApplyMessage");
  await edit(app, "pages/clienteleApplyAdded");
  await expect(field(app, "法人")).toHaveValue(stored["legalPerson"]);

  await fill(app, { 法人: "", 代理区域: " " });
  await expectRefusal(app, "法人不能为空!");
  await fill(app, { 法人: "赵泉" });
  await expectRefusal(app, "开票银行名称不能为空!");
  await fill(app, { 开票银行名称: "齐鲁银行" });
  await expectRefusal(app, "代理区域不能为空!");
  await fill(app, { 代理区域: "槐荫区" });
  await pickRegion(app);
  await pickMarketArea(app);
  server.answer(UPDATE, { reply: { status: 500, message: "税号重复" } });
  await expectRefusal(app, "税号重复");
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toEqual([]);
  await expectRefusal(app, "提交成功");
  expect(app.sent(UPDATE)[1]).toMatchObject({
    ext01: "槐荫区",
    dotnum: 0,
    phone: null,
    townId: null,
    marketAreaCode: null,
  });
  await expect(app.shown.locator(".customer-head")).toContainText("审批中");
  await tap(app, "返回");
  await expect(app.rows.filter({ hasText: "SQ10101" })).toContainText("审批中");
});

test("the compact build saves the town, too", async ({ app }) => {
  await editFreeApplication(app);
  await app.page.evaluate("__app.rest.isMin = true");
  await inPicker(app, "省市区", "corpPages/selectAddress", async () => {
    for (const name of ["山东省", "济南市", "历下区", "新城街道"])
      await app.shown.getByText(name, { exact: true }).tap();
  });
  await expectRefusal(app, "提交成功");
  expect(app.sent(UPDATE)[0]).toMatchObject({
    ...{ countyId: "370102000000", townId: "370102002000", townName: "新城街道" },
  });
});

test("each scope block keeps its own salesman, and a refused start leads to the list", async ({
  app,
  server,
}) => {
  await editFreeApplication(app);
  await tap(app, "添加经营范围");
  const second = app.shown.locator("section", { hasText: "经营范围 2" });
  await second.getByRole("checkbox").first().tap();
  await second.getByRole("checkbox").last().tap();
  await expectRefusal(app, "业务员不能为空!");
  await inPicker(app, /^业务员.*请选择/, "corpPages/newAgentOptions", () => app.rows.first().tap());
  const before = server.db.applications[0]!["customerAreas"][0].staffUserId;
  server.answer("HTTP_APPROVE_TASKSTART", { reply: { success: "0", msg: "流程未配置" } });
  await expectRefusal(app, "流程未配置");
  await app.expectPage("pages/clienteleApply");
  const [first, added] = app.sent(UPDATE)[0]!["customerAreas"];
  expect(first).not.toHaveProperty("id");
  expect(first.staffUserId).toBe(before);
  expect(added.staffUserId).toBeTruthy();
  expect(added.staffUserId).not.toBe(before);
});

test("a new application waits for its tables, and is saved with what the registry adds", async ({
  app,
  server,
}) => {
  test.slow();
  await app.login("sales", "phone");
  await tap(app, "客户申请");
  server.answer("HTTP_CUSTOMERS_REFER_BRAND", { status: 500 });
  await tap(app, "新增客户申请");
  await tapLast(app, "总经销商");
  await tap(app, "重新加载");
  await tap(app, "工商信息查询");
  await expect(app.toast).toHaveText("请输入正确的客户信息");

  await fill(app, { 客户名称: "泉源", 总机电话: "0531-1234" });
  server.answer("HTTP_CUSTOMERS_CERTIFIEDBYNAME", { status: 500 });
  server.answer("POST HTTP_CUSTOMERS_CERTIFIEDBYID", {
    reply: { corpname: "泉源酒业", proxyer: "赵泉", phone: "" },
  });
  await inPicker(app, "工商信息查询", "pages/clienteNameDetail", async () => {
    await tap(app, "重新加载");
    await app.rows.first().tap();
  });
  await expect(field(app, "法人")).toHaveValue("赵泉");
  await expect(field(app, "总机电话")).toHaveValue("0531-1234");
  expect(server.requestsTo("HTTP_CUSTOMERS_CERTIFIEDBYNAME")[0]!.query).toEqual({
    size: "100",
    name: "泉源",
  });

  await pickMarketArea(app);
  await pickOption(app, "客户税类", "增值税普通发票");
  await pickRegion(app);
  const typed =
    "开票地址 纳税人识别号 联系人 联系人电话 经营详细地址 代理区域 注册资金 业务员人数 配送能力 代理竞品品牌 网点数量 仓储能力";
  for (const label of typed.split(" ")) {
    await expectRefusal(app, `${label}不能为空!`);
    await field(app, label).fill("8");
  }
  await addPhotos(app, "all");
  await expectRefusal(app, "经营品牌不能为空!");
  await app.shown.getByRole("checkbox").first().tap();
  await app.shown.getByRole("checkbox").last().tap();
  server.answer("HTTP_APPROVE_TASKSTART", "901");
  await tap(app, "保存并提交");
  await logIn(app, "sales");
  await expect(loginScreen(app.page)).toHaveCount(0);
  await fill(app, { 总机电话: "0531-5678" });
  await expectRefusal(app, "提交成功");
  await expect(app.rows.first()).toContainText(/泉源酒业\s*审批中/);
  const stored = server.db.applications.at(-1)!;
  expect(stored["phone"]).toBe("0531-5678");
  expect(stored["customerAttachs"]).toHaveLength(9);
  const [application, ...again] = app.sent("POST HTTP_CUSTOMERS_APPLY_SAVE");
  expect(again).toEqual([]);
  const taxType = server.db.pickerOptions.find(({ name }) => name === "增值税普通发票")!;
  expect(application).toMatchObject({
    ...{ name: "泉源酒业", legalPerson: "赵泉", phone: "0531-1234", bankaddress: "8", taxRegNo: "8" },
    ...{ bank: "", bankAccount: "", linkman: "8", mobile: "8", detailAddr: "8", ext01: "8", workmoney: "8" },
    ...{ storeper: "8", vehicle: "8", brand: "8", dotnum: "8", warehouse: "8" },
    ...{
      custBasetype: null,
      taxtypeId: taxType["id"],
      parentCustomerId: null,
      marketAreaId: "area0212010101",
    },
    ...{ provinceId: "370000000000", cityId: "370100000000", countyId: "370102000000" },
    ...{ latitude: null, longitude: null, isEnable: 1, isFrozen: 0, customerLevelId: "99" },
    ...{ organizationId: "org0212", channelTypeId: "01", countryId: "CN", countryName: "中国" },
    ext02: "021201011",
    customerAreas: [{ brandId: "brand1", staffUserId: "person021201011" }],
  });
  expect(application).not.toHaveProperty("state");
  expect(app.sent("HTTP_APPROVE_TASKSTART").at(-1)).toEqual({
    processDefinitionkey: "customer_form_6",
    comment: "客户申请单发起",
    bussinessNo: stored["id"],
    bussinessBillNo: stored["code"],
  });
});

test("a quick add opens the new retailer, whose edit never leads back into the first form", async ({
  app,
  server,
}) => {
  test.slow();
  await app.login("sales", "phone");
  await app.openPage("pages/clienteleAdded", { isNew: "true", isFastAdd: "true", channelId: "02" });
  await fill(app, {
    客户名称: "顺和烟酒",
    联系电话: "139",
    经营详细地址: "文化路 8 号\n",
    代理区域: "历下",
    年龄: "1000",
  });
  await expectRefusal(app, "上级总经销不能为空!");
  await pickOption(app, "上级总经销");
  await pickMarketArea(app);
  await pickRegion(app);
  await expectRefusal(app, "联系人不能为空!");
  await fill(app, { 联系人: "刘顺" });
  await expectRefusal(app, "年龄输入不合法!");
  await fill(app, { 年龄: " " });
  await expectRefusal(app, "附件门店外景不能为空!");
  await addPhotos(app, "last");
  await pickOption(app, "销售品牌");
  await app.shown.getByRole("switch", { name: "是否配送" }).tap();
  server.answer("POST HTTP_CUSTOMERS_SAVE", { reply: {} });
  await expectRefusal(app, "保存失败");
  await tap(app, "保存");
  await tapLast(app, "仍要保存");
  await expect(app.toast).toHaveText("保存成功");
  await app.expectPage("pages/clienteleMessage");

  const brand = server.db.brands[0]!["name"];
  const retailer = app.sent("POST HTTP_CUSTOMERS_SAVE")[1]!;
  const path = retailer["customerAttachs"][0].fileUrl;
  expect(retailer).toMatchObject({
    channelTypeId: "02",
    ...{ name: "顺和烟酒", linkman: "刘顺", mobile: "139", detailAddr: "文化路 8 号", ext01: "历下" },
    ...{ pk_org: "org0212", marketAreaId: "area0212010101", saleCustomerId: "customer10001" },
    ...{ countyId: "370102000000", isEnable: 1, isFrozen: 0 },
    years: "",
    brand,
    isdistributor: 1,
    ispesticides: 0,
    latitude: null,
  });
  expect(retailer["customerAttachs"]).toEqual([
    {
      fileUrl: path,
      suffix: path,
      fileName: path,
      fileGroup: "5",
      fileId: "105",
      type: "jpg",
      persistStatus: "new",
    },
  ]);

  server.db.customers.find(({ name }) => name === "顺和烟酒")!["saleCustomerCode"] = "old";
  await edit(app, "pages/clienteleAdded");
  await expect(app.shown.getByRole("button", { name: "销售品牌" })).toContainText(brand);
  await fill(app, { 联系人: "刘和" });
  await inPicker(app, "上级总经销", "corpPages/newAgentOptions", () => app.rows.nth(1).tap());
  await expectRefusal(app, "修改成功");
  expect(app.sent(UPDATE)[0]).toMatchObject({ persistStatus: "upd", saleCustomerCode: null });
  await expect(app.shown).toContainText("联系人刘和");
  await tap(app, "返回");
  await app.expectPage("pages/clientele");
  await tap(app, "返回");
  await app.expectPage("pages/home");
});

test("a converted prospective retailer needs a real superior dealer, even if the template table is empty", async ({
  app,
  server,
}) => {
  await app.login("sales", "phone");
  server.answer("HTTP_CUSTOMERS_GETCHNLTEMP", { reply: [] });
  await tap(app, "潜在客户");
  await app.rows.filter({ hasText: "QZ10102" }).tap();
  await edit(app, "pages/clienteleProspectiveAdded");
  await expect(app.shown.getByRole("heading", { level: 1 })).toHaveText("编辑潜在零售商");
  server.answer(UPDATE, { reply: refuse("客户已被锁定") });
  await expectRefusal(app, "客户已被锁定");
  await expectRefusal(app, "保存成功");
  expect(app.sent(UPDATE)[1]).toMatchObject({
    saleCustomerId: "prospect101",
    addr: expect.stringMatching(/^山东省 济南市 \S+$/),
  });

  await tap(app, "转为客户");
  await tapLast(app, "零售商");
  await expectRefusal(app, "上级总经销不能为空!");
  await pickOption(app, "上级总经销");
  await fill(app, { 代理区域: "历下" });
  await expectRefusal(app, "附件门店外景不能为空!");
  await addPhotos(app, "last");
  server.answer(UPDATE, "lost");
  await tap(app, "保存");
  await expect(app.toast).toContainText("断网");
  await expectRefusal(app, "修改成功");
  const records = [...server.db.customers, ...server.db.prospects];
  expect(records.find(({ code }) => code === "QZ10102")!["customerAttachs"]).toHaveLength(2);
  expect(app.sent(UPDATE)[2]).toMatchObject({
    state: 2,
    ispotential: 0,
    channelTypeId: "02",
    saleCustomerId: "customer10001",
  });
  await app.expectPage("pages/clienteleRetail");
  await expect(app.rows.first()).toContainText("QZ10102");
});
