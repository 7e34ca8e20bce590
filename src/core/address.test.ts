import assert from "node:assert/strict";
import { afterEach, beforeEach, test } from "node:test";
import { deviceCode, getArrParam, getUrl } from "#core/address";
import { appContext, settings } from "#core/config";
import { fakeLocalStorage } from "#core/fakeStorage";
import { notices } from "#core/notices";
import { like } from "#core/service";

const globals = globalThis as { phoneShell?: unknown; location?: unknown };

beforeEach(() => {
  appContext.serviceUrl = "https://service.example:8443";
  appContext.code = undefined;
  fakeLocalStorage.clear();
});

afterEach(() => {
  delete globals.phoneShell;
  delete globals.location;
});

function openPage(address: string): void {
  globals.location = new URL(address);
}

test("a path and its parameters become one address", () => {
  const base = "https://service.example:8443";
  const cases: [string, object | undefined, string][] = [
    ["", { a: 1 }, ""],
    ["zeb/list", undefined, `${base}/zeb/list`],
    ["zeb/list", {}, `${base}/zeb/list`],
    ["/zeb/list", { page: 0, async: false }, `${base}/zeb/list?page=0&async=false`],
    [
      "zeb/list?type=1",
      { none: null, empty: "", missing: undefined },
      `${base}/zeb/list?type=1&none=null&empty=`,
    ],
    ["https://other.example/x", { ids: [1, 2] }, "https://other.example/x?ids=1%2C2"],
    ["zeb/goto?back=http://x", undefined, `${base}/zeb/goto?back=http://x`],
    ["zeb/list", { "search_EQ_a.b": "-_.~ !*'()" }, `${base}/zeb/list?search_EQ_a.b=-_.~%20%21%2A%27%28%29`],
  ];
  for (const [url, params, address] of cases) assert.equal(getUrl(url, params), address);
  assert.equal(getArrParam("ids", ["a&b", 2]), "ids=a%26b&ids=2");
  assert.equal(getArrParam("ids", []), "ids=");
});

test("the service reads what the user typed, and the wildcards around it", () => {
  const cases: [string, string][] = [
    ["张三 & 李四 #1 = ?", "张三 & 李四 #1 = ?"],
    ["%25张三%25", "%张三%"],
    ["%张三%", "%张三%"],
    ["%25ab 5%25", "%ab 5%"],
    ["%ab 25%", "%ab 25%"],
    ["100%", "100%"],
    ["5% off, 3%张", "5% off, 3%张"],
    ["52%500ml", "52%500ml"],
    [like("52%500ml, 5%25"), "%52%500ml, 5%25%"],
    ["half an emoji \uD83C", "half an emoji \uFFFD"],
  ];
  for (const [value, read] of cases) {
    assert.equal(new URL(getUrl("list", { value })).searchParams.get("value"), read);
  }
});

test("a plain browser on another host reaches the services through the page's own folder", () => {
  const pages: [string, string][] = [
    ["http://localhost:8080/", "http://localhost:8080/x"],
    ["http://localhost:8080/app/index.html?a=1/2#/home/", "http://localhost:8080/app/x"],
    ["https://service.example:8443/app/index.html", "https://service.example:8443/x"],
    ["https://service.example/app/index.html", "https://service.example/app/x"],
  ];
  for (const [page, address] of pages) {
    openPage(page);
    assert.equal(getUrl("x"), address);
  }

  openPage("http://localhost:8080/app/");
  settings.isCrossOrigin = true;
  assert.equal(getUrl("x"), "https://service.example:8443/x");
  settings.isCrossOrigin = false;

  openPage("http://localhost:8080/pages/external/share.html");
  globals.phoneShell = {};
  assert.equal(getUrl("x"), "https://service.example:8443/x");
  appContext.serviceUrl = "";
  assert.equal(getUrl("x"), "http://localhost:8080/x");
});

test("a browser keeps its device id from run to run, the shell needs none", () => {
  globals.phoneShell = {};
  getUrl("x");
  assert.equal(appContext.code, undefined);
  delete globals.phoneShell;

  getUrl("x");
  const code = appContext.code ?? "";
  assert.match(code, /^\d{13}\|0\.\d+/);
  assert.equal(fakeLocalStorage.getItem("zkudid"), code);
  appContext.code = undefined;
  assert.equal(deviceCode(), code);
});

test("a web view without local storage shows one alert and still works", (t) => {
  const alert = t.mock.method(notices, "alert");
  Object.defineProperty(globalThis, "localStorage", { value: undefined, configurable: true });
  t.after(() =>
    Object.defineProperty(globalThis, "localStorage", { value: fakeLocalStorage, configurable: true }),
  );
  assert.equal(getUrl("x"), "https://service.example:8443/x");
  getUrl("x");
  assert.deepEqual(
    alert.mock.calls.map((call) => call.arguments),
    [["手机系统版本太低了,无法使用本软件!"]],
  );
});
