import assert from "node:assert/strict";
import { existsSync, readdirSync, readFileSync } from "node:fs";
import { test } from "node:test";
import { icon, picture } from "#screen/icons";

const sources = readdirSync("src", { recursive: true, encoding: "utf8" })
  .filter((file) => file.endsWith(".ts") && !file.endsWith(".test.ts"))
  .map((file) => ({ file, text: readFileSync(`src/${file}`, "utf8") }));

/** What the pattern's first group finds in the source, each with its file. */
const named = (pattern: RegExp) =>
  sources.flatMap(({ file, text }) =>
    [...text.matchAll(pattern)].map((match) => ({ file, name: match[1]! })),
  );

test("every icon that a screen names is in the icon font", () => {
  const font = new Set(
    readdirSync("node_modules/framework7-icons/svg").map((file) => file.replace(".svg", "")),
  );
  const names = [
    ...named(/\bicon\("([^"]+)"/g),
    ...named(/\bicon: "([\w-]+)"/g),
    ...named(/^ {2}"?([\w-]+)"?: "\w+",$/gm).filter(({ file }) => file === "screen/icons.ts"),
  ];
  assert.ok(names.length > 50);
  const missing = names.filter(({ name }) => !font.has(String(icon(name).values.at(-1))));
  assert.deepEqual(missing, []);
});

test("every picture that the source names exists", () => {
  const names = [
    ...named(/\bpicture\("([^"]+)"\)/g),
    ...named(/["'`](?:\.\/)?(img\/[^"'`$]+\.\w+)["'`]/g),
    ...named(/\bpicture: "([^"]+)"/g),
  ];
  assert.ok(names.length > 5);
  assert.deepEqual(
    names.filter(({ name }) => !existsSync(picture(name))),
    [],
  );
});

test("a stored picture address resolves to its drawing; pictures used outside the app stay bitmaps", () => {
  for (const [name, address] of [
    ["no-network", "img/no-network.svg"],
    ["img/nopic.jpg", "img/nopic.svg"],
    ["./img/error-img.png", "./img/error-img.svg"],
    ["img/jingxiaobig-ios.png", "img/jingxiaobig-ios.png"],
    ["img/logo/logo_144.png", "img/logo/logo_144.png"],
  ] as const) {
    assert.equal(picture(name), address);
    assert.ok(existsSync(address), address);
  }
});
