import assert from "node:assert/strict";
import { test } from "node:test";
import { customerFilter } from "#areas/customers/customerFilter";
import { requestOf } from "#blocks/filter/fakeFilter";

test("each choice goes out under the service's name for it, and an unset one as empty", () => {
  const chosen = { agentType: "t1,t2", agentMarket: "market", agentBrand: "brand", agentLine: "line" };
  assert.deepEqual(requestOf(customerFilter.commonClientType, chosen), {
    channelTypeIds: "t1,t2",
    marketAreaIds: "market",
    brandIds: "brand",
    prodlineIds: "line",
    staffUserIds: "",
  });
  assert.deepEqual(requestOf(customerFilter.retailClientType), { channelTypeIds: "", marketAreaIds: "" });
});

test("prospects name their salesman otherwise, and applications filter by state", () => {
  assert.deepEqual(requestOf(customerFilter.potentialClientType, { agentSalesman: "p1" }), {
    channelTypeIds: "",
    marketAreaIds: "",
    salesManIds: "p1",
  });
  assert.deepEqual(requestOf(customerFilter.applyClientType, { applyStatus: "1,2" }), {
    channelTypeIds: "",
    state: "1,2",
  });
});
