import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { appContext } from "#core/config";
import { addByMaxPrecise, checkUnitPrecise, unitPrecise } from "#core/spare/precision";
import {
  checkPrecise,
  type DecoratedEntry,
  type DecoratedLine,
  FormatHidePrice,
  thunks,
  unitConvert,
  unitPreciseCalc,
} from "#core/units";

beforeEach(() => {
  appContext.hidePrice = undefined;
  appContext.auxOrder = undefined;
});

test("unitPreciseCalc brings a value to its precision", () => {
  const cases: [number | string, number | string, number | string, string][] = [
    [1.234, 2, 0, "1.23"],
    [1.235, 2, 0, "1.24"],
    [1.2349, 2, 0, "1.23"],
    [1.999, 2, 0, "2.00"],
    [1.231, 2, 1, "1.23"],
    [1.109, 2, 1, "1.10"],
    [1.231, 2, 2, "1.24"],
    [1.999, 2, 2, "2.00"],
    [1.23, 2, 2, "1.23"],
    [1.5, 2, 0, "1.5"],
    ["1.50", 2, 0, "1.5"],
    ["1.234", "2", "0", "1.23"],
    [2.0833333333333335, 2, 2, "2.09"],
    [2.5, 0, 0, "3"],
    [-2.5, 0, 0, "-2"],
    [2.9, 0, 1, "2"],
    [2.1, 0, 2, "3"],
    ["5.", 0, 0, "5"],
    [1.239, 2, 7, "1.239"],
  ];
  for (const [value, precision, type, text] of cases)
    assert.equal(unitPreciseCalc(value, precision, type), text, `${value} at ${precision}, type ${type}`);
  assert.equal(unitPreciseCalc(1.239, undefined, 0), 1.239);
  assert.equal(unitPreciseCalc(1.239, 2, null), 1.239);
  assert.equal(unitPreciseCalc("", 2, 0), "");
});

test("checkPrecise refuses decimals beyond the precision", () => {
  const cases: [number | string | undefined, number | string | undefined, number | undefined, boolean][] = [
    ["5.", 0, 0, false],
    ["5", 0, 0, true],
    [1.23, 2, 0, true],
    ["1.234", "2", 0, false],
    ["1.234", 2, undefined, true],
    ["1.234", undefined, 0, true],
    [undefined, 2, 0, true],
  ];
  for (const [value, precision, type, right] of cases)
    assert.equal(checkPrecise(value, precision, type), right, `${value} at ${precision}`);
});

test("a quantity field is checked by the precision it carries", () => {
  const field = (value: string, unitprecision?: string, unitroundtype?: string) => ({
    value,
    dataset: { unitprecision, unitroundtype },
  });
  for (const [input, right, text] of [
    [field("5.", "0", "0"), false, "5"],
    [field("1.231", "2", "2"), false, "1.24"],
    [field("1.231"), true, "1.231"],
    [field("1.231", "", ""), true, "1.231"],
  ] as const) {
    assert.equal(checkUnitPrecise(input), right);
    assert.equal(unitPrecise(input), text);
  }
  assert.equal(unitPrecise(field("", "1", "1"), 7.89), "7.8");
  assert.equal(checkUnitPrecise(field("", "1", "1"), 7.89), false);
});

test("unitConvert turns bottles into cases and back", () => {
  const bottle = { unitPrecision: 0, unitRoundType: 0 };
  const cut = { unitPrecision: 0, unitRoundType: 1 };
  const caseOf = (iConversionRate: number | string) => ({
    iConversionRate,
    oUnit: { unitPrecision: "2", unitRoundType: "0" },
  });
  assert.equal(unitConvert(1, 12, bottle, caseOf(6)), "2");
  assert.equal(unitConvert(1, 13, bottle, caseOf(6)), "2.17");
  assert.equal(unitConvert(2, 1.5, bottle, caseOf(6)), "9");
  for (const oUnit of [{ unitPrecision: 2, unitRoundType: null }, { unitRoundType: 0 }, null])
    assert.equal(unitConvert(1, 17, bottle, { iConversionRate: 6, oUnit }), "2.83");
  // In binary fractions this is 56.99…, which would lose a bottle.
  assert.equal(unitConvert(2, "0.57", cut, caseOf("100")), "57");
  for (const none of [
    unitConvert(1, 12, bottle, undefined),
    unitConvert(1, 12, null, caseOf(6)),
    unitConvert(1, 12, bottle, caseOf(0)),
    unitConvert(2, "-", bottle, caseOf(6)),
    unitConvert("1" as unknown as 1, 12, bottle, caseOf(6)),
  ])
    assert.equal(none, 0);
});

test("addByMaxPrecise adds exactly", () => {
  for (const [n, m, sum] of [
    [0.1, 0.2, 0.3],
    ["1.25", 2, 3.25],
    [7, undefined, 7],
    [undefined, undefined, 0],
  ] as const)
    assert.equal(addByMaxPrecise(n, m), sum);
});

const line = (): DecoratedLine => ({
  fSalePrice: 1.005,
  iQuantity: 3,
  lsPromotionFlags: [1, 5],
  oSKU: { oProduct: { oUnit: { cName: "瓶" } }, oProductAuxUnit: { iConversionRate: 6 } },
});

test("line decorators prepare cart lines", () => {
  const { compose, sku } = thunks;
  const decorate = compose(sku.auxOrder, sku.unit, sku.hidePrice, sku.total, sku.promotionFlags);
  appContext.auxOrder = true;

  const lines = [line(), { fSalePrice: 2, iQuantity: 1, oSKU: {} }];
  assert.equal(decorate(lines, { openAuxUnit: true }), lines);
  const [first, plain] = lines as [DecoratedLine, DecoratedLine];
  assert.deepEqual([first.__renderSalePrice, first.__total, first.__renderTotal], [1.005, "3.02", "3.02"]);
  assert.deepEqual(first.__promotionFlags, [
    { id: 1, name: "折" },
    { id: 5, name: undefined },
  ]);
  assert.deepEqual([first.oSKU?.__showAuxUnit, first.oSKU?.__auxOrder], [true, true]);
  assert.deepEqual(first.oSKU?.__unit, { unit: { cName: "瓶" }, auxUnit: { iConversionRate: 6 } });
  assert.deepEqual([plain.oSKU?.__showAuxUnit, plain.oSKU?.__auxOrder], [false, false]);
  assert.equal("__promotionFlags" in plain, false);

  const [hidden] = decorate([line()], { hidePrice: true });
  assert.deepEqual(
    [hidden?.__renderSalePrice, hidden?.__renderTotal, hidden?.__total],
    ["***", "***", "3.02"],
  );
  assert.equal(hidden?.oSKU?.__showAuxUnit, false);
  assert.equal(decorate(undefined), undefined);
});

test("catalogue decorators prepare every SKU of a product", () => {
  const { compose, product } = thunks;
  const entry: DecoratedEntry = {
    oProduct: {
      oUnit: { cName: "瓶" },
      lsProductSkus: [{ fSalePrice: 0.1, iQuantity: 3 }, { fSalePrice: "面议" }],
    },
  };
  compose(
    product.auxOrder,
    product.unit,
    product.hidePrice,
    product.total,
  )([entry, {}], { openAuxUnit: true });
  const [sku, masked] = entry.oProduct?.lsProductSkus ?? [];
  assert.deepEqual([sku?.__total, sku?.__renderTotal, sku?.__renderSalePrice], [0.3, "0.30", 0.1]);
  assert.deepEqual([sku?.__showAuxUnit, sku?.__unit?.unit], [false, { cName: "瓶" }]);
  assert.equal(masked?.__renderTotal, "面议");
});

test("compose applies the last decorator first", () => {
  const order: string[] = [];
  const note =
    (name: string) =>
    <List>(list: List) => {
      order.push(name);
      return list;
    };
  thunks.compose(note("a"), note("b"), note("c"))([]);
  assert.deepEqual(order, ["c", "b", "a"]);
});

test("FormatHidePrice hides the fields named, at every depth but the untouched copy", () => {
  const hide = (cFieldsCode: string, cReplaceValue: string, cSettingCode = "HIDPRICE") => ({
    cSettingCode,
    cFieldsCode,
    cReplaceValue,
  });
  const order = () => ({ price: 1, cost: 2, lines: [{ price: 3, name: "x" }], oldData: { price: 1 } });

  assert.deepEqual(FormatHidePrice(order()), order());
  appContext.hidePrice = [
    hide("price", "?"),
    hide("price", "***"),
    hide("cost", "***", "OTHER"),
    hide("lines", "***"),
  ];
  const data = order();
  assert.equal(FormatHidePrice(data), data);
  assert.deepEqual(data, {
    price: "***",
    cost: 2,
    lines: [{ price: "***", name: "x" }],
    oldData: { price: 1 },
  });
});
