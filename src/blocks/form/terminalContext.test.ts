import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import {
  restoreTerminalContext,
  storeTerminalContext,
  terminalContext,
  terminalTemplate,
} from "#blocks/form/terminalContext";

test("the context stored last selects the form, without its unknown fields", () => {
  assert.deepEqual(terminalTemplate(), {});

  storeTerminalContext({ chanalType: "C1", seniorTerminalType: "T1", terminalGradeId: null });
  assert.deepEqual(terminalContext(), { chanalType: "C1", seniorTerminalType: "T1" });
  assert.deepEqual(terminalTemplate(), { channelType: "C1", terminalType: "T1" });

  storeTerminalContext({ actScheme: "A1", inspectType: undefined, terminalStoreId: "S1" });
  assert.deepEqual(terminalTemplate(), {});
  assert.deepEqual(terminalTemplate("actScheme", "inspectType"), { actScheme: "A1" });
});

test("an approver gets the context that the bill was submitted with", () => {
  const text = '{"chanalType":"C2","terminalGradeId":" ","originalBillcode":"B7"}';
  assert.equal(restoreTerminalContext(text), true);
  assert.equal(terminalContext().originalBillcode, "B7");
  assert.deepEqual(terminalTemplate(), { channelType: "C2" });
  for (const broken of [null, "", "{", "7"]) assert.equal(restoreTerminalContext(broken), false);
  assert.equal(terminalContext().chanalType, "C2");
});
