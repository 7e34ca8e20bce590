/** A dealer's way from the catalogue to a paid order. */
import { type App, expect, test } from "../support/app";
import { tap } from "../support/steps";
import { card, inSheet, outside, sheet, tab } from "./steps";

const field = (app: App, name: string) => app.shown.getByRole("textbox", { name, exact: true });
const choose = (app: App, name: string) =>
  app.page.locator(".modal-in").getByRole("option", { name, exact: true }).tap();

/** Hands a page's answer to the order. */
async function done(app: App): Promise<void> {
  await app.button("确定").tap();
  await app.expectPage("pages/confirmOrder");
  await app.idle();
}

test("a dealer fills the cart, completes and submits an order, finds it and reports its payment", async ({
  app,
  server,
}) => {
  test.slow();
  const { page, shown } = app;
  await app.login("dealer");
  await expect(page.locator(".tab-link > span")).toHaveText([
    "首页",
    "日程",
    "分类",
    "购物车",
    "信息",
    "我的",
  ]);
  await expect(shown.getByText("商品订货")).toBeVisible();
  await tab(app, "分类").tap();
  await app.button("白酒").tap();
  await app.picture("shop-1-classes");
  await app.button("老窖系列").tap();
  await expect(app.rows).toHaveCount(2);
  await app.rows.getByText("泉城老窖").tap();
  await expect(shown.getByText("满12瓶送(品鉴杯六只装1套或陶瓷分酒器1套）;上不封顶")).toBeVisible();

  await app.button("收藏").tap();
  await expect(app.button("已收藏")).toBeVisible();
  expect(app.sent("HTTP_PRODUCT_ADDPRODUCTFAVORITE")).toEqual([{ ids: ["1"] }]);
  await app.button("加入购物车").tap();
  await expect(sheet(app)).toContainText("请选择规格属性");
  await inSheet(app, "42度").tap();
  await expect(inSheet(app, "1000ml")).toBeDisabled();
  await inSheet(app, "500ml").tap();
  await sheet(app).getByRole("textbox", { name: "辅计量" }).fill("5");
  await expect(sheet(app).locator(".sku-total")).toHaveText("共 30瓶 13,338.00元");
  await app.picture("shop-2-popup");
  await inSheet(app, "加入购物车").tap();
  await expect(app.toast).toHaveText("加入购物车成功！");
  const cases = { iSKUId: 100, iQuantity: "30", iAuxUnitQuantity: "5" };
  expect(app.sent("HTTP_SHOPPINGCART_ADD")).toEqual([{ items: [cases], priceAount: 13338 }]);
  await inSheet(app, "关闭").tap();
  await expect(shown.locator(".zkShoppingCount")).toHaveText("5");

  await app.button("首页").tap();
  await tab(app, "购物车").tap();
  await card(app, "趵突清香").getByRole("checkbox").first().tap();
  await card(app, "泉城特曲").getByRole("textbox").tap();
  await card(app, "泉城特曲").getByRole("button", { name: "增加数量" }).tap();
  await expect(shown.locator(".shop-total")).toHaveText(/￥15,522.00\s*2种43件\(辅计量:7.17\)/);
  await app.picture("shop-3-cart");
  await app.button("去下单").tap();
  await expect(shown.getByText("最多可使用返利金额1500元,其中最多可折扣300元")).toBeVisible();

  await tap(app, /工业北路/);
  await tap(app, "新增收货地址");
  await field(app, "收货人").pressSequentially("赵静");
  await field(app, "手机号码").pressSequentially("13905310007");
  await tap(app, /^所在地区/);
  for (const name of ["山东省", "济南市", "历下区"])
    await shown.getByRole("option", { name, exact: true }).tap();
  await field(app, "详细地址").pressSequentially("泉城路 8 号");
  await done(app);

  await tap(app, /^基本信息/);
  await field(app, "联系人").fill("欧阳文博");
  await field(app, "联系电话").fill("13905310002");
  await done(app);
  await tap(app, /^发票信息/);
  await tap(app, /^发票类型/);
  await choose(app, "增值税普通发票");
  await done(app);
  await tap(app, /^支付与配送/);
  await tap(app, /^发运方式/);
  await choose(app, "上门自提");
  await done(app);

  await tap(app, /^使用返利/);
  await field(app, "年度销售返利").pressSequentially("200.5");
  await done(app);
  await tap(app, /^选择赠品/);
  await tap(app, "减少品鉴杯六只装数量");
  await tap(app, "增加陶瓷分酒器数量");
  await done(app);
  await expect(shown.getByText("商品清单（4）")).toBeVisible();
  for (const name of ["旧报价.pdf", "合同.pdf"]) {
    const chooser = page.waitForEvent("filechooser");
    await app.button("上传").tap();
    await (await chooser).setFiles({ name, mimeType: "application/pdf", buffer: Buffer.from("x") });
    await expect(shown.getByText(name)).toBeVisible();
  }
  await tap(app, /^附件\(2\)/);
  await app.button("删除旧报价.pdf").tap();
  await app.button("完成").tap();
  await tap(app, /^商品备注/);
  await shown.getByRole("textbox", { name: "泉城特曲" }).fill("要新日期");
  await done(app);

  await shown.getByRole("textbox").fill("请周五前送到");
  await app.picture("shop-4-order");
  await app.button("提交订单").tap();
  await expect(page.getByRole("alertdialog", { name: "提交成功！" })).toContainText("￥15,121.50元");
  await app.picture("shop-5-placed");

  const { oOrderDetails: _, ...generated } = server.db.newOrders[0]!;
  const [rebate] = server.db.shopRebates;
  const bottles = {
    cOrderProductType: "SALE",
    cProductUnitName: "瓶",
    cProductAuxUnitName: "箱",
    cSpecDescription: "度数:42度;容量:500ml",
    iConversionRate: 6,
    iMinOrderQuantity: 6,
    iGroupIndex: 0,
  };
  const gift = {
    cOrderProductType: "GIFT",
    bSelectedGiveaway: true,
    cProductUnitName: "套",
    cSpecDescription: "",
    iQuantity: 1,
    iAuxUnitQuantity: null,
    iMinOrderQuantity: 0,
    iGroupIndex: 2,
    fSalePayMoney: 0,
  };
  expect(app.lastRequest("HTTP_ORDER_SUBMIT").body).toEqual({
    neworder: {
      ...generated,
      agentName: generated["oAgent"].cName,
      isHideSendData: true,
      dConfirmDate: generated["dConfirmDate"].slice(0, 10),
      iReceiveId: 33,
      cReceiver: "赵静",
      cReceiveMobile: "13905310007",
      cReceiveAddress: "山东省济南市历下区泉城路 8 号",
      cReceiveZipCode: null,
      cReceiveContacter: "欧阳文博",
      cReceiveContacterPhone: "13905310002",
      cInvoiceType: "PLAIN",
      cInvoiceName: "增值税普通发票",
      cOrderPayType: "FIRSTPAY",
      cShippingChoiceCode: "PICKUP",
      iSettlementId: 2,
      fPayMoney: 15121.5,
      oRebates: [{ ...rebate, fUsableMoney: 899.9, fOrderRebateMoney: 200.5 }],
      cRemark: "请周五前送到",
      oAttachments: [
        {
          cOriginalName: "合同.pdf",
          cExtName: "pdf",
          cFileSize: 1,
          cFolder: "orderattm",
          cFileName: expect.any(String),
          cUrl: expect.any(String),
        },
      ],
      oOrderDetails: [
        {
          ...bottles,
          iShoppingCartId: 5,
          iProductId: 1,
          iSKUId: 100,
          cProductCode: "SP1001",
          cProductName: "泉城老窖",
          iQuantity: 30,
          iAuxUnitQuantity: 5,
          fSalePrice: 444.6,
          fTransactionPrice: 444.6,
          fSalePayMoney: 13338,
        },
        {
          ...bottles,
          iShoppingCartId: 1,
          iProductId: 2,
          iSKUId: 202,
          cProductCode: "SP1002",
          cProductName: "泉城特曲",
          iQuantity: 13,
          iAuxUnitQuantity: 2.17,
          fSalePrice: 168,
          fTransactionPrice: 168,
          fSalePayMoney: 2184,
          cMemo: "要新日期",
        },
        {
          ...gift,
          iProductId: 11,
          iSKUId: 1100,
          cProductCode: "SP1011",
          cProductName: "品鉴杯六只装",
          fSalePrice: 45,
          fTransactionPrice: 45,
        },
        {
          ...gift,
          iProductId: 12,
          iSKUId: 1200,
          cProductCode: "SP1012",
          cProductName: "陶瓷分酒器",
          fSalePrice: 32,
          fTransactionPrice: 32,
        },
      ],
    },
  });

  await outside(app, "关闭").tap();
  await app.expectPage("pages/ordersList");
  await expect(app.rows.first()).toContainText(/待付款.*￥15,121.50/s);
  await app.rows.first().tap();
  await expect(shown.locator(".fact", { hasText: "应付金额" }).last()).toContainText("￥15,121.50");
  await expect(shown.getByText("山东省济南市历下区泉城路 8 号")).toBeVisible();
  await expect(shown.getByText("备注：要新日期")).toBeVisible();
  await expect(shown.getByText("发运方式：上门自提")).toBeVisible();
  await expect(shown.getByText("合同.pdf")).toBeVisible();
  await app.picture("shop-6-stored");
  await app.button("去付款").tap();
  await shown.getByRole("radio", { name: "线下汇款" }).check();
  await app.button("提交").tap();
  await app.expectPage("pages/orderInfo");
  await expect(shown.getByText("待发货")).toBeVisible();
  expect(server.db.shopPayments).toMatchObject([{ fPayAmount: 15121.5, iPayType: 2 }]);

  await app.button("返回").tap();
  await app.expectPage("pages/ordersList");
  await app.button("返回").tap();
  await app.expectPage("pages/cart");
  await expect(shown.locator(".cart-card h3")).toHaveText([/趵突清香/]);
  await expect(tab(app, "购物车").locator(".badge")).toHaveText("3");
});

test("with prices hidden none shows, and the order and its credit check use the real ones", async ({
  app,
  server,
}) => {
  const hidePrice = ["fSalePrice", "fPayMoney"].map((cFieldsCode) => ({
    cSettingCode: "HIDPRICE",
    cFieldsCode,
    cReplaceValue: "***",
  }));
  server.db.shopSettings[0]!["hidePrice"] = hidePrice;
  const expectNoPrice = async () => {
    await app.idle();
    await expect(app.page.locator("body")).toContainText("￥***");
    await expect(app.page.locator("body")).not.toContainText(/￥\d|\.\d\d元/);
  };
  await app.login("dealer");
  await tab(app, "购物车").tap();
  await card(app, "泉城特曲").getByRole("textbox").fill("60");
  await app.button("确定数量").tap();
  await expectNoPrice();
  await app.openPage("pages/productDetail", { pid: 3 });
  await app.button("增加数量").tap();
  await app.button("加入购物车").tap();
  await sheet(app).getByRole("textbox", { name: "数量" }).fill("60");
  await expectNoPrice();
  await inSheet(app, "立即购买").tap();
  await app.button("提交订单").tap();
  await expect(app.page.getByText(/该订单提交会超出信用余额/)).toBeVisible();
  await outside(app, "确定").tap();
  await expect(outside(app, "继续订货")).toBeVisible();
  await expectNoPrice();
  expect(server.db.shopOrders.at(-1)).toMatchObject({
    fPayMoney: 69352,
    oOrderDetails: [{ fSalePrice: 1159.2 }],
  });
  await outside(app, "查看订单").tap();
  await expect(app.shown.getByText("待付款")).toBeVisible();
  await expectNoPrice();
  await expect(app.button("去付款")).toHaveCount(0);
  await app.openPage("pages/newpaybill", { orderNo: server.db.shopOrders.at(-1)!["cOrderNo"] });
  await expect(app.shown.getByText("您没有该权限!")).toBeVisible();
  await app.button("返回").tap();
  await app.openPage("pages/ordersList");
  await expectNoPrice();
});
