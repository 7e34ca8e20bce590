import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { AccuracyQuery } from "#areas/plans/accuracy";
import { BRANCH, REGION, SALESMAN } from "#areas/plans/level";

const chosen = (...values: string[]) => values.map((value) => ({ value, name: `name of ${value}` }));
const row = { planPeriodId: "P1", planWeekCode: "2", baseCode: "1201" };

const assertSends = ({ params }: AccuracyQuery, fields: object) =>
  assert.deepEqual(params, { ...params, ...fields });

test("the first row pins week and base until the filter names others", () => {
  const query = new AccuracyQuery(SALESMAN);
  query.read({});
  const first = {
    planPeriodId: "",
    planWeekCode: "",
    inOrOut: "",
    prodlineId: "",
    brandId: "",
    categoryId: "",
  };
  assert.deepEqual(query.params, first);

  query.pin(row, "own");
  query.read({}, "G1");
  assert.deepEqual(query.params, { ...first, ...row, inOrOut: "in", deptId: "own", cmaterialCode: "G1" });

  query.read({ week: chosen("P2,4"), baseCode: chosen("1", "1301"), cmaterialCode: chosen("G2") }, "G1");
  assert.equal(query.params.cmaterialCode, "G2");
  query.read({});
  assertSends(query, {
    planPeriodId: "P2",
    planWeekCode: "4",
    baseCode: "1,1301",
    cmaterialCode: "",
  });
});

test("a region narrows to a department or a salesman, and a reply overwrites neither that nor the side", () => {
  const query = new AccuracyQuery(REGION);
  query.params.inOrOut = "out";
  query.read({ deptId: chosen("D1") });
  query.pin(row, "own");
  assert.equal(query.level, BRANCH);
  assertSends(query, { inOrOut: "out", deptId: "D1", deptIdName: "name of D1" });

  query.read({ deptId: chosen("D1"), personId: chosen("S1") });
  assert.equal(query.level, SALESMAN);
  query.read({});
  assert.equal(query.level, REGION);
  assertSends(query, { deptId: "", deptIdName: "", personId: "", personIdName: "" });
});
