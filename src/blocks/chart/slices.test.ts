import assert from "node:assert/strict";
import { test } from "node:test";
import { COLOURS } from "#blocks/chart/charts";
import { sliceColours } from "#blocks/chart/slices";

const places = (names: string) =>
  sliceColours([...names].map((name) => ({ name }))).map((colour) => COLOURS.indexOf(colour));

test("a name keeps its colour when the slices are sorted, filtered or added to", () => {
  assert.deepEqual(places("abc"), [0, 1, 2]);
  assert.deepEqual(places("ca"), [2, 0]);
  assert.deepEqual(places("dab"), [2, 0, 1]);
});

test("two slices of one pie never share a colour, and the pie looks the same at the next render", () => {
  assert.deepEqual([places("x"), places("y")], [[0], [0]]);
  for (let render = 0; render < 2; render++) assert.deepEqual(places("xyx"), [0, 1, 2]);
  assert.deepEqual([places("x"), places("y")], [[0], [1]]);
});
