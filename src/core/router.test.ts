import assert from "node:assert/strict";
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { test } from "node:test";
import { fileURLToPath } from "node:url";
import { router } from "#core/router";

const root = fileURLToPath(new URL("../..", import.meta.url));
const entries = Object.entries<string>(router);

const filesOf = (folder: string) =>
  readdirSync(join(root, folder), { recursive: true, encoding: "utf8" })
    // Tests may name a missing key on purpose.
    .filter((name) => /\.(ts|js|json|html)$/.test(name) && !name.endsWith(".test.ts"))
    .map((name) => join(folder, name));

/** A name that others begin with, "HTTP_VISIT" or "HTTP_VISIT_", speaks of a whole family of keys. */
const isFamily = (name: string) =>
  name.endsWith("_") || (!(name in router) && entries.some(([key]) => key.startsWith(`${name}_`)));

const keysIn = (file: string) =>
  (readFileSync(join(root, file), "utf8").match(/\bHTTP_\w+/g) ?? []).filter((name) => !isFamily(name));

test("every endpoint key that the code names has a path", () => {
  const withoutPath = new Set(["HTTP_CUSTOMERS_REFER_INFOAUTH"]);
  const paths = new Map(entries);
  const missing = [...filesOf("src"), ...filesOf("standin")].flatMap((file) =>
    keysIn(file)
      .filter((key) => !paths.get(key) && !withoutPath.has(key))
      .map((key) => `${key} in ${file}`),
  );
  assert.deepEqual(missing, []);
});

test("no area overwrites the key of another", () => {
  const declared = filesOf("src/core/endpoints").flatMap((file) =>
    [...readFileSync(join(root, file), "utf8").matchAll(/^ {2}(HTTP_\w+):/gm)].map((match) => match[1]),
  );
  assert.equal(declared.length, entries.length);
  assert.equal(new Set(declared).size, declared.length);
});

test("every path is a service and an operation below the base URL", () => {
  const areas =
    "zeb-base-ext|dynamic-object|visit|act|bpm|customer|kb|sales-target|cooperation-trade|analysis|message|order";
  const service = new RegExp(`^/?(solvane|zeb-base|reze-(${areas}))/`);
  const form = /^\/?[a-z-]+(\/{1,2}[A-Za-z0-9]+(-[A-Za-z0-9]+)*)+(\?[\w.]+=\w+)?$/;
  const wrong = entries.filter(([, path]) => path && !(service.test(path) && form.test(path)));
  assert.deepEqual(wrong, []);
});

test("operations share a path only where the service tells them apart by method or by their parameters", () => {
  const keysByPath = new Map<string, string[]>();
  for (const [key, path] of entries) keysByPath.set(path, [...(keysByPath.get(path) ?? []), key]);
  const shared = [...keysByPath].filter(([, keys]) => keys.length > 1).map(([path]) => path);
  assert.deepEqual(shared.sort(), [
    "reze-customer/customer/custtransfer-mgrs",
    "reze-sales-target/app/rpt-sale-analy/index-page-analy",
    "reze-visit/visit/records",
    "reze-visit/visit/records/app/getSubject",
    "zeb-base/base/customers",
    "zeb-base/base/customers/app/parentCusts",
  ]);
});
