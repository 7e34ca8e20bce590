import assert from "node:assert/strict";
import { test } from "node:test";
import { type EndRule, Paging, type PagingSettings } from "#blocks/list/paging";
import type { Batch, Listing } from "#blocks/list/source";
import { detachedHost } from "#screen/detachedHost";

interface Row {
  id: number;
}
type Asked = { page: number; name: string; answer: (batch: Batch<Row>) => void; fail: () => void };

const rowsFrom = (first: number, count: number): Row[] =>
  Array.from({ length: count }, (_, index) => ({ id: first + index }));

/** A list whose pages of 10 the test answers by hand, in the order it likes. */
function begin(settings: Partial<PagingSettings<Row>> = {}) {
  const asked: Asked[] = [];
  const host = { ...detachedHost };
  let name = "a";
  const listing = (of: string): Listing<Row> => ({
    size: 10,
    fetchPage: (page) =>
      new Promise((answer, fail) => asked.push({ page, name: of, answer, fail: () => fail(new Error()) })),
  });
  const list = new Paging<Row>(host, { load: () => listing(name), ...settings });
  const settle = () => new Promise((done) => setImmediate(done));
  return {
    list,
    host,
    asked,
    /** The conditions of the next load from the first page. */
    name(next: string) {
      name = next;
    },
    /** The requests so far, by conditions and page. */
    trail: () => asked.map((request) => request.name + request.page).join(" "),
    async answer(rows: Row[], total?: number, at = -1) {
      await settle();
      asked.at(at)!.answer({ rows, total });
      await settle();
    },
    async fail() {
      await settle();
      asked.at(-1)!.fail();
      await settle();
    },
    ids: () => list.rows.map(({ id }) => id),
  };
}

test("only the newest request's reply is shown", async () => {
  const { list, name, answer, ids, trail, asked, host } = begin();
  void list.reload();
  await answer(rowsFrom(0, 10));
  void list.more();
  name("b");
  void list.reload();
  name("c");
  void list.reload();
  await answer(rowsFrom(300, 10), undefined, 3);
  await answer(rowsFrom(200, 10), undefined, 2);
  await answer(rowsFrom(10, 10), undefined, 1);
  assert.equal(trail(), "a0 a1 b0 c0");
  assert.deepEqual(ids()[0], 300);
  assert.equal(list.rows.length, 10);

  void list.more();
  host.released = true;
  await answer(rowsFrom(310, 10));
  assert.equal(asked.length, 5);
  assert.equal(list.rows.length, 10, "a list that has gone takes nothing more");
});

test("a further page waits while anything loads, and uses the first page's conditions", async () => {
  const { list, name, answer, trail } = begin();
  void list.more();
  void list.reload();
  void list.more();
  await answer(rowsFrom(0, 10));
  name("b");
  void list.more();
  void list.more();
  await answer(rowsFrom(10, 10));
  void list.more();
  await answer(rowsFrom(20, 10));
  assert.equal(trail(), "a0 a1 a2");
});

test("a failed page is retried, never skipped, and doesn't end the list", async () => {
  const { list, answer, fail, ids, trail, name } = begin();
  void list.reload();
  await fail();
  assert.equal(list.failed, "first");
  assert.equal(list.isEmpty, false, "a failure is not an empty list");
  void list.retry();
  await answer(rowsFrom(0, 10));
  void list.more();
  await fail();
  assert.equal(list.failed, "more");
  void list.more();
  await fail();
  void list.retry();
  await answer(rowsFrom(10, 10));
  assert.equal(list.failed, undefined);
  assert.equal(trail(), "a0 a0 a1 a1 a1");

  name("b");
  void list.reload();
  await fail();
  assert.deepEqual(ids(), [...Array(20).keys()], "the rows stay");
  void list.more();
  assert.equal(list.failed, "first", "scrolling loads nothing under the old conditions");
  void list.retry();
  await answer(rowsFrom(50, 3));
  assert.equal(trail(), "a0 a0 a1 a1 a1 b0 b0");
  assert.deepEqual(ids(), [50, 51, 52]);
});

test("the rows of a former filter go when the request for the new one fails", async () => {
  const { list, answer, fail, ids } = begin();
  void list.reload();
  await answer(rowsFrom(0, 2), 2);
  void list.reload();
  await fail();
  assert.deepEqual([ids(), list.total], [[0, 1], 2]);
  list.isOutdated = true;
  void list.reload();
  await fail();
  assert.deepEqual([ids(), list.total, list.failed], [[], undefined, "first"]);
});

test("the end of the list, by each rule", async () => {
  // The sizes of the pages that come, the total, and after how many of them the list has ended.
  const cases: [rule: EndRule | undefined, sizes: number[], total: number | undefined, ended: number][] = [
    ["total", [10, 10, 3], 23, 3],
    ["total", [10], 10, 1],
    ["total", [10, 9, 3], 23, 3],
    ["loaded", [10, 8, 2], 20, 3],
    ["loaded", [10, 0], 20, 2],
    ["loaded", [10, 10, 4], undefined, 3],
    [undefined, [10, 10], 20, 2],
    [undefined, [10, 10, 4], undefined, 3],
    ["short", [10, 10, 0], undefined, 3],
    ["empty", [10, 4, 0], undefined, 3],
    ["never", [10, 4, 0], 14, Number.POSITIVE_INFINITY],
    ["never", [0], 0, 1],
  ];
  for (const [end, sizes, total, ended] of cases) {
    const { list, answer } = begin({ end });
    let first = 0;
    for (const [index, size] of sizes.entries()) {
      void (index === 0 ? list.reload() : list.more());
      await answer(rowsFrom(first, size), total);
      first += size;
      assert.equal(list.hasEnded, index + 1 >= ended, `${end} ${sizes} after page ${index + 1}`);
    }
  }
});

test("a service that ignores the page number ends the list by repeating its first page", async () => {
  for (const end of ["empty", "short", "loaded"] as const) {
    const { list, answer, ids } = begin({ end });
    void list.reload();
    await answer(rowsFrom(0, 10));
    void list.more();
    await answer(rowsFrom(0, 10));
    assert.deepEqual([ids().length, list.hasEnded], [10, true], end);
  }
});

test("records that move between pages are neither doubled nor skipped", async () => {
  const { list, answer, ids, trail } = begin();
  void list.reload();
  await answer(rowsFrom(0, 10), 30);
  void list.more();
  await answer(rowsFrom(8, 10), 30);
  assert.deepEqual(ids(), [...Array(18).keys()]);

  void list.more();
  list.remove(list.rows[4]!);
  await answer(rowsFrom(9, 10), 29);
  assert.equal(trail(), "a0 a1 a2 a1", "what follows a removed record has moved up");
  assert.equal(list.total, 29);
  assert.deepEqual(ids().slice(-3), [16, 17, 18]);
});

test("a record that comes twice in one reply is listed once, and a null one not at all", async () => {
  const { list, answer, ids } = begin();
  void list.reload();
  const withoutId = { id: "" as never };
  await answer([{ id: 1 }, { id: 2 }, null as never, { id: 1 }, withoutId, { ...withoutId }]);
  assert.deepEqual(ids(), [1, 2, "", ""]);
});

test("a list whose shown records are all deleted loads the next page", async () => {
  const { list, answer, ids, trail } = begin();
  void list.reload();
  await answer(rowsFrom(0, 10), 13);
  for (const row of list.rows) list.remove(row);
  await answer(rowsFrom(10, 3), 3);
  assert.equal(trail(), "a0 a0");
  assert.deepEqual(ids(), [10, 11, 12]);
  for (const row of list.rows) list.remove(row);
  assert.equal(list.isEmpty, true);
  assert.equal(trail(), "a0 a0");
});

test("a list with nothing to request stays as it is, unless its filter has changed", async () => {
  let position: string | undefined = "here";
  const listing: Listing<Row> = { size: 0, fetchPage: async () => ({ rows: rowsFrom(0, 3) }) };
  const { list } = begin({ load: async () => (position ? listing : undefined) });
  await list.reload();
  assert.equal(list.hasEnded, true, "everything came at once");
  position = undefined;
  await list.reload();
  assert.equal(list.rows.length, 3);
  assert.equal(list.loading, undefined);
  assert.equal(list.failed, undefined);
  list.isOutdated = true;
  await list.reload();
  assert.deepEqual([list.rows, list.isEmpty], [[], false]);
});
