import "#core/fakeStorage";
import assert from "node:assert/strict";
import { test } from "node:test";
import { deleteCustomer } from "#areas/customers/customer";
import { deleteTransfer } from "#areas/customers/transfer";
import { fakeService } from "#core/fakeService";

test("a delete that is refused inside a success fails", async () => {
  fakeService.answer = { body: { status: 500, message: "已被引用" } };
  await assert.rejects(deleteCustomer("c1"), { text: "已被引用" }, "customer");
  await assert.rejects(deleteTransfer({ id: "t1" }), { text: "已被引用" }, "transfer");
});
