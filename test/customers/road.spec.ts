/** From a prospect to a dealer in the customer list, by tapping. */
import { expect, test } from "../support/app";
import { expectRefusal, tap, tapLast } from "../support/steps";
import { addPhotos, field, fill, inPicker, pickMarketArea, pickOption, pickRegion } from "./steps";

const COMPANY = "济南泉源商贸有限公司";

test("a prospect is recorded, converted, approved, and stands among the customers", async ({
  app,
  server,
}) => {
  test.slow();
  await app.login("sales", "phone");
  await tap(app, "潜在客户");
  await tap(app, "新增潜在客户");
  await tapLast(app, "潜在总经销");
  await expect(app.shown.getByRole("heading", { level: 1 })).toHaveText("新增潜在总经销");
  await fill(app, { 客户名称: "泉源", 联系人: "赵泉", 联系电话: "13905310001" });
  await expectRefusal(app, "区域市场不能为空!");
  await pickMarketArea(app);
  await pickRegion(app);
  await inPicker(app, "在地图上选择", "pages/adjustposition", async () => {
    await app.shown.getByRole("searchbox").fill("酒");
    await app.button("搜索").tap();
    await app.rows.first().tap();
  });
  await expect(field(app, "客户详细地址")).not.toHaveValue("");
  await expectRefusal(app, "保存成功");
  expect(app.lastRequest("POST HTTP_CUSTOMERS_POTENTIAL_SAVE").body).toMatchObject({
    channelTypeId: "98",
    pk_org: "org0212",
    marketAreaId: "area0212010101",
    state: "0",
    oAddress: {},
    isEnable: 1,
    isFrozen: 0,
    addr: "山东省 济南市 历下区 ",
    countyId: "370102000000",
    latitude: expect.stringMatching(/^36\./),
    longitude: expect.stringMatching(/^11\d\./),
    customerAttachs: null,
  });
  expect(app.lastRequest("POST HTTP_CUSTOMERS_POTENTIAL_SAVE").body).not.toHaveProperty("townId");

  // A colleague's prospect: the conversion makes the user its owner.
  server.db.prospects.find(({ name }) => name === "泉源")!["ownerId"] = "colleague";
  await app.rows.filter({ hasText: "赵泉" }).tap();
  await tap(app, "转为客户");
  await tapLast(app, "总经销商");
  await inPicker(app, "工商信息查询", "pages/clienteNameDetail", () => tap(app, COMPANY));
  await expect(field(app, "客户名称")).toHaveValue(COMPANY);
  await pickOption(app, "客户税类", "增值税专用发票");
  await fill(app, { 开票地址: "历山路 1 号" });
  await expectRefusal(app, "开票银行名称不能为空!");
  await fill(app, { 开票银行名称: "齐鲁银行" });
  await expectRefusal(app, "开票银行账号不能为空!");
  const typed = {
    开票银行名称: "齐鲁银行",
    开票银行账号: "86611234",
    代理区域: "历下全区",
    注册资金: "500.50",
    业务员人数: "12",
    配送能力: "货车三辆",
    代理竞品品牌: "本地啤酒",
    网点数量: "260",
    仓储能力: "八百平方米",
  };
  await fill(app, typed);
  await expectRefusal(app, "附件不能为空!");
  await addPhotos(app, "all");
  await expectRefusal(app, "经营范围不能为空!");
  await tap(app, "添加经营范围");
  const [brand, line] = [server.db.brands[0]!, server.db.productLines[0]!];
  await app.shown.getByRole("checkbox", { name: brand["name"], exact: true }).first().tap();
  await expectRefusal(app, "经营产品线不能为空!");
  await app.shown.getByRole("checkbox", { name: line["name"], exact: true }).last().tap();
  await expectRefusal(app, "提交成功");
  await app.expectPage("pages/clienteleApplyMessage");

  const me = server.db.accounts.find(({ login }) => login === "sales")!["person"];
  const application = app.sent("PUT HTTP_CUSTOMERS_SAVE").at(-1);
  expect(application).toMatchObject({
    ownerId: me.id,
    isapplied: 1,
    ispotential: 0,
    state: 0,
    channelTypeId: "01",
    countryId: "CN",
    organizationId: "org0212",
    customerAreas: [{ brandId: brand["id"], prodlineCode: line["code"], staffUserId: me.id }],
  });
  await tap(app, "返回");
  await app.expectPage("pages/clienteleProspective");
  await expect(app.rows.first()).toContainText("QZ10101");

  for (const approver of ["branch", "region"]) {
    await app.login(approver);
    await tap(app, /^审批/);
    await app.shown.getByText(`新增客户：${COMPANY}`).tap();
    for (const value of Object.values(typed)) await expect(app.shown).toContainText(value);
    await expect(app.shown.locator(".customer-pictures img")).toHaveCount(9);
    await app.shown.getByRole("tab", { name: "经营范围" }).tap();
    await expect(app.shown).toContainText(new RegExp(`${brand["name"]}.*业务员${me.name}`, "s"));
    await tap(app, "同意");
    await tapLast(app, "确定");
    await expect(app.toast).toHaveText("审批成功");
  }

  await app.login("sales");
  await app.button("客户").tap();
  await app.rows.filter({ hasText: COMPANY }).tap();
  await expect(app.shown).toContainText("赵泉");
});
