import "#core/fakeStorage";
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { Cart } from "#areas/ordering/cart/cart";
import type { CartLine } from "#areas/ordering/cart/cartCalls";
import { describePromotions, type ProductPromotions } from "#areas/ordering/catalogue/promotions";
import {
  creditVerdict,
  detailList,
  rebateCaps,
  rebateTip,
  splitAttr,
  totalsOf,
} from "#areas/ordering/order/figures";
import { sectionsOf } from "#areas/ordering/order/sections";
import { createParamsforSubmit } from "#areas/ordering/order/submission";
import { cutToUnit } from "#areas/ordering/quantity";
import { SkuQuantity } from "#areas/ordering/sku/skuQuantity";
import { SpecChoice } from "#areas/ordering/sku/specChoice";
import { appContext } from "#core/config";
import { ServiceError } from "#core/service";
import { forgetShop, shop } from "#core/shop";

beforeEach(() => {
  forgetShop();
  shop.FunctionOptions = { OPENAUXUNIT: true };
});

const unit = (unitPrecision: number, unitRoundType = 0) => ({ unitPrecision, unitRoundType });
const CASE = { iConversionRate: 12, oUnit: unit(2) };
const line = (id: number, iQuantity: number, more: CartLine = {}, productId = id): CartLine => ({
  id,
  iSKUId: id * 10,
  iQuantity,
  fSalePrice: 2,
  ...more,
  oSKU: { oProduct: { id: productId, cName: `P${productId}`, oUnit: unit(0) }, ...more.oSKU },
});

test("an item is enabled if a SKU has it together with all the other groups' choices", () => {
  const items = (...ids: number[]) => ids.map((id) => ({ id }));
  const product = {
    hasSpecs: true,
    lsSpecs: [items(1, 2, 9), items(3, 4), items(5, 6)].map((lsSpecItem) => ({ lsSpecItem })),
    lsProductSkus: [items(1, 3, 5), items(1, 4, 6), items(2, 3, 6)].map((lsSkuSpecItems) => ({
      lsSkuSpecItems,
    })),
  };
  for (const [taps, enabled] of [
    [[], "123456"],
    [[2], "1236"],
    // Every pair of 1, 3 and 6 exists, but not the three together.
    [[1, 3], "12345"],
    [[2, 4, 2], "123456"],
  ] as const) {
    const choice = new SpecChoice(product);
    for (const id of taps) choice.toggle(id);
    assert.equal([1, 2, 3, 4, 5, 6, 9].filter((id) => choice.isEnabled(id)).join(""), enabled, String(taps));
  }
});

test("typed quantities keep their unit's precision", () => {
  for (const [text, rule, expected] of [
    ["3.", unit(0), "3"],
    [".", unit(0), ""],
    ["007", unit(0), "007"],
    ["1.005", unit(2), "1.01"],
    ["2.345", unit(2, 1), "2.34"],
    [".345", unit(2, 1), "0.34"],
    ["1.", unit(2), "1."],
    ["1e3", unit(0), "1e3"],
  ] as const)
    assert.equal(cutToUnit(text, rule), expected, text);
});

test("the popup's plus jumps to the minimum order, and minus ignores it", () => {
  const quantity = new SkuQuantity({ iMinOrderQuantity: 18, oProductAuxUnit: CASE }, { oUnit: unit(0) });
  assert.equal(quantity.step("main", -1), false);
  assert.equal(quantity.problem, "请输入订购数量");
  quantity.step("main", 1);
  assert.deepEqual([quantity.item.iQuantity, quantity.item.iAuxUnitQuantity], ["18", "1.5"]);
  quantity.step("aux", 1);
  assert.deepEqual(quantity.values, { main: "30", aux: "2.5" });
  quantity.type("main", "18");
  quantity.step("main", -1);
  assert.equal(quantity.problem, "订购数量不能小于起订量");
});

test("a line steps exactly, in the unit that the dealer orders in", () => {
  const [weighed] = new Cart({ carts: [line(1, 1.2, { oSKU: { oProduct: { oUnit: unit(2, 1) } } })] }).lines;
  assert.deepEqual([weighed!.step(-1), weighed!.value, weighed!.step(-1)], [true, "0.2", false]);

  appContext.auxOrder = true;
  const [cased] = new Cart({ carts: [line(1, 30, { oSKU: { oProductAuxUnit: CASE } })] }).lines;
  assert.equal(cased!.value, "2.5");
  cased!.type("0.3");
  assert.deepEqual(cased!.item, { iSKUId: 10, iQuantity: "4", iAuxUnitQuantity: "0.3" });
});

test("totals add rounded amounts, and a hidden price stands for them", () => {
  const carts = [
    line(1, 1.5, { fSalePrice: 3.333, iAuxUnitQuantity: 0.3, oSKU: { oProductAuxUnit: CASE } }),
    line(2, 2.25, { iAuxUnitQuantity: 0.1, oSKU: { oProductAuxUnit: CASE } }),
  ];
  assert.deepEqual(new Cart({ carts }).totals, { types: 2, count: 3.75, auxCount: 0.4, amount: 9.5 });
  assert.equal(new Cart({ carts: [line(3, 1, { fSalePrice: "面议" }), ...carts] }).totals.amount, "面议");
  // A missing price must not read as free.
  assert.equal(new Cart({ carts: [line(3, 1, { fSalePrice: null }), ...carts] }).totals.amount, undefined);
});

test("packages scale from their loaded quantities, and invalid ones can only be removed", () => {
  const cartgroups = [
    { iCombinationGroupId: 7, iGroupQuantity: 2, bVlid: true, lsCarts: [line(1, 5)] },
    { iCombinationGroupId: 8, iGroupQuantity: 1, bVlid: false, lsCarts: [line(2, 1)] },
  ];
  const cart = new Cart({ cartgroups, carts: [line(1, 5), line(3, 4)] });
  assert.deepEqual(
    ["0", "1.5", "1", "12"].map((text) => cart.groups[0]!.type(text)),
    [false, false, true, true],
  );
  for (const entry of cart.entries) Object.assign(entry, { checked: true, echecked: true });
  assert.deepEqual(cart.settlement, [
    { id: 1, iSKUId: 10, iQuantity: "30", iComPreGroupId: 7, iGroupQuantity: 12 },
    { id: 3, iSKUId: 30, iQuantity: 4 },
  ]);
  assert.equal(cart.selected("echecked").length, 3);
});

test("a reload keeps a typed quantity that isn't known to be stored", async () => {
  for (const [failure, typedAgain, loaded] of [
    ["business", "18", 12],
    ["network", "12", 18],
  ] as const) {
    const earlier = new Cart({ carts: [line(1, 12)] });
    const [typed] = earlier.lines;
    typed!.type("18");
    await assert.rejects(typed!.store(() => Promise.reject(new ServiceError(failure))));
    typed!.type(typedAgain);
    const cart = new Cart({ carts: [line(1, loaded)] });
    cart.keepTyped(earlier);
    const { value, isChanged } = cart.lines[0]!;
    assert.deepEqual([value, isChanged], [typedAgain, true], failure);
  }
});

test("selected delisted goods are named", () => {
  const lsSkuSpecItems = [{ oSpec: { cName: "度数" }, cSpecItemName: "52度" }];
  const gone = { oSKU: { oProduct: { id: 2, cName: "P2", iStatus: "0" } } };
  const cart = new Cart({
    carts: [line(1, 1, { oSKU: { iStatus: 0, lsSkuSpecItems } }), line(2, 1, gone), line(3, 1)],
  });
  assert.deepEqual(cart.delisted, [
    { name: "P1", specs: [["度数: 52度"]] },
    { name: "P2", specs: [] },
  ]);
  cart.lines[1]!.checked = false;
  assert.equal(cart.delisted.length, 1);
});

test("gift promotions are put into words", () => {
  const gift = (cName: string) => ({ oProduct: { id: 2, cName, oUnit: { cName: "套" } } });
  const own = { iGiveawayType: 2, iGiveawayNum: 1, iGiveawayMoney: 9 };
  const either = { iGiveawayNum: 2, iGiveawayMoney: 9, lsGiveaways: [gift("杯"), gift("壶")] };
  const step = (...lsGiveawayGroups: object[]) => [
    { consumerSpending: 100, isCapping: true, lsGiveawayGroups },
  ];
  const rule = (iCalculateRule: number, iGiveawayRule: number) => ({
    pType: 3,
    iCalculateRule,
    iGiveawayRule,
  });
  const cases: [ProductPromotions, string][] = [
    [{ pricepre: [{ ...rule(2, 2), pricePreferentialItem: step(own) }] }, "满￥100 送 (原品1瓶）;上不封顶"],
    [
      { productpre: [{ oProductPreferential: rule(1, 1), lsPreferentialSteps: step(either, own) }] },
      "满100瓶送(杯¥9元或壶¥9元）和(原品¥9元）;上不封顶",
    ],
    [
      {
        productclasspre: [
          {
            ...rule(2, 2),
            lsClassProGroups: [
              {
                lsProductClassSteps: step({ ...either, lsGiveaways: [{ bOriginal: true }, gift("杯")] }, own),
              },
            ],
          },
        ],
      },
      "满100元送(老窖2瓶或杯2套）和(原品1瓶）",
    ],
  ];
  for (const [promotions, text] of cases) {
    const [{ words = [] } = {}] = describePromotions(promotions, { id: 1, name: "老窖", unit: "瓶" });
    assert.equal(words.map((one) => (typeof one === "string" ? one : one.text)).join(""), text);
  }
});

test("an order's lines are listed by product and package, gifts last", () => {
  const { groups, products } = detailList({
    oOrderDetails: [
      { iProductId: 1, iSKUId: 1, cOrderProductType: "GIFT" },
      { iProductId: 1, iSKUId: 2 },
      { iProductId: 1, iSKUId: 3, iGroupIndex: 1, iComPreGroupId: 7 },
      { iProductId: 1, iSKUId: 4 },
      { iProductId: 1, iSKUId: 5, iGroupIndex: 2, iComPreGroupId: 7 },
    ],
    oOrderDetailGroups: [1, 2].map((index) => ({ index, iComPromotionGroupId: 7 })),
  });
  const skus = (entries: typeof products) => entries.map((lines) => lines.map(({ iSKUId }) => iSKUId));
  assert.deepEqual([skus(products), groups.map((one) => skus(one.products))], [[[2, 4], [1]], [[[3], [5]]]]);
  assert.deepEqual(splitAttr("度数:52度;散装;:x;比例:1:2"), ["度数:52度", "比例:1"]);
});

test("rebates to cash don't lower the amount to pay, and the caps respect the rule", () => {
  const uses = [{ fOrderRebateMoney: "30" }, { fOrderRebateMoney: 20, cUseWayCode: "TOCASH" }];
  const oOrderDetails = [{ iQuantity: 2.5 }, { iQuantity: 1, cOrderProductType: "GIFT" }];
  const total = totalsOf({ fTotalMoney: 100, fPromotionMoney: 10, oOrderDetails }, uses);
  assert.deepEqual([total.payMoney, total.totalRebate], ["60.00", "50.00"]);
  assert.deepEqual([total.productType, total.productCount], ["2.00", "3.50"]);
  const tip = (maximum: number) =>
    rebateTip(rebateCaps({ orderUsableMoney: 500, cashMaxRebateMoney: 200 }, maximum));
  assert.equal(tip(900), "最多可使用返利金额500元,其中最多可折扣200元");
  assert.equal(tip(100), "最多可使用返利金额100元");
});

test("the credit mode decides about an order beyond the balance", () => {
  for (const [mode, balance, verdict] of [
    ["ALLCONTROL", 100, "pass"],
    ["ORDERCONTROL", null, "refuse"],
    ["1", 99, "warn"],
    ["0", 99, "pass"],
    ["DELIVERYCONTROL", 0, "pass"],
    [1, 99, "warn"],
    ["other", 99, "unreadable"],
  ] as const) {
    shop.FunctionOptions.CREDITWORTHREMIND = mode;
    assert.equal(creditVerdict({ fPayMoney: 100, oAgent: { iCreditValue: balance } }), verdict);
  }
});

test("the order is sent as it is shown, without anything of an earlier one", () => {
  const order = {
    cReceiver: "李",
    cTaxNum: "91",
    cInvoiceTitle: "远山",
    oOrderDetails: [{ iSKUId: 5, cProductImgUrl: "a", iComPreGroupId: 0 }],
  };
  const sent = createParamsforSubmit(order, {
    sections: { ...sectionsOf(order), invoice: { cInvoiceTitle: "远山", cTaxNum: "" } },
    message: "",
    papers: [],
    remarkList: [{ skuid: "5", val: "急" }],
  });
  assert.deepEqual(JSON.parse(JSON.stringify(sent)), {
    ...order,
    cTaxNum: "",
    cRemark: "",
    oAttachments: [],
    oOrderDetails: [{ iSKUId: 5, cMemo: "急" }],
  });
  assert.equal(order.cTaxNum, "91");
});
