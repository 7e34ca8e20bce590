import assert from "node:assert/strict";
import { test } from "node:test";
import { FloatCalc, toFixed } from "#core/numbers";

test("toFixed rounds the decimal text, halves away from zero", () => {
  const cases: [number | string, number | undefined, string][] = [
    [1.005, 2, "1.01"],
    [-1.005, 2, "-1.01"],
    [10.005, 2, "10.01"],
    [9.995, 2, "10.00"],
    [0.995, 2, "1.00"],
    [99.99, 1, "100.0"],
    [1.00449, 2, "1.00"],
    [0.5, undefined, "1"],
    [0.05, 1, "0.1"],
    [0.004, 2, "0.00"],
    [2.5, 0, "3"],
    [-2.5, 0, "-3"],
    [-0.001, 2, "-0.00"],
    [12, 2, "12.00"],
    [1.5, 2, "1.50"],
    [1.5, 4, "1.5000"],
    [12, 0, "12"],
    ["1.005", 2, "1.01"],
    [123456789012345.67, 1, "123456789012345.7"],
  ];
  for (const [value, digits, text] of cases)
    assert.equal(toFixed(value, digits), text, `${value}, ${digits}`);
});

test("toFixed leaves alone what is no plain decimal", () => {
  for (const [value, text] of [
    [Number.NaN, "NaN"],
    [1e21, "1e+21"],
    [1e-7, "1e-7"],
    ["***", "***"],
  ] as const)
    assert.equal(toFixed(value, 2), text);
});

test("FloatCalc calculates as on paper", () => {
  const { add, sub, mult, divide } = FloatCalc;
  const cases: [number | string, number | string][] = [
    [add(0.1, 0.2), 0.3],
    [add("1.50", 1), 2.5],
    [add("", 2), 2],
    [add(-0.1, -0.2), -0.3],
    [add(1234567890.12, 0.000001), 1234567890.120001],
    [sub(1, 0.25), "0.75"],
    [sub(0.3, 0.1), "0.2"],
    [sub(0.1, 0.3), "-0.2"],
    [sub(5, 1), "4"],
    [sub("1.50", 1), "0.50"],
    [mult(0.1, 3), 0.3],
    [mult(0.07, 100), 7],
    [mult(0.8567, 100), 85.67],
    [mult(3.46, 12.5), 43.25],
    [mult(-1.1, 1.1), -1.21],
    [divide(0.3, 0.1), 3],
    [divide(1, 0.001), 1000],
    [divide(0.001, 10), 0.0001],
    [divide(13, 4), 3.25],
    [divide(1, 0), Number.POSITIVE_INFINITY],
  ];
  cases.forEach(([result, expected], index) => {
    assert.equal(result, expected, `case ${index}`);
  });
});

test("FloatCalc tells missing operands from texts that are no number", () => {
  const missing = undefined as unknown as number;
  for (const operation of Object.values(FloatCalc)) {
    assert.throws(() => operation(missing, 1), TypeError);
    assert.throws(() => operation(1, missing), TypeError);
    assert.equal(String(operation("***", 1)), "NaN");
  }
  assert.equal(FloatCalc.add(1e-7, 1), 1.0000001);
});
