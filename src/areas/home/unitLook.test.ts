import assert from "node:assert/strict";
import { test } from "node:test";
import { unitLook } from "#areas/home/unitLook";

test("a business unit gets its colour and icon; if its name matches two, the first wins", () => {
  const sundrel = { colour: "#DB1E1A", sign: "img/icon/sundrel_icon.svg" };
  assert.deepEqual(unitLook("Moravin与Sundrel联合事业部"), sundrel);
  assert.equal(unitLook("Kestrin事业部").sign, "img/icon/kestrin_icon.svg");
  assert.deepEqual(unitLook(undefined), { colour: "#333", sign: "img/icon/other_icon.svg" });
});
