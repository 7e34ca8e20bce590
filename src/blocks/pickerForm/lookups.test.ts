/** Dependent fields: what a late or failed lookup may still fill. */
import assert from "node:assert/strict";
import { test } from "node:test";
import { Lookups } from "#blocks/pickerForm/lookups";

type Days = { policy?: string | null; from?: string | null; to?: string | null };

const PATHS = ["policy", "from", "to"];
const REPLY = { policy: "p1", from: "05-01", to: "05-31" };

function start(replies: (Days | Error)[], record: Days = { policy: "p0", from: "04-01", to: "04-30" }) {
  const failures: unknown[] = [];
  const lookups = new Lookups({ record, render() {} }, (failure) => failures.push(failure));
  const load = async () => {
    const reply = replies.shift();
    if (reply instanceof Error) throw reply;
    return reply;
  };
  return { record, lookups, failures, replies, first: lookups.start(PATHS, load) };
}

test("a reply fills what is still blank, and keeps what the user has entered meanwhile", async () => {
  const { record, first } = start([REPLY]);
  assert.deepEqual({ ...record }, { policy: null, from: null, to: null });
  record.from = "05-10";
  await first;
  assert.deepEqual(record, { ...REPLY, from: "05-10" });
});

test("a failed lookup is repeated on demand and by the save, and never replaces a hand-made choice", async () => {
  for (const repeat of ["repeatFailed", "settle"] as const) {
    const { record, lookups, first, replies } = start([new Error("busy"), REPLY, REPLY]);
    await first;
    Object.assign(record, { from: "05-10", to: "05-12" });
    lookups[repeat]();
    assert.equal(await lookups.settle(), true);
    assert.deepEqual(record, { policy: "p1", from: "05-10", to: "05-12" });
    assert.equal(replies.length, 1);
  }
});

test("a lookup that keeps failing stops the save, unless the user has filled all its fields", async () => {
  const busy = () => new Error("busy");
  const { record, lookups, failures, first } = start([busy(), busy(), busy()]);
  await first;
  assert.equal(await lookups.settle(), false);
  Object.assign(record, REPLY);
  assert.equal(await lookups.settle(), true);
  assert.equal(failures.length, 2);
});

test("a save repeats all failed lookups at once, so that it waits for one time-out only", async () => {
  const lookups = new Lookups({ record: {}, render() {} }, () => {});
  const asked: string[] = [];
  const start = (path: string) =>
    lookups.start([path], async () => {
      asked.push(path);
      if (asked.length > 2) await new Promise(() => {});
      throw new Error("busy");
    });
  await Promise.all([start("grade"), start("applied")]);
  void lookups.settle();
  await new Promise(setImmediate);
  assert.deepEqual(asked, ["grade", "applied", "grade", "applied"]);
});

test("a record that is looked up replaces all of the one before, but no typed text that it lacks", () => {
  const record = { name: "泉城", taxNumber: "", phone: "", person: "老张" };
  const lookups = new Lookups({ record, render() {} }, () => {});
  lookups.fill({ name: "甲公司", taxNumber: "1", phone: "88", person: null });
  record.phone = "99";
  lookups.fill({ name: "乙公司", taxNumber: null, phone: "", person: undefined });
  assert.deepEqual(record, { name: "乙公司", taxNumber: "", phone: "99", person: "老张" });
  lookups.fill({ taxNumber: "2" });
  assert.equal(record.taxNumber, "2");
});
