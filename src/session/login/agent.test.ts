import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { appContext } from "#core/config";
import { fakeService } from "#core/fakeService";
import { forgetShop, may } from "#core/shop";
import { zkmodels } from "#session/login/agent";

test("a dealer's rights are stored, or marked as unknown", async () => {
  const replies: unknown[] = [];
  fakeService.answer = { body: { data: { agentIndex: true } } };
  await zkmodels.queryAuths((reply) => replies.push(reply));
  assert.deepEqual(fakeService.last().query, { auths: appContext.autList.join(), iAgentId: "null" });
  assert.deepEqual(appContext.autData, { agentIndex: true });

  fakeService.answer = { status: 500, body: { message: "fault" } };
  await zkmodels.queryAuths("dealer1", (reply) => replies.push(reply));
  assert.equal(fakeService.last().query["iAgentId"], "dealer1");
  assert.equal(appContext.autData, 100);
  assert.deepEqual(replies, [{ data: { agentIndex: true } }]);
});

test("orders go to the dealer that the service has accepted", async () => {
  fakeService.answer = { body: { data: "agent7" } };
  await zkmodels.hotAgents("dealer1");
  assert.deepEqual(
    [appContext.userId, appContext.iAgentId, appContext.isAgentOrder],
    ["dealer1", "agent7", true],
  );
});

test("rights go with the session, even those that are still on their way", async () => {
  fakeService.answer = { body: { data: { agentBuyProduct: true } } };
  await zkmodels.queryAuths("");
  assert.equal(may("agentBuyProduct"), true);
  const late = zkmodels.queryAuths("");
  forgetShop();
  await late;
  assert.equal(may("agentBuyProduct"), false);
});
