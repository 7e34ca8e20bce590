import assert from "node:assert/strict";
import { test } from "node:test";

// Both are read once, when the module loads.
Object.assign(globalThis, {
  APP_SETTINGS: { serviceUrl: "https://service.example", isMin: true, toastWords: "客户=伙伴,拜访=走访" },
  document: { cookie: "xlangCode=en-us; langCode=zh-tw; other=1" },
});
const { appContext, isType, rest, settings } = await import("#core/config");

test("the build's settings and the language cookie shape the context", () => {
  assert.equal(rest.appContext.serviceUrl, "https://service.example");
  assert.equal(settings.mapServiceKey, "");
  assert.equal(appContext.lang, "zh-tw");
  assert.deepEqual(rest.appContextReplaceItems[1], { before: "拜访", after: "走访" });
});

test("controllers come from the folder of the variant and the side", () => {
  assert.deepEqual([rest.jsBasePath, rest.jsPath], ["/min/", "/min/pages/"]);
  rest.setJSUrl(true);
  assert.equal(rest.jsPath, "/min/corpPages/");
  rest.isMin = false;
  rest.setJSUrl(false);
  assert.deepEqual([rest.jsBasePath, rest.jsPath], ["/js/", "/js/pages/"]);
});

test("isType names a kind or checks it", () => {
  assert.deepEqual(
    ["", {}, [], null].map((value) => isType(value)),
    ["String", "Object", "Array", "Null"],
  );
  assert.ok(isType(async () => {}, "Function"));
  assert.ok(!isType(new Date(), "Object"));
});
