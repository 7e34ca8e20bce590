import assert from "node:assert/strict";
import { test } from "node:test";
import { fakeService } from "#core/fakeService";
import { isOff, isOn, namedRows, withoutNulls } from "#core/nullable";
import { get, getRecord } from "#core/service";

test("a reply is nullable whatever type is asked for, and keeps its nulls", async () => {
  fakeService.answer = { body: { owner: { name: null } } };
  const reply = await get<{ owner: { name: string } }>("some/record");
  // @ts-expect-error a nested field may be null
  const name: string | undefined = reply?.owner?.name;
  assert.equal(name, null);
});

test("getRecord rejects an empty reply", async () => {
  for (const body of ["", { status: 1, data: null }]) {
    fakeService.answer = { body };
    await assert.rejects(getRecord("some/record"), { kind: "server" });
  }
});

test("rows without an id are not offered", () => {
  const rows = [
    { id: null, name: "甲" },
    { id: 0, name: null },
  ];
  assert.deepEqual(namedRows(rows), [{ id: 0, name: "" }]);
});

test("withoutNulls drops nulls at any depth and nothing else", () => {
  const value = { a: null, b: 0, list: [null, { c: null, d: "" }] };
  assert.deepEqual(withoutNulls(value), { b: 0, list: [{ d: "" }] });
});

test("a flag may be a boolean, a number or a text", () => {
  for (const flag of [true, "true", 1, "1"]) assert.deepEqual([isOn(flag), isOff(flag)], [true, false]);
  for (const flag of [false, "false", 0, "0"]) assert.deepEqual([isOn(flag), isOff(flag)], [false, true]);
  for (const none of [null, undefined, ""]) assert.deepEqual([isOn(none), isOff(none)], [false, false]);
});
