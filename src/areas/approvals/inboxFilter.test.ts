import assert from "node:assert/strict";
import { test } from "node:test";
import { inboxFilter } from "#areas/approvals/inboxFilter";
import { requestOf } from "#blocks/filter/fakeFilter";

test("each list gets the filter values under its own keys, without the cleared ones", () => {
  const day = "2024-02-01";
  const midnight = new Date(2024, 1, 1).getTime();
  const chosen = {
    ...{ EQ_processDefinitionKey: "", LIKE_applyName: "王", LIKE_lastProcessOperName: "李" },
    ...{ GTE_applyTime_date: day, GTE_occurTime_date: day },
  };
  assert.deepEqual(requestOf(inboxFilter("CHECK"), chosen), {
    LIKE_applyName: "%王%",
    GTE_applyTime_date: midnight,
  });
  assert.deepEqual(requestOf(inboxFilter("SEND"), chosen), {
    LIKE_lastProcessOperName: "%李%",
    GTE_occurTime_date: midnight,
  });
});
