/** The pages behind the order confirmation that change its sections, and what is sent of them. */
import { type App, expect, test } from "../support/app";
import { back, tap } from "../support/steps";
import { openCart, openOrder, outside } from "./steps";

const CONTACTS = "HTTP_AGENT_GETAGENTCONTACTLIST";
const ADDRESSES = "HTTP_AGENT_GETAGENTSHIPTOADDRESSLIST";
const ADD = "HTTP_AGENT_ADDSHIPTOADDRESS";

const field = (app: App, name: string) => app.shown.getByRole("textbox", { name, exact: true });
const memo = (app: App, product: string) => app.shown.getByRole("textbox", { name: product });
const done = (app: App) => app.button("确定").tap();

async function expectRefusal(app: App, message: string): Promise<void> {
  await done(app);
  await expect(app.toast).toHaveText(message);
}

async function chooseDistrict(app: App, ...names: string[]): Promise<void> {
  await tap(app, /^所在地区/);
  for (const name of names) await app.shown.getByRole("option", { name, exact: true }).tap();
  await app.expectPage("pages/addr-new");
}

const option = (app: App, name: string) =>
  app.page.locator(".modal-in").getByRole("option", { name, exact: true });

async function fillAddress(app: App): Promise<void> {
  await field(app, "收货人").fill("赵静");
  await field(app, "手机号码").fill("13905310007");
  await chooseDistrict(app, "山东省", "济南市", "历城区");
  await field(app, "详细地址").fill("花园路 8 号");
  await field(app, "邮政编码").fill("250100");
}

async function choose(app: App, row: string, name: string): Promise<void> {
  await tap(app, new RegExp(`^${row}`));
  await option(app, name).tap();
}

async function upload(app: App, name: string): Promise<void> {
  const chooser = app.page.waitForEvent("filechooser");
  await app.button("上传").tap();
  await (await chooser).setFiles({ name, mimeType: "application/pdf", buffer: Buffer.from("x") });
  await expect(app.shown.getByText(name)).toBeVisible();
}

/** Saves or submits the order. Resolves with what was sent of it, and with its lines. */
async function place(app: App, action: "保存" | "提交订单") {
  await app.button(action).tap();
  await expect(app.page.getByText(/^(保存|提交)成功！/)).toBeVisible();
  const endpoint = action === "保存" ? "HTTP_ORDER_SAVE" : "HTTP_ORDER_SUBMIT";
  const { oOrderDetails: lines, ...order } = app.sent(endpoint).at(-1)!["neworder"];
  return { order, lines };
}

test("a dealer without an address adds one, and only its own fields go with the order", async ({
  app,
  server,
}) => {
  server.db.shipToAddresses = [];
  const former = { iReceiveId: 7, cReceiveZipCode: "999999" };
  server.answer("HTTP_ORDER_GETNEWORDER", { reply: { code: 200, data: { ...former, oOrderDetails: [] } } });
  await openOrder(app);
  await app.button("提交订单").tap();
  await expect(app.toast).toHaveText("请输入收货人信息");
  await tap(app, "请选择收货地址");
  await app.expectPage("pages/addr-new");

  await expectRefusal(app, "收货人不能为空!");
  await field(app, "收货人").pressSequentially("赵静");
  await field(app, "手机号码").pressSequentially("1390531000");
  await expectRefusal(app, "手机号码应为11位数字");
  await field(app, "手机号码").fill("13905310007");
  await expectRefusal(app, "所在地区不能为空!");
  await chooseDistrict(app, "山东省", "济南市", "历城区");
  await expectRefusal(app, "详细地址不能为空!");
  await field(app, "详细地址").pressSequentially("花园路 8 号");
  await field(app, "邮政编码").pressSequentially("25010");
  await expectRefusal(app, "邮政编码应为6位数字");
  await field(app, "邮政编码").fill("250100");
  await chooseDistrict(app, "江苏省", "南京市", "玄武区");
  await expect(field(app, "邮政编码")).toHaveValue("");

  server.answer(ADD, { reply: { code: 500, message: "地址库维护中" } });
  await expectRefusal(app, "地址库维护中");
  expect(server.db.shipToAddresses).toEqual([]);
  const held = server.hold(ADD, "lost");
  await done(app);
  await held.arrived;
  await app.button("确定").tap({ force: true });
  await held.release();
  await app.idle();
  server.answer(ADD, { reply: { code: 200, data: {} } });
  await done(app);
  await outside(app, "仍要保存").tap();
  await expect(app.toast).toHaveText("保存失败");
  await done(app);
  await outside(app, "仍要保存").tap();
  await app.expectPage("pages/confirmOrder");
  expect(server.db.shipToAddresses).toHaveLength(2);
  expect((await place(app, "提交订单")).order).toMatchObject({
    iReceiveId: server.db.shipToAddresses[1]!["id"],
    cReceiveMobile: "13905310007",
    cReceiveAddress: "江苏省南京市玄武区花园路 8 号",
    cReceiveZipCode: null,
  });
});

test("an address that is stored while a push covers its page still becomes the order's", async ({
  app,
  server,
}) => {
  await openOrder(app);
  await tap(app, /工业北路/);
  await app.button("新增收货地址").tap();
  await fillAddress(app);
  const held = server.hold(ADD);
  await done(app);
  await held.arrived;
  await app.openPage("pages/productDetail", { pid: 1 });
  await held.release();
  await app.idle();
  await back(app);
  await app.expectPage("pages/confirmOrder");
  await expect(app.shown.getByText("花园路 8 号")).toBeVisible();
});

test("the order is sent with its sections as they were changed, and otherwise as it came", async ({
  app,
  server,
}) => {
  test.slow();
  await openOrder(app);
  await tap(app, /工业北路/);
  await app.button("新增收货地址").tap();
  await fillAddress(app);
  await done(app);
  await tap(app, /花园路/);
  await expect(app.rows.filter({ has: app.page.locator(".choice-mark") })).toContainText(["花园路"]);
  await tap(app, /^王伟/);

  await tap(app, /^基本信息/);
  await field(app, "联系人").fill("孙");
  await field(app, "联系电话").fill("未知");
  await expectRefusal(app, "联系电话有误，请重新输入");
  await app.button("选择联系人").tap();
  await option(app, "欧阳文博 13905310002").tap();
  await done(app);

  await tap(app, /^发票信息/);
  await field(app, "银行账号").fill("");
  await expectRefusal(app, "银行账号不能为空!");
  await choose(app, "发票类型", "增值税普通发票");
  await field(app, "发票内容").fill("");
  await done(app);
  await tap(app, /^发票信息/);
  await expect(field(app, "开户行")).toHaveValue("中国银行");
  await done(app);

  await tap(app, /^支付与配送/);
  await choose(app, "发运方式", "上门自提");
  await tap(app, /^结算方式/);
  await expect(app.page.locator(".modal-in").getByRole("option")).toHaveText([
    /银行转账/,
    /承兑汇票/,
    /月结/,
  ]);
  await option(app, "银行 / 承兑汇票").tap();
  await choose(app, "支付方式", "先货后款");
  await choose(app, "发运方式", "厂家配送");
  await choose(app, "发运方式", "上门自提");
  await done(app);

  await tap(app, /^商品备注/);
  await memo(app, "泉城特曲").pressSequentially("要新日期");
  await memo(app, "趵突清香").fill("不要了");
  await done(app);
  await tap(app, /^商品备注/);
  await memo(app, "趵突清香").fill("");
  await done(app);
  await expect(app.shown.getByText("备注：")).toHaveText(["备注：要新日期"]);

  for (const name of ["合同.pdf", "旧合同.pdf"]) await upload(app, name);
  await tap(app, /^附件\(2\)/);
  await app.button("删除旧合同.pdf").tap();
  await back(app);
  await expect(app.shown.getByText("附件(1)/修改")).toBeVisible();

  const { oOrderDetails: _, ...generated } = server.db.newOrders[0]!;
  const { order, lines } = await place(app, "保存");
  expect(order).toEqual({
    ...generated,
    agentName: generated["oAgent"].cName,
    isHideSendData: true,
    dConfirmDate: generated["dConfirmDate"].slice(0, 10),
    iReceiveId: 32,
    cReceiver: "王伟",
    cReceiveMobile: "13905310001",
    cReceiveAddress: "山东省济南市章丘区双山大街16号门店",
    cReceiveZipCode: null,
    cReceiveContacter: "欧阳文博",
    cReceiveContacterPhone: "13905310002",
    cInvoiceType: "PLAIN",
    cInvoiceName: "增值税普通发票",
    cInvoiceContent: "",
    cBankAccount: "",
    cOrderPayType: "LATERPAY",
    cShippingChoiceCode: "PICKUP",
    iSettlementId: 3,
    cRemark: "",
    oAttachments: [expect.objectContaining({ cOriginalName: "合同.pdf" })],
  });
  expect(lines.map((line: { cMemo?: string }) => line.cMemo)).toEqual(["要新日期", undefined]);

  await outside(app, "查看订单").tap();
  await expect(app.shown.getByText("支付方式：先货后款")).toBeVisible();
  await expect(app.shown.getByText("增值税普通发票")).toBeVisible();
  const { cInvoiceName, cOrderPayType, cShippingChoiceCode, iSettlementId } = order;
  expect((await place(app, "提交订单")).order).toMatchObject({
    ...{ cInvoiceName, cOrderPayType, cShippingChoiceCode, iSettlementId },
    cReceiveZipCode: null,
    cBankName: "中国银行",
    oAttachments: order["oAttachments"],
  });
});

test("a late reply, a failed request and a way that isn't the dealer's to choose change nothing", async ({
  app,
  server,
}) => {
  server.db.shopSettings[0]!["FunctionOptions"].AGENTMAINTAIN = true;
  const order = {
    cReceiveContacter: "王伟",
    dSendDate: "2020-01-01",
    isEditInvoice: false,
    oPayWayCode: { cCode: "FIRSTPAY", cName: "先款后货" },
    oOrderDetails: [],
  };
  server.answer("HTTP_ORDER_GETNEWORDER", { reply: { code: 200, data: order } });
  const only = [{ cFullName: "欧阳文博", cMobile: "13905310002" }];
  const late = [server.hold(CONTACTS, { reply: { code: 200, data: only } }), server.hold(ADDRESSES)];
  await openCart(app);
  await app.button("去下单").tap();
  for (const { arrived } of late) await arrived;

  await tap(app, "请选择收货地址");
  await app.button("新增收货地址").tap();
  await fillAddress(app);
  await done(app);
  await tap(app, /^发票信息/);
  await expect(app.toast).toHaveText("企业端禁止修改发票");
  await tap(app, /^基本信息/);
  await field(app, "联系人").fill("孙先生");
  await expectRefusal(app, "期望收货日期不能早于今天");
  await tap(app, /^期望收货日期/);
  await outside(app, "今日").tap();
  await done(app);
  for (const { release } of late) await release();
  await app.idle();
  await expect(app.shown.getByText("赵静 13905310007")).toBeVisible();
  await expect(app.shown.getByText("联系人：孙先生")).toBeVisible();

  server.answer("HTTP_ORDER_GETWAYS", { status: 500 });
  await tap(app, /^支付与配送/);
  await expect(app.button("重新加载")).toBeVisible();
  await app.picture("shop-30-ways-failed");
  await app.button("重新加载").tap();
  await expect(app.shown.locator(".form-row")).toHaveText(["支付方式先款后货"]);
  await expect(app.shown.getByRole("button", { name: /^支付方式/ })).toHaveCount(0);

  // Only the order holds changes.
  await back(app);
  await app.expectPage("pages/confirmOrder");
  await back(app);
  await expect(app.dialog).toContainText("是否取消");
});
