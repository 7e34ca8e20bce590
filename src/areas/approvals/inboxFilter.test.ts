import assert from "node:assert/strict";
import { test } from "node:test";
import { inboxConditions } from "#areas/approvals/inboxFilter";

test("each list gets the conditions under its own names, without those that were emptied again", () => {
  const values = {
    ...{ EQ_processDefinitionKey: "", LIKE_bussinessBillNo: "%7%", LIKE_applyName: "%王%" },
    ...{ GTE_applyTime_date: 1, LTE_applyTime_date: 2 },
  };
  const { EQ_processDefinitionKey, ...filled } = values;
  assert.deepEqual(inboxConditions("CHECK", values), filled);
  assert.deepEqual(inboxConditions("SEND", values), {
    ...{ LIKE_bussinessBillNo: "%7%", LIKE_lastProcessOperName: "%王%" },
    ...{ GTE_occurTime_date: 1, LTE_occurTime_date: 2 },
  });
});
