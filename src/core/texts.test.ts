import assert from "node:assert/strict";
import { test } from "node:test";
import { endsWith, getByteLength, startWith } from "#core/spare/texts";
import { formatFileSize, getSuffix, regs } from "#core/texts";

test("endsWith and startWith never match an empty or missing part", () => {
  assert.equal(endsWith("photo.jpg", ".jpg"), true);
  assert.equal(endsWith("photo.jpg", ".png"), false);
  assert.equal(startWith("photo.jpg", "photo"), true);
  assert.equal(startWith("photo.jpg", "jpg"), false);
  for (const compare of [endsWith, startWith]) {
    for (const part of ["", null, undefined, "longer than the text"]) assert.equal(compare("a", part), false);
    assert.equal(compare("", ""), false);
  }
});

test("getSuffix gives the extension", () => {
  for (const [name, suffix] of [
    ["photo.jpg", "jpg"],
    ["a.b.c", "c"],
    ["archive", "archive"],
    ["ends.", ""],
  ] as const)
    assert.equal(getSuffix(name), suffix);
});

test("formatFileSize picks the unit", () => {
  for (const [bytes, label] of [
    [0, "0.00KB"],
    [512, "0.50KB"],
    [1536, "1.50KB"],
    [1048576, "1.00MB"],
    [1.5 * 1024 ** 3, "1.50GB"],
  ] as const)
    assert.equal(formatFileSize(bytes), label);
});

test("getByteLength counts Chinese characters twice", () => {
  assert.equal(getByteLength("ab中"), 4);
  assert.equal(getByteLength(""), 0);
  assert.equal(getByteLength(undefined), 0);
});

test("regs tell good input from bad", () => {
  const cases: [keyof typeof regs, string[], string[]][] = [
    ["isNum", ["", "0123"], ["1.5", "-1", "1a"]],
    ["positive", ["0", "+5", "12.50"], ["", "-1", "1.", ".5", "+"]],
    ["phone", ["13812345678", "17012345678"], ["1381234567", "12812345678", "138123456789"]],
    ["email", ["li.wei@corp.com", "a_b-c@x-y.cn, later"], ["li wei@corp.com", "li@corp", "@corp.com"]],
    ["signlessInt", ["0", "7", "10"], ["", "07", "1.5", "-1"]],
  ];
  for (const [name, good, bad] of cases) {
    for (const text of good) assert.match(text, regs[name], `${name}: ${text}`);
    for (const text of bad) assert.doesNotMatch(text, regs[name], `${name}: ${text}`);
  }
});
