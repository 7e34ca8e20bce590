/*
 * Builds the app once, with the delivered flags and made-up hosts, and checks the files that come
 * out: no test hooks, retried imports, content policy and sizes. The remaining tests call single
 * build steps directly, on small inputs of their own. The build is shared, and the size test makes
 * two of its files heavier, so a test that needs them as built has to stand before it. The folder
 * is removed after the last test.
 */
import assert from "node:assert/strict";
import { randomBytes } from "node:crypto";
import { appendFileSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { after, test } from "node:test";
import { build } from "./build";
import { findGroups, type Graph } from "./groups";
import { filesBelow } from "./pages";
import { chosenSettings } from "./settings";
import { checkSizes } from "./sizes";
import { buildStandalone } from "./standalone";
import { tooNewStyles } from "./styles";

const outDir = mkdtempSync(join(tmpdir(), "app-"));
/**
 * The hosts differ in form on purpose of the policy check: one has a port, one a path, one a `{s}`
 * placeholder.
 */
const settings = {
  ...chosenSettings(),
  serviceUrl: "https://api.example.cn:8443",
  fileServiceUrl: "https://files.example.cn/store/",
  mapTileUrl: "https://t{s}.tiles.example.cn/{z}/{x}/{y}",
  chatScriptUrl: "https://chat.example.cn/sdk.js",
};
const delivered = { settings, devTools: false, sourceMaps: false };
// Awaited at the top level, so no test is registered before the files exist, and a failed build
// fails the whole file.
await build(outDir, { ...delivered, testPages: true });
after(() => rmSync(outDir, { recursive: true }));

const read = (file: string) => readFileSync(`${outDir}/${file}`, "utf8");

test("the delivered build has no test hook, simulated phone or source maps", () => {
  assert.deepEqual(filesBelow(outDir, /\.map$/), []);
  const telling = filesBelow(outDir, /\.js$/).filter((file) => /__app\b|__phone\b/.test(read(file)));
  assert.deepEqual(telling, []);
});

test("every import() is left to the app, which tries again after a failure", () => {
  const scripts = filesBelow(outDir, /\.js$/).map(read);
  // Guards the next assertion, which would also hold for a build without a single deferred import.
  assert.ok(scripts.some((script) => /\bdemand\("\./.test(script)));
  assert.ok(!scripts.some((script) => /\bimport\("/.test(script)));
});

test("every HTML page has the content policy, with the configured hosts", () => {
  const pages = filesBelow(outDir, /\.html$/);
  assert.ok(pages.includes("index.html") && pages.includes("pages/external/sample.html"));
  for (const page of pages) {
    // A page without a policy gives an empty list, so the assertion below fails and names the
    // page.
    const policy = /"Content-Security-Policy" content="(.*?)"/.exec(read(page))?.[1]?.split("; ") ?? [];
    const services = "https://api.example.cn:8443 https://files.example.cn";
    // The port stays, the path `/store/` is dropped, and `t{s}` becomes the wildcard `*`.
    for (const directive of [
      "script-src 'self' https://chat.example.cn",
      `connect-src 'self' ${services}`,
      `img-src 'self' data: blob: ${services} https://*.tiles.example.cn`,
    ])
      assert.ok(policy.includes(directive), `${page}: ${directive}`);
  }
});

test("the size check weighs the start's styles and each standalone page", () => {
  assert.equal(checkSizes(outDir).ok, true);
  // Random bytes hardly compress, so the zipped weight grows about as much as the plain one.
  for (const file of ["css/app.css", "pages/external/sample.js"])
    appendFileSync(`${outDir}/${file}`, randomBytes(60_000));
  const { ok, text } = checkSizes(outDir);
  assert.equal(ok, false);
  assert.match(text, /before login\n.*sample\.html weighs .* \(limit 10\)/);
});

test("a standalone page may not import the session", async () => {
  writeFileSync(
    `${outDir}/leak.ts`,
    `import ${JSON.stringify(join(process.cwd(), "src/core/spare/rest.ts"))};`,
  );
  const building = buildStandalone(
    { ...delivered, outDir },
    { address: "leak", file: `${outDir}/leak.html` },
  );
  // The message is matched too, so a build that fails for another reason doesn't pass.
  await assert.rejects(building, /imports src\/core\/spare\/rest\.ts/);
});

test("modules are grouped by who uses them", () => {
  const [a1, a2, b1] = ["src/areas/a/pages/1", "src/areas/a/pages/2", "src/areas/b/pages/1"];
  const imports = {
    start: ["src/core/early"],
    [a1]: ["src/core/early", "src/blocks/list", "src/areas/a/record", "src/areas/a/private"],
    [a2]: ["src/areas/a/record", "src/areas/a/public"],
    [b1]: ["src/areas/a/public"],
  };
  const graph: Graph = new Map(Object.entries(imports).map(([file, now]) => [file, { now, later: [] }]));
  graph.set("src/blocks/list", { now: [], later: ["echarts"] });
  // `early` is left out because the start loads it, `private` because only one page uses it.
  // `record` serves two pages of area a and becomes that area's group. `public` is used from areas
  // a and b, so it moves to the blocks. `echarts` is only imported later and joins no group.
  assert.deepEqual(findGroups(graph, "start", [a1, a2, b1]), {
    blocks: ["src/blocks/list", "src/areas/a/public"],
    areas: new Map([["src/areas/a", ["src/areas/a/record"]]]),
  });
});

test("styles that old phones would drop are found", () => {
  const lines = (css: string) => tooNewStyles(css).map(({ line }) => line);
  for (const css of ["a:has(b) {}", "a:not(b, c) {}", "a { height: 100dvh }", "a { aspect-ratio: 1 }"])
    assert.deepEqual(lines(`/* one\ntwo */\n${css}`), [3], css);
  for (const css of ["/* :has(a) */", "a { transform: scale(2) }"]) assert.deepEqual(lines(css), [], css);
});
