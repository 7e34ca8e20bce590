import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { fakeLocalStorage } from "#core/fakeStorage";
import { getValueFromLocalDB } from "#core/spare/callbacks";
import {
  _clearStorage,
  CookieParser,
  clearLocalDB,
  getValueFromLocalStorage,
  localDBKeys,
  readJSON,
  readLocalDB,
  recordReader,
  removeFromLocalDB,
  setValueToLocalDB,
  setValueToLocalStorage,
  writeJSON,
} from "#core/storage";

beforeEach(async () => {
  fakeLocalStorage.limit = Number.POSITIVE_INFINITY;
  fakeLocalStorage.clear();
  await clearLocalDB();
});

test("both stores give back the text form of what they were given", async () => {
  const texts: [unknown, string][] = [
    [true, "true"],
    [0, "0"],
    ["", ""],
    ['{"name":"张三 🍶"}', '{"name":"张三 🍶"}'],
    ["\uFEFFmark", "\uFEFFmark"],
    ["長".repeat(100_000), "長".repeat(100_000)],
  ];
  for (const [value, text] of texts) {
    setValueToLocalStorage("key", value);
    setValueToLocalDB("key", value);
    assert.equal(getValueFromLocalStorage("key"), text);
    assert.equal(await readLocalDB("key"), text);
  }
  assert.equal(getValueFromLocalStorage("absent"), null);
  assert.equal(await readLocalDB("absent"), null);
});

test("stored values are Base64 of UTF-8, and anything else reads as absent", () => {
  setValueToLocalStorage("key", "中");
  assert.equal(localStorage.getItem("key"), "5Lit");
  for (const broken of ["not Base64!", "5Li", "/w=="]) {
    localStorage.setItem("key", broken);
    assert.equal(getValueFromLocalStorage("key"), null, broken);
  }
});

test("records read as undefined when they are missing or unreadable", () => {
  writeJSON("record", { id: "1" });
  assert.deepEqual(readJSON("record"), { id: "1" });
  for (const text of ["{cut sho", "", "null", "undefined"]) {
    setValueToLocalStorage("record", text);
    assert.equal(readJSON("record"), undefined, text);
  }
  assert.equal(readJSON("absent"), undefined);
});

test("a record reader follows what is stored and parses it once", () => {
  const read = recordReader<{ id: string }>("record");
  assert.equal(read(), undefined);
  writeJSON("record", { id: "1" });
  const first = read();
  assert.deepEqual(first, { id: "1" });
  assert.equal(read(), first);
  writeJSON("record", { id: "2" });
  assert.deepEqual(read(), { id: "2" });
  localStorage.removeItem("record");
  assert.equal(read(), undefined);
});

test("a full local storage drops the cached templates and the local database, nothing else", async () => {
  setValueToLocalStorage("history", "a");
  setValueToLocalStorage("7_2024_tempStr", "x".repeat(300));
  setValueToLocalStorage("rows_mutiBody", "x".repeat(300));
  setValueToLocalDB("cached", "a");
  fakeLocalStorage.limit = 1000;

  setValueToLocalStorage("new", "y".repeat(300));

  assert.equal(getValueFromLocalStorage("new"), "y".repeat(300));
  assert.equal(getValueFromLocalStorage("history"), "a");
  assert.equal(localStorage.length, 2);
  assert.deepEqual(await localDBKeys(), []);

  assert.throws(() => setValueToLocalStorage("huge", "z".repeat(3000)), { name: "QuotaExceededError" });
  assert.equal(getValueFromLocalStorage("huge"), null);
  assert.equal(getValueFromLocalStorage("history"), "a");
});

test("a write that fails for another reason drops nothing and stays silent", (context) => {
  setValueToLocalStorage("7_2024_tempStr", "x");
  context.mock.method(fakeLocalStorage, "setItem", () => {
    throw new DOMException("refused", "SecurityError");
  });
  setValueToLocalStorage("new", "y");
  assert.equal(getValueFromLocalStorage("new"), null);
  assert.equal(getValueFromLocalStorage("7_2024_tempStr"), "x");
});

test("_clearStorage removes every key that contains the text", () => {
  for (const key of ["a_tempStr", "_tempStr_b", "tempStr", "c_tempStr"]) setValueToLocalStorage(key, "x");
  _clearStorage("_tempStr");
  assert.equal(localStorage.length, 1);
  assert.equal(getValueFromLocalStorage("tempStr"), "x");
});

test("the local database carries out its operations in the order issued", async () => {
  setValueToLocalDB("old", "1");
  void clearLocalDB();
  setValueToLocalDB("time", "first");
  setValueToLocalDB("time", "second");
  const seen = readLocalDB("time");
  setValueToLocalDB("time", "third");
  setValueToLocalDB("gone", "1");
  void removeFromLocalDB("gone");
  assert.deepEqual(await localDBKeys(), ["time"]);
  assert.equal(await seen, "second");
  assert.equal(await readLocalDB("time"), "third");
});

test("a callback read answers once, after the call has returned, with null for an absent key", async () => {
  const answers: unknown[] = [];
  await new Promise<void>((done) => {
    getValueFromLocalDB("absent", (text) => {
      answers.push(text);
      done();
    });
    answers.push("returned");
  });
  assert.deepEqual(answers, ["returned", null]);
});

test("cookies are found by their whole name, escaped, and expire in time", (context) => {
  context.mock.timers.enable({ apis: ["Date"], now: Date.UTC(2024, 0, 1) });
  const written: string[] = [];
  const page = {
    jar: "old_langCode=en-us; theme=dark",
    get cookie() {
      return this.jar;
    },
    set cookie(text: string) {
      written.push(text);
    },
  };
  Object.defineProperty(globalThis, "document", { value: page, configurable: true });

  assert.equal(CookieParser.getCookie("langCode"), null);
  CookieParser.delCookie("langCode");
  assert.deepEqual(written, []);

  CookieParser.setCookie("langCode", "zh-tw 中;");
  CookieParser.setCookie("langCode", "en-us", 0);
  page.jar += "; langCode=zh-tw%20%u4E2D%3B";
  assert.equal(CookieParser.getCookie("langCode"), "zh-tw 中;");
  CookieParser.delCookie("langCode");
  assert.deepEqual(written, [
    "langCode=zh-tw%20%u4E2D%3B;expires=Wed, 31 Jan 2024 00:00:00 GMT",
    "langCode=en-us;expires=Mon, 01 Jan 2024 00:00:00 GMT",
    "langCode=zh-tw%20%u4E2D%3B;expires=Sun, 31 Dec 2023 23:59:59 GMT",
  ]);
});
