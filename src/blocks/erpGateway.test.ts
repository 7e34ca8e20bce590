import assert from "node:assert/strict";
import { test } from "node:test";
import { erpQuery, erpWrite } from "#blocks/erpGateway";
import { fakeService } from "#core/fakeService";

test("a failure is told in the ERP system's words, wherever they stand", async () => {
  const cases: [body: object, text: string][] = [
    [{ respmsg: "额度不足", message: "error" }, "额度不足"],
    [{ respmsg: '{"msg":"订单已关闭"}' }, "订单已关闭"],
    [{ respmsg: "{not json" }, "{not json"],
    [{ respmsg: null, message: "网关异常" }, "网关异常"],
    [{}, ""],
  ];
  for (const [body, text] of cases) {
    fakeService.answer = { status: 500, body };
    await assert.rejects(erpQuery("adjustquery", {}), { name: "ServiceError", text });
  }
});

test("the code 999 is a refusal, but not of an inquiry, and no other code is", async () => {
  fakeService.answer = { body: { respcode: "999", respmsg: "单据已锁定" } };
  await assert.rejects(erpWrite("adjpromote", {}), { text: "单据已锁定" });
  await assert.rejects(erpQuery("tariffquery", {}), { text: "单据已锁定" });
  assert.equal(await erpQuery("pricequery", {}), undefined);
  fakeService.answer = { body: { respcode: "998", respdata: [2] } };
  assert.deepEqual(await erpWrite("adjpromote", {}), [2]);
});
