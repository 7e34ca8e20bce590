import assert from "node:assert/strict";
import { test } from "node:test";
import { type Route, routeBody, stopsOf } from "#areas/routes/route";

const stops = (ids: string) => [...ids].map((terminalId) => ({ terminalId }));
const rowsOf = ({ routeTerminals }: Route) =>
  routeTerminals?.map((row) => `${row.persistStatus} ${row.terminalId}${row.sortAccording ?? ""}`).join();

test("only neighbours count as duplicates", () => {
  assert.equal(rowsOf(routeBody("东线", stops("AAB"))), "new A,new B");
  assert.equal(rowsOf(routeBody("东线", stops("ABA"))), "new A,new B,new A");
});

test("stops follow their numbers, however the service sorts them", () => {
  const routeTerminals = [...stops("BCA")].map((stop, index) => ({
    ...stop,
    sortAccording: [1, "2", 0][index],
  }));
  assert.deepEqual(
    stopsOf({ routeTerminals }).map(({ terminalId }) => terminalId),
    ["A", "B", "C"],
  );
});

test("an edit replaces all rows and leaves the loaded route as it is", () => {
  const stored = { id: "1", type: "public", routeTerminals: stops("ABC") };
  const body = routeBody("西线", stops("CCAB"), stored);
  assert.equal(rowsOf(body), "fdel A,fdel B,fdel C,new C0,new A2,new B3");
  assert.deepEqual([body.name, body.type, body.persistStatus], ["西线", "public", "upd"]);
  assert.deepEqual(stored.routeTerminals, stops("ABC"));
});
