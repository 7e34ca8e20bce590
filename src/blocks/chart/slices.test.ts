/*
 * Checks which places in COLOURS `sliceColours` hands out. The colour memory belongs to the module
 * and outlives a test, so the order of the tests matters: the first takes places 0 to 3 for a to
 * d, and the second counts on from 4.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { COLOURS } from "#blocks/chart/charts";
import { sliceColours } from "#blocks/chart/slices";

const places = (names: string) =>
  sliceColours([...names].map((name) => ({ name }))).map((colour) => COLOURS.indexOf(colour));

test("a name keeps its colour when the slices are sorted, filtered or added to", () => {
  assert.deepEqual(places("abc"), [0, 1, 2]);
  assert.deepEqual(places("ca"), [2, 0]);
  // The new name takes place 3 although it comes first, since 0 to 2 are already used.
  assert.deepEqual(places("dab"), [3, 0, 1]);
});

test("the pies of one page share a colour only for the same name, also at the next render", () => {
  for (let render = 0; render < 2; render++)
    assert.deepEqual(
      [places("ef"), places("gea")],
      [
        [4, 5],
        [6, 4, 0],
      ],
    );
});

test("two slices of one pie never share a colour, though there are more names than colours", () => {
  const many = places("hijklmnop");
  assert.equal(new Set(many).size, 9);
  for (let render = 0; render < 2; render++) {
    // The second x must differ from the first, and is not remembered as the colour of x.
    const [x, y, again] = places("xyx");
    assert.equal(new Set([x, y, again]).size, 3);
  }
  const all = "abcdefghijklmno";
  assert.equal(new Set(places(all)).size, all.length);
  assert.deepEqual(places(all), places(all));
});
