import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { setValueToLocalStorage } from "#core/storage";
import { contextOf } from "#phone/upload";

test("a photo is filed under the open bill and its field", () => {
  setValueToLocalStorage("InspectBillCode", "XC7");
  const cases: [field: string, businessName: string, businessCode: string, fieldName: string][] = [
    ["merSumInspect_doorPhoto", "SumInspectBase", "XC7", "doorPhoto"],
    // No visit is open.
    ["visitDisplayCheck_photo_2", "visitDisplayCheck", "", "photo_2"],
    ["terminalBase_door", "", "", "door"],
    ["door", "", "", "door"],
  ];
  for (const [field, businessName, businessCode, fieldName] of cases)
    assert.deepEqual(contextOf(field), { businessName, businessCode, fieldName });
  setValueToLocalStorage("VisitBillCode", "BF1");
  assert.equal(contextOf("visitMaterial_photo").businessCode, "BF1");
});
