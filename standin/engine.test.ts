import assert from "node:assert/strict";
import { test } from "node:test";
import { assemble } from "#standin/assemble";
import { type Call, detail, list, type Row, remove, type Service, save, service } from "#standin/engine";
import { seeds } from "#standin/load";

/** Calls a service directly; GET parameters and bodies come the same way. */
function caller() {
  const tables = structuredClone(seeds);
  const call = (service: Service, sent: Row = {}): Row =>
    service.answer({
      body: sent,
      query: sent,
      params: sent,
      tables,
      user: tables.accounts[0],
    } as Call) as Row;
  return { tables, call };
}

test("a saved record keeps what the form did not send, and its rows follow their persist status", () => {
  const { tables, call } = caller();
  const saveOutlet = save("HTTP_POS_EDIT", "outlets");
  const [outlet] = tables.outlets;
  const { id, code, terminalSuppliers } = structuredClone(outlet!);
  const supplier = terminalSuppliers[0];

  const rows = [
    { id: supplier.id, customerName: "新名称", persistStatus: "upd" },
    { id: "", customerName: "第二家", persistStatus: "new" },
  ];
  const { status, data } = call(saveOutlet, {
    id,
    remark: "改",
    persistStatus: "upd",
    terminalSuppliers: rows,
  });
  assert.equal(status, 1);
  assert.equal(data.code, code);
  assert.equal(data.remark, "改");
  assert.equal("persistStatus" in data, false);
  assert.deepEqual(data.terminalSuppliers[0], { ...supplier, customerName: "新名称" });
  const added = data.terminalSuppliers[1];
  assert.ok(added.id);

  // A removed row goes, one that is not mentioned stays.
  call(saveOutlet, { id, terminalSuppliers: [{ id: supplier.id, persistStatus: "fdel" }] });
  assert.deepEqual(outlet!["terminalSuppliers"], [added]);
  // Without a status the list is complete as it comes.
  call(saveOutlet, { id, terminalSuppliers: [{ customerName: "唯一" }] });
  assert.deepEqual(
    outlet!["terminalSuppliers"].map((row: Row) => row["customerName"]),
    ["唯一"],
  );
});

test("records are created, read and deleted", () => {
  const { tables, call } = caller();
  const count = tables.outlets.length;
  const create = save("HTTP_POS_SAVE", "outlets", {
    fresh: ({ user }) => ({ state: 0, creator: user["login"] }),
  });
  const { data } = call(create, { name: "新店" });
  assert.equal(call(detail("HTTP_POS_GETDETAIL", "outlets"), { id: data.id })["data"].creator, "sales");
  assert.notEqual(call(create, { name: "新店" })["data"].id, data.id);

  const [first, second] = tables.outlets;
  call(remove("HTTP_POS_DELETE", "outlets"), { ids: `${first!["id"]},${second!["id"]},` });
  assert.equal(tables.outlets.length, count);
  for (const service of [detail("HTTP_POS_GETDETAIL", "outlets"), save("HTTP_POS_EDIT", "outlets")]) {
    assert.equal(call(service, { id: first!["id"] })["status"], 0);
  }
});

test("a list is shaped by its settings", () => {
  const { call, tables } = caller();
  const settings = {
    only: ({ organizationId }: Row) => organizationId === "org0212",
    filters: { area: "search_EQ_marketArea.id" },
    row: ({ code }: Row) => code,
  };
  const sent = { area: "area02120101", size: 2, sort: "code,asc" };
  const content = ["021201010", "021201011"];
  const totals = { totalElements: 3, totalPages: 2 };
  const ask = (more: object, params: Row = sent) =>
    call(list("HTTP_ACT_PERSON", "persons", { ...settings, ...more }), params);

  assert.deepEqual(ask({}), { content, ...totals });
  assert.deepEqual(ask({ paged: false }), content);
  assert.equal(
    ask({ paged: false, only: undefined }, {})["length"],
    tables.persons.length,
    "not only the first page",
  );
  assert.deepEqual(ask({ envelope: "platform" }), { status: 1, data: { content, ...totals } });
  assert.deepEqual(ask({ envelope: "code" }), { code: 200, data: { content, ...totals } });
  const gateway = ask({ envelope: "erp" }, { method: "personqry", data: sent });
  assert.deepEqual(gateway, { respcode: "000", respmsg: "", respdata: content, ...totals });
});

test("two services for one request are refused, and the more specific of two is asked first", () => {
  const at = (where: `${string}/${string}`, when?: Row) => service(where, () => null, { when });
  const join = (...all: Service[]) => assemble(all.map((one) => ({ services: [one] }))).services;
  assert.throws(() => join(at("a/:id"), at("GET a/:code")), /service "GET a\/:" twice/);
  assert.throws(() => join(at("a/b", { x: 1, y: 2 }), at("a/b", { y: "2", x: "1" })), /twice/);
  assert.throws(
    () => assemble([{ tables: { routes: [] } }, { tables: { routes: [] } }]),
    /table "routes" twice/,
  );

  const general = [at("a/:id"), at("a/b"), at("a/b", { x: 1 })];
  assert.deepEqual(join(...general), general.toReversed());
});
