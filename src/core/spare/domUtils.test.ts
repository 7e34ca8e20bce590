import assert from "node:assert/strict";
import { test } from "node:test";
import {
  inputWidthAdaption,
  runResizeHandlers,
  updateReferParams,
  winResizeHandlers,
} from "#core/spare/domUtils";

test("inputWidthAdaption fits the fields that pass the test", () => {
  const input = { value: "12345", style: { width: "" } as CSSStyleDeclaration };
  inputWidthAdaption(input, () => false);
  assert.equal(input.style.width, "");
  inputWidthAdaption(input);
  assert.equal(input.style.width, "50px");
  inputWidthAdaption(undefined);
});

test("resize handlers run once, in order, with those queued on the way", () => {
  const ran: string[] = [];
  winResizeHandlers.push(
    () => {
      ran.push("first");
      winResizeHandlers.push(() => ran.push("third"));
    },
    () => ran.push("second"),
  );
  runResizeHandlers();
  runResizeHandlers();
  assert.deepEqual(ran, ["first", "second", "third"]);
});

test("updateReferParams merges into the field's parameters", () => {
  const field = { dataset: {} as DOMStringMap };
  updateReferParams(field, { a: 1, "search_EQ_marketArea.id": "m1" });
  updateReferParams(field, { a: undefined, b: 2 });
  assert.deepEqual(JSON.parse(field.dataset["referParams"]!), {
    a: 1,
    "search_EQ_marketArea.id": "m1",
    b: 2,
  });
});
