import assert from "node:assert/strict";
import { test } from "node:test";
import { cache } from "#core/cache";

test("entries are removed one by one, by list or all together", () => {
  for (const name of ["address", "invoice", "codeList", ",odd", "toString"]) cache.set(name, name);
  cache.del("address,invoice,absent");
  assert.equal(cache.get("address"), undefined);
  assert.equal(cache.get("invoice"), undefined);
  assert.equal(cache.get("codeList"), "codeList");
  cache.del(",odd");
  assert.equal(cache.get(",odd"), undefined);
  cache.clear();
  assert.equal(cache.get("codeList"), undefined);
  assert.equal(cache.get("toString"), undefined);
});
