import assert from "node:assert/strict";
import { test } from "node:test";
import { modulesFor, openingOf } from "#areas/home/modules";

const opened = (pageId: string, role = {}) => {
  const { page, query } = openingOf({ pageId }, role) ?? {};
  return page && [page.replace("pages/", ""), ...(query ? [query] : [])];
};

test("every tile of the catalogue leads to a page", () => {
  const groups = modulesFor({ roleType: "09" });
  const modules = groups.flatMap((group) => group.modules);
  assert.equal(modules.length, 11);
  for (const module of modules) assert.ok(openingOf(module, { roleCode: "0001" }), module.contentData);
  assert.deepEqual(modulesFor({ roleType: "06" }), []);
  assert.deepEqual(modulesFor({ roleType: "" }), groups);
});

test("reports and rankings are another page for each role", () => {
  const cases: [id: string, roleCode: string, roleType: string, page: string | undefined][] = [
    ["710", "0001", "01", "saleBussRank"],
    ["710", "0002", "02", "saleBussRank"],
    ["710", "0002", "05", "saleAreaRank"],
    ["710", "0003", "02", "saleAreaRank"],
    ["710", "0005", "03", "saleAreaRank"],
    ["710", "G09", "09", undefined],
    ["210", "0001", "01", "targreport"],
    ["210", "0002", "02", "saletargreportMarket"],
    ["210", "0003", "02", "saletargreportlarge"],
    ["210", "0005", "03", undefined],
  ];
  for (const [id, roleCode, roleType, page] of cases)
    assert.equal(opened(id, { roleCode, roleType })?.[0], page, `${id} ${roleCode} ${roleType}`);
});

test("lists get their kind and their back target in the query", () => {
  assert.deepEqual(opened("110"), ["varnholt/clientele", { type: "33" }]);
  assert.deepEqual(opened("114"), ["clienteleRetail?listType=retailClientType", { type: "34" }]);
  assert.deepEqual(opened("810"), ["posterminal"]);
  assert.deepEqual(opened("611"), ["examineSubmit?from=MoreWorkModule"]);
  assert.deepEqual(opened("912"), ["vhactivitylist", { activityTypeCode: "03" }]);
  assert.equal(opened("constructor"), undefined);
  const activityType = { activityTypeId: "a1", policyTypeCode: "p1" };
  const opening = openingOf({ pageId: "", activityType }, {});
  assert.deepEqual(opening, { page: "pages/vhactivitylist", query: activityType });
});
