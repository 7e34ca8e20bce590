import assert from "node:assert/strict";
import { test } from "node:test";
import { ServiceError } from "#core/service";

// The dialogs ask for it when they load.
Object.assign(globalThis, { matchMedia: () => ({ matches: true }) });
const { SaveThenSubmit } = await import("#blocks/saveThenSubmit");

interface Bill {
  id?: string;
  code?: string;
  name?: string | null;
  state?: string | number | null;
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
    read: (id) => call("read")({ id }),
  });
  return { block, calls, names: () => calls.map(([name]) => name) };
}

const offline = new ServiceError("network");
const refused = new ServiceError("business", { msg: "没有审批人" });

test("a bill is saved and submitted without any read", async () => {
  for (const [bill, names] of [
    [{ name: "甲" }, ["create", "submit"]],
    [{ id: "B1", name: "甲" }, ["update", "submit"]],
  ] as const) {
    const { block, calls, names: called } = saving({ id: "B1", code: "C1", name: null }, {});
    assert.deepEqual(await block.submit({ ...bill }), { id: "B1", code: "C1", name: "甲" });
    assert.deepEqual(called(), names);
    assert.deepEqual(calls[1]![1], { id: "B1", code: "C1", name: "甲" });
  }
});

test("if the service answers the id alone, the approval still gets the bill's code", async () => {
  const id = "1873649201849058931";
  for (const reply of [id, { id }, { id, code: null }]) {
    const { block, calls } = saving(reply, { id, code: "C1" }, {});
    await block.submit({ name: "甲" });
    assert.deepEqual(calls.slice(1), [
      ["read", { id }],
      ["submit", { id, code: "C1", name: "甲" }],
    ]);
  }
});

test("if the new bill can't be read, the next try goes on with it", async () => {
  const { block, calls } = saving({ id: "B1" }, offline, { id: "B1", code: "C1" }, undefined, {});
  await assert.rejects(block.submit({ name: "甲" }), offline);
  const bill = { id: "B1", code: "C1", name: "乙" };
  assert.deepEqual(await block.submit({ name: "乙" }), bill);
  assert.deepEqual(calls.slice(3), [
    ["update", bill],
    ["submit", bill],
  ]);
});

test("after a refused start, what the form shows is saved under the same id, and no row is added twice", async () => {
  const stored = { id: "B1", code: "C1", rows: [{ id: "R1" }] };
  const { block, calls } = saving(stored, refused, stored, { id: "B1" }, {});
  const rows = [{ persistStatus: "new" }];
  await assert.rejects(block.submit({ name: "甲", rows }), refused);
  await block.submit({ name: "乙", rows });
  const changed = { id: "B1", code: "C1", name: "乙", rows: [{ id: "R1", persistStatus: "upd" }] };
  assert.deepEqual(calls.slice(3), [
    ["update", changed],
    ["submit", changed],
  ]);
  assert.deepEqual(
    calls.map(([name]) => name),
    ["create", "submit", "read", "update", "submit"],
  );
});

test("after a start without an answer, the bill's state decides", async () => {
  for (const [title, states, outcome, last] of [
    ["it has arrived", ["1"], undefined, "read"],
    ["it has arrived and was decided on", [2], undefined, "read"],
    ["it has not arrived", ["0"], offline, "read"],
    ["the state can't be read", [offline], /未能确认/, "read"],
    ["the record doesn't tell", [null], /未能确认/, "read"],
    ["the state can't be read at the next try either", [offline, offline], /未能确认/, "read"],
    ["it has not arrived before the next try", [0, 0], undefined, "submit"],
  ] as const) {
    const replies = states.map((state) => (state instanceof Error ? state : { state }));
    const { block, names } = saving({ id: "B1", code: "C1" }, offline, ...replies, { id: "B1" }, {});
    const bill: Bill = { name: "甲" };
    let submission = block.submit(bill);
    if (states.length > 1) {
      await assert.rejects(submission, title);
      submission = block.submit(bill);
    }
    await (outcome ? assert.rejects(submission, outcome, title) : submission);
    assert.equal(names().at(-1), last, title);
    assert.equal(names().filter((name) => name === "create").length, 1, title);
  }
});

test("a reply without an id submits nothing, and the next try saves again", async () => {
  for (const [reply, text] of [
    [{ message: "名称重复" }, "名称重复"],
    [{}, "保存失败"],
    [undefined, "保存失败"],
  ] as const) {
    const { block, names } = saving(reply, { id: "B2", code: "C2" }, {});
    const bill: Bill = {};
    await assert.rejects(block.submit(bill), { name: "ServiceError", text });
    await block.submit(bill);
    assert.deepEqual(names(), ["create", "create", "submit"]);
  }
});

test("a change may be answered by nothing, or by the id alone", async () => {
  for (const reply of [{}, null, "B1"]) {
    const { block, names } = saving(reply, {});
    assert.deepEqual(await block.submit({ id: "B1", code: "C1" }), { id: "B1", code: "C1" });
    assert.deepEqual(names(), ["update", "submit"]);
  }
});
