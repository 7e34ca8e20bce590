import assert from "node:assert/strict";
import { mock, test } from "node:test";
import { emoji } from "#core/spare/emoji";
import { createObjByArray, getObjKeys, isEmptyObject, objToArray } from "#core/spare/records";
import { debounce, throttle } from "#core/spare/timing";
import { getUrlParam, getUrlParamObj } from "#core/urlParams";
import { extend, isPlainObject } from "#core/utils";

test("extend skips missing values and copies null", () => {
  const target = { a: 1, b: 2 as number | null, c: 3 };
  const result = extend(target, { a: undefined, b: null }, undefined, { d: 4 });
  assert.equal(result, target);
  assert.deepEqual(result, { a: 1, b: null, c: 3, d: 4 });
  assert.deepEqual(extend(null, { a: 1 }), { a: 1 });
});

test("extend shares nested records unless told to go deep", () => {
  const source = { list: [9], inner: { x: 1 }, when: new Date(0) };
  assert.equal(extend({ list: [1, 2, 3] }, source).list, source.list);

  const deep = extend(true, { list: [1, 2, 3], inner: { y: 2 } }, source);
  assert.deepEqual(deep, { list: [9, 2, 3], inner: { x: 1, y: 2 }, when: new Date(0) });
  assert.equal(deep.when, source.when);

  const copy = extend(true, {}, source);
  copy.inner.x = 5;
  copy.list.push(1);
  assert.deepEqual(source, { list: [9], inner: { x: 1 }, when: new Date(0) });
});

test("a record from outside cannot change what all records inherit", () => {
  const hostile = JSON.parse('{"__proto__": {"admin": true}, "a": {"__proto__": {"admin": true}}}');
  assert.equal((extend(true, {}, hostile) as { admin?: boolean }).admin, undefined);
  createObjByArray({}, "__proto__", "admin", true);
  createObjByArray({}, "constructor,prototype", "admin", true);
  assert.equal(({} as { admin?: boolean }).admin, undefined);
});

test("plain and empty records are told from others", () => {
  for (const value of [{}, Object.create(null), JSON.parse("{}")]) assert.equal(isPlainObject(value), true);
  for (const value of [[], null, new Date(), new (class {})(), "", () => 1])
    assert.equal(isPlainObject(value), false);
  for (const value of [{}, [], null, undefined, false, 7]) assert.equal(isEmptyObject(value), true);
  for (const value of [{ a: undefined }, Object.create({ a: 1 }), [0]])
    assert.equal(isEmptyObject(value), false);
});

test("getObjKeys and objToArray read records and their JSON text", () => {
  assert.equal(getObjKeys({ a: 1, b: 2 }), ",a,b,");
  assert.equal(getObjKeys('{"a": 1}'), ",a,");
  assert.equal(getObjKeys({}), ",");
  assert.equal(getObjKeys(undefined), "");
  assert.deepEqual(objToArray({ a: 1, b: 2 }), [1, 2]);
  assert.deepEqual(objToArray('{"a": 1}'), [1]);
  assert.deepEqual(objToArray(null), []);
  assert.deepEqual(objToArray(""), []);
});

test("createObjByArray makes the steps that are missing", () => {
  const record = { kept: { x: 1 }, empty: null };
  createObjByArray(record, "a,b", "k", 1);
  createObjByArray(record, ["kept"], "y", 2);
  createObjByArray(record, "empty", "z", 3);
  createObjByArray(record, "", "lost", 4);
  assert.deepEqual(record, { kept: { x: 1, y: 2 }, empty: { z: 3 }, a: { b: { k: 1 } } });
});

test("throttle drops the calls that come too soon", (t) => {
  let now = 0;
  t.mock.method(performance, "now", () => now);
  const ran: number[] = [];
  const tap = throttle((time: number) => ran.push(time), 1000);
  for (now of [0, 500, 1000, 1400]) tap(now);
  assert.deepEqual(ran, [0, 1000]);
});

test("debounce runs once, for the last caller", (t) => {
  t.after(() => mock.timers.reset());
  mock.timers.enable({ apis: ["setTimeout"] });
  const searched: string[] = [];
  const search = debounce(function (this: { name: string }, text: string) {
    searched.push(this.name + text);
  }, 500);
  search.call({ name: "first:" }, "a");
  mock.timers.tick(499);
  search.call({ name: "second:" }, "ab");
  mock.timers.tick(499);
  assert.deepEqual(searched, []);
  mock.timers.tick(1);
  assert.deepEqual(searched, ["second:ab"]);
});

test("getUrlParam and getUrlParamObj read addresses", () => {
  const address = "https://host/app?autourl=pages/x&token=YWI==&empty#end";
  assert.equal(getUrlParam("AUTOURL", address), "pages/x");
  assert.equal(getUrlParam("token", address), "YWI==");
  assert.equal(getUrlParam("none", address), "");
  assert.deepEqual(getUrlParamObj("p?a=1&b=&c&d=x=y"), { a: "1", b: "", c: "", d: "x=y" });
  assert.deepEqual(getUrlParamObj("page"), {});
  assert.deepEqual(getUrlParamObj("page?"), {});
});

test("emoji survive encoding and decoding", () => {
  assert.equal(emoji.encode("a😀"), "\\u0061\\uD83D\\uDE00");
  assert.equal(emoji.decode("\\u0061\\uD83D\\uDE00%41 5%"), "a😀A 5%");
  assert.equal(emoji.encode("\ud83d"), "\\uD83D");
  assert.equal(emoji.EMOJI_REG.exec("ok 👩🏽‍🚀!")?.[0], "👩🏽‍🚀");
});
