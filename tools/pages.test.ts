import assert from "node:assert/strict";
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { test } from "node:test";
import { findPages } from "./pages";

test("pages have their address from below the area, and no two share one", () => {
  const source = mkdtempSync(join(tmpdir(), "pages-"));
  const add = (file: string) => {
    mkdirSync(dirname(join(source, file)), { recursive: true });
    writeFileSync(join(source, file), "");
  };
  const addresses = () => {
    const { live, compact } = findPages(source);
    return [live, compact].map((pages) => pages.map(({ address }) => address));
  };
  try {
    for (const page of ["a/pages/one.ts", "a/pages/deep/two.ts", "b/corpPages/one.ts", "b/min/pages/one.ts"])
      add(page);
    for (const other of [
      "a/records.ts",
      "a/pages/one.test.ts",
      "a/pages/_shared.ts",
      "b/pages/_parts/row.ts",
    ])
      add(other);
    assert.deepEqual(addresses(), [["pages/deep/two", "pages/one", "corpPages/one"], ["pages/one"]]);
    add("b/pages/one.ts");
    assert.throws(addresses, /a\/pages\/one\.ts and .*b\/pages\/one\.ts/);
  } finally {
    rmSync(source, { recursive: true });
  }
});
