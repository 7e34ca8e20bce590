import assert from "node:assert/strict";
import { test } from "node:test";
import { ServiceError } from "#core/service";

// The dialogs ask for it when they load.
Object.assign(globalThis, { matchMedia: () => ({ matches: true }) });
const { SaveThenSubmit } = await import("#blocks/saveThenSubmit");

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
    readState: async (id) => (await call("readState")({ id })) as unknown as string,
  });
  return { block, calls, names: () => calls.map(([name]) => name) };
}

const offline = new ServiceError("network");
const refused = new ServiceError("business", { msg: "没有审批人" });

test("after a refused start, an unchanged bill is only submitted again, also if it was built anew", async () => {
  const { block, calls, names } = saving({ id: "B1", code: "C1" }, refused, {});
  await assert.rejects(block.submit({ name: "甲" }), refused);
  await block.submit({ name: "甲" });
  assert.deepEqual(names(), ["create", "submit", "submit"]);
  assert.deepEqual(calls.at(-1)![1], { id: "B1", code: "C1", name: "甲" });
});

test("after a start without an answer, the bill's state decides", async () => {
  for (const [title, states, outcome, last] of [
    ["it has arrived", ["1"], undefined, "readState"],
    ["it has arrived and was decided on", [2], undefined, "readState"],
    ["it has not arrived", ["0"], offline, "readState"],
    ["the state can't be read", [offline], /未能确认/, "readState"],
    ["the record doesn't tell", [null], /未能确认/, "readState"],
    ["the state can't be read at the next try either", [offline, offline], /未能确认/, "readState"],
    ["it has arrived before the next try", [offline, "1"], undefined, "readState"],
    ["it has not arrived before the next try", [0, 0], undefined, "submit"],
  ] as const) {
    const { block, names } = saving({ id: "B1" }, offline, ...states, {});
    const bill: Bill = { name: "甲" };
    let submission = block.submit(bill);
    if (states.length > 1) {
      await assert.rejects(submission, title);
      submission = block.submit(bill);
    }
    await (outcome ? assert.rejects(submission, outcome, title) : submission);
    assert.equal(names().at(-1), last, title);
    assert.equal(names().filter((name) => name === "create" || name === "update").length, 1, title);
  }
});

test("once a start went unanswered, a later refusal doesn't prove that the bill is free", async () => {
  const { block, names } = saving({ id: "B1" }, offline, 0, 0, refused, 1);
  await assert.rejects(block.submit({ name: "甲" }), offline);
  await block.submit({ name: "甲" });
  assert.deepEqual(names(), ["create", "submit", "readState", "readState", "submit", "readState"]);
});

test("after a failed start, changes are saved under the same id and no row is added twice", async () => {
  const rows = [
    { id: "R1", persistStatus: "new" },
    { id: "R0", persistStatus: "fdel" },
  ];
  const { block, calls } = saving({ id: "B1", name: null, rows }, refused, 0, { id: "B1" }, {});
  const bill: Bill = { name: "甲", rows: [{ persistStatus: "new" }] };
  await assert.rejects(block.submit(bill));
  bill.name += "乙";
  await block.submit(bill);
  const changed = { id: "B1", name: "甲乙", rows: [{ id: "R1", persistStatus: "nrm" }] };
  assert.deepEqual(calls.slice(3), [
    ["update", changed],
    ["submit", changed],
  ]);
});

test("after a refused start, changes aren't saved while the bill's state is unknown", async () => {
  const { block, names } = saving({ id: "B1" }, refused, offline);
  await assert.rejects(block.submit({ name: "甲" }), refused);
  await assert.rejects(block.submit({ name: "乙" }), /未能确认/);
  assert.deepEqual(names(), ["create", "submit", "readState"]);
});

test("after a refused start, changes are saved to a record that doesn't tell its state", async () => {
  const { block, names } = saving({ id: "B1" }, refused, null, { id: "B1" }, {});
  await assert.rejects(block.submit({ name: "甲" }), refused);
  await block.submit({ name: "乙" });
  assert.deepEqual(names(), ["create", "submit", "readState", "update", "submit"]);
});

test("an edited bill is only written to while it is free", async () => {
  for (const [state, calls] of [
    [0, ["readState", "update", "submit"]],
    [1, ["readState"]],
    ["2", ["readState"]],
    [offline, ["readState"]],
  ] as const) {
    const { block, names } = saving(state, { id: "B1" }, {});
    const submission = block.submit({ id: "B1", name: "甲" });
    await (calls.length > 1 ? submission : assert.rejects(submission, ServiceError));
    assert.deepEqual(names(), calls);
  }
});

test("a bill that is built anew for each try keeps its id", async () => {
  const { block, calls } = saving({ id: "B1" }, refused, 0, { id: "B1" }, {});
  await assert.rejects(block.submit({ name: "甲" }));
  await block.submit({ name: "乙" });
  assert.deepEqual(
    calls.map(([name, { id }]) => [name, id]),
    [
      ["create", undefined],
      ["submit", "B1"],
      ["readState", "B1"],
      ["update", "B1"],
      ["submit", "B1"],
    ],
  );
});

test("after a change whose save went unanswered, undoing the change saves once more", async () => {
  const { block, names } = saving({ id: "B1" }, refused, 0, offline, 0, { id: "B1" }, {});
  await assert.rejects(block.submit({ name: "甲" }), refused);
  await assert.rejects(block.submit({ name: "乙" }), offline);
  await block.submit({ name: "甲" });
  const writes = names().filter((name) => name !== "readState");
  assert.deepEqual(writes, ["create", "submit", "update", "update", "submit"]);
});

test("a reply without an id submits nothing, and the next try saves again", async () => {
  for (const [reply, text] of [
    [{ message: "名称重复" }, "名称重复"],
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
