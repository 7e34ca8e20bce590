import assert from "node:assert/strict";
import { test } from "node:test";
import { SaveThenSubmit } from "#blocks/saveThenSubmit";
import { ServiceError } from "#core/service";

interface Bill {
  id?: string;
  name?: string | null;
  rows?: { id?: string; persistStatus?: string }[];
}

/** Each call takes the next reply; an error among them is thrown. */
function saving(...replies: unknown[]) {
  const calls: [string, Bill][] = [];
  const call = (name: string) => async (bill: Bill) => {
    calls.push([name, structuredClone(bill)]);
    const reply = replies.shift();
    if (reply instanceof Error) throw reply;
    return reply as Bill;
  };
  const block = new SaveThenSubmit<Bill>({
    create: call("create"),
    update: call("update"),
    submit: call("submit"),
  });
  return { block, calls, names: () => calls.map(([name]) => name) };
}

const offline = new ServiceError("network");

test("after a failed start, an unchanged bill is only submitted again", async () => {
  const { block, names } = saving({ id: "B1" }, offline, {});
  const bill: Bill = { name: "甲" };
  await assert.rejects(block.submit(bill), offline);
  assert.equal((await block.submit(bill)).id, "B1");
  assert.deepEqual(names(), ["create", "submit", "submit"]);
});

test("after a failed start, changes are saved under the same id and no row is added twice", async () => {
  const rows = [
    { id: "R1", persistStatus: "new" },
    { id: "R0", persistStatus: "fdel" },
  ];
  const { block, calls } = saving({ id: "B1", name: null, rows }, offline, { id: "B1" }, {});
  const bill: Bill = { name: "甲", rows: [{ persistStatus: "new" }] };
  await assert.rejects(block.submit(bill));
  bill.name += "乙";
  await block.submit(bill);
  const changed = { id: "B1", name: "甲乙", rows: [{ id: "R1", persistStatus: "nrm" }] };
  assert.deepEqual(calls.slice(2), [
    ["update", changed],
    ["submit", changed],
  ]);
});

test("a bill that is built anew for each try keeps its id, also after a plain save", async () => {
  const { block, calls } = saving({ id: "B1" }, { id: "B1" }, {});
  await block.save({ name: "甲" });
  await block.submit({ name: "乙" });
  assert.deepEqual(
    calls.map(([name, { id }]) => [name, id]),
    [
      ["create", undefined],
      ["update", "B1"],
      ["submit", "B1"],
    ],
  );
});

test("a refusal or a reply without an id submits nothing, and the next try saves again", async () => {
  for (const [reply, text] of [
    [{ status: 500, message: "名称重复", id: "B1" }, "名称重复"],
    [{ status: "501", id: "B1" }, "保存失败"],
    [{}, "保存失败"],
    [undefined, "保存失败"],
  ] as const) {
    const { block, names } = saving(reply, { id: "B2" }, {});
    const bill: Bill = {};
    await assert.rejects(block.submit(bill), { name: "ServiceError", text });
    await block.submit(bill);
    assert.deepEqual(names(), ["create", "create", "submit"]);
  }
});

test("a plain save needs no id in its reply, but a submission after it does", async () => {
  const { block, names } = saving({}, {});
  const bill: Bill = {};
  await block.save(bill);
  await assert.rejects(block.submit(bill), { text: "保存失败" });
  assert.ok(!names().includes("submit"));
});
