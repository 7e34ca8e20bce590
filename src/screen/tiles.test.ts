import assert from "node:assert/strict";
import { test } from "node:test";
import { tile } from "#screen/tiles";

/** Colour, shaded shape and lines of a tile. */
const drawn = (...args: Parameters<typeof tile>) => tile(...args).values.slice(1);

test("the menu's classes choose drawing and colour, and an unknown glyph still shows a picture", () => {
  const [purple, ...store] = drawn("uifont icon-workbench_customer1 i-color-purple-gradient");
  const [red, ...same] = drawn("uifont icon-workbench_customer1 i-color-red-gradient");
  assert.notEqual(red, purple);
  assert.deepEqual(same, store);

  assert.deepEqual(drawn("uifont icon-workbench_customer1", "icon-customer"), drawn("icon-customer"));
  for (const classes of [
    "uifont icon-from_next_year",
    "uifont icon-constructor i-color-constructor-gradient",
    "",
  ])
    assert.deepEqual(drawn(classes), drawn("icon-workbench_module"));
});
