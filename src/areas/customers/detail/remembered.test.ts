import assert from "node:assert/strict";
import { test } from "node:test";
import { rememberedQuery } from "#areas/customers/detail/remembered";

test("an opener is remembered for the same customer only", () => {
  const tagOf = (query: { customerId?: string; fromPageTag?: string }) =>
    rememberedQuery("client", query, ["fromPageTag"]).fromPageTag;
  assert.equal(tagOf({ customerId: "a", fromPageTag: "customerMap" }), "customerMap");
  assert.equal(tagOf({ customerId: "a" }), "customerMap");
  assert.equal(tagOf({}), "customerMap");
  assert.equal(tagOf({ customerId: "b" }), undefined);
  assert.equal(tagOf({ customerId: "b" }), undefined);
});
