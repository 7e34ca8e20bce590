import assert from "node:assert/strict";
import { test } from "node:test";
import { Saving, type SavingSettings } from "#core/saving";
import { ServiceError } from "#core/service";

interface Route {
  id?: string;
  name?: string;
  stops?: { id?: string | number; shop: string; persistStatus?: string }[];
}

const lost = new ServiceError("timeout");
const refused = new ServiceError("business", { msg: "名称重复" });

/** `answers` are those of the saves, and `stored` is what the service has by the time it is asked. */
function form(stored: object, ...answers: unknown[]) {
  return formWith({}, stored, ...answers);
}

function formWith(settings: SavingSettings<Route>, stored: object, ...answers: unknown[]) {
  const sent: Route[] = [];
  let reads = 0;
  const read = async () => {
    reads++;
    return stored;
  };
  const saving = new Saving<Route>({ read, find: read, ...settings });
  const save = (route: Route) =>
    saving.send(route, async (body) => {
      sent.push(structuredClone(body));
      const answer = answers.shift();
      if (answer instanceof Error) throw answer;
      return answer;
    });
  return { save, sent, reads: () => reads };
}

const shop = (name: string, status = "new", id?: string) => ({
  ...(id && { id }),
  shop: name,
  persistStatus: status,
});
const route = (...stops: Required<Route>["stops"]): Route => ({ id: "R1", stops });

test("rows that an earlier save has added take their stored ids, and go if they are gone from the form", async () => {
  const stored = { id: "R1", stops: [{ id: 11 }, { id: 13, persistStatus: "nrm" }, { id: 12 }, null] };
  const { save, sent, reads } = form(stored, lost, {}, {});
  await assert.rejects(save(route(shop("甲", "upd", "11"), shop("乙"), shop("丙"))), lost);
  await save(route(shop("甲", "upd", "11"), shop("乙")));
  await save(route(shop("甲", "fdel", "11"), shop("乙"), shop("丙"), shop("丁")));
  assert.equal(reads(), 2);
  assert.deepEqual(sent.slice(1), [
    route(shop("甲", "upd", "11"), { ...shop("乙", "upd"), id: 13 }, {
      id: 12,
      persistStatus: "fdel",
    } as never),
    route(
      shop("甲", "fdel", "11"),
      { ...shop("乙", "upd"), id: 13 },
      { ...shop("丙", "upd"), id: 12 },
      shop("丁"),
    ),
  ]);
});

test("a list that is sent under two names takes the ids under both", async () => {
  const { save, sent } = form({ id: "R1", stops: [{ id: "11" }] }, lost, {});
  const stops = [shop("甲")];
  const twice = { id: "R1", stopsList: stops, stops } as Route;
  await assert.rejects(save(twice), lost);
  await save(twice);
  const stored = [shop("甲", "upd", "11")];
  assert.deepEqual(sent[1], { id: "R1", stopsList: stored, stops: stored });
});

test("a bill that is submitted anew keeps its number, and has the rows of the former one once", async () => {
  const { save, sent } = form({ id: "B2", code: "XY2", stops: [{ id: "21" }] }, { id: "B2" }, {});
  const again = { id: "", persistStatus: "new", code: "", stops: [shop("甲", "upd", "11")] };
  await save(again);
  await save(again);
  assert.deepEqual(sent[1], {
    id: "B2",
    persistStatus: "upd",
    code: "XY2",
    stops: [shop("甲", "upd", "21")],
  });
});

test("a row that an earlier save has deleted isn't deleted again, and is new if the form shows it again", async () => {
  const stays = shop("乙", "nrm", "12");
  for (const answer of [lost, {}]) {
    const { save, sent } = form({ id: "R1", stops: [{ id: "12" }] }, answer, {}, {});
    await save(route(shop("甲", "fdel", "11"), stays)).catch(() => {});
    await save(route(shop("甲", "fdel", "11"), stays));
    await save(route(shop("甲", "nrm", "11"), stays));
    assert.deepEqual(sent.slice(1), [route(stays), route({ ...shop("甲"), id: undefined }, stays)]);
  }
});

test("rows that may stand in a record only once take the ids of their likes, and the service's own fields stay", async () => {
  const stored = {
    id: "B1",
    status: "自由",
    name: "甲",
    stops: [
      { id: "11", shop: "甲" },
      { id: "12", shop: "乙" },
    ],
  };
  const settings = { rowKey: (row: { shop: string }) => row.shop, sendsAll: true };
  const { save, sent } = formWith(settings, stored, { id: "B1" }, {});
  await save({ name: "甲", stops: [shop("甲"), shop("乙")] });
  await save({ name: "", stops: [shop("丙"), shop("乙")] });
  assert.deepEqual(sent[1], {
    ...{ id: "B1", status: "自由", name: "" },
    stops: [shop("丙"), shop("乙", "upd", "12"), shop("甲", "fdel", "11")],
  });
});

test("a service that replaces all rows gets new ones, and deletes those that are stored by then", async () => {
  const { save, sent } = formWith({ replacesRows: true }, { id: "R1", stops: [{ id: "12" }] }, lost, {});
  const replaced = route(shop("甲", "fdel", "11"), shop("甲"));
  await assert.rejects(save(replaced), lost);
  await save(replaced);
  assert.deepEqual(sent[1], route(shop("甲"), { id: "12", persistStatus: "fdel" } as never));
});

test("the stored record is read only if something could be added or deleted twice", async () => {
  const withNewRow = route(shop("甲"));
  for (const [title, record, answer, reads] of [
    ["refused", withNewRow, refused, 0],
    ["unanswered, no new rows", route(shop("甲", "upd", "11")), lost, 0],
    ["unanswered", withNewRow, lost, 1],
    ["unanswered, without marks", route({ shop: "甲" }), lost, 0],
    ["answered", withNewRow, { id: "R1", stops: [{ id: "11" }] }, 1],
    ["answered, no new rows", route(shop("甲", "upd", "11")), { id: "R1" }, 0],
  ] as const) {
    const { save, reads: read } = form({}, answer, {});
    await save(record).catch(() => {});
    await save(record);
    assert.equal(read(), reads, title);
  }
});

test("a new record of which there can be only one is saved under the id that it has by now", async () => {
  const { save, sent } = form({ id: "R7" }, lost, { id: "R7" }, {});
  await assert.rejects(save({ name: "甲" }), lost);
  await save({ name: "乙" });
  await save({ name: "丙" });
  assert.deepEqual(sent, [{ name: "甲" }, { id: "R7", name: "乙" }, { id: "R7", name: "丙" }]);
});
