/** Outlets with all that is known about them. Their list is among the options, where pickers ask for it, too. */

import { attachGroups } from "#standin/data/outletPapers";
import {
  type Call,
  detail,
  nextId,
  type Row,
  type Service,
  save,
  service,
  type TableName,
} from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";

const STORE = { row: ({ id }: Row) => id };
const create = save("HTTP_POS_SAVE", "outlets", { ...STORE, fresh, newestFirst: true });
const edit = save("HTTP_POS_EDIT", "outlets", STORE);

provide({
  services: [
    detail("HTTP_POS_GETDETAIL", "outlets"),
    { ...create, answer: (call) => storeOutlet(create, call) },
    { ...edit, answer: (call) => storeOutlet(edit, call) },
    service("POST HTTP_POS_ADD_DUPLICATE_CHECKING", ({ body, tables }) =>
      ok(
        tables.outlets.find((outlet) =>
          ["countyName", "address", "name"].every((key) => outlet[key] === body[key]),
        ) ?? null,
      ),
    ),
    service("HTTP_POS_ADD_TRUST_DUPLICATE_CHECKING", ({ query, tables }) =>
      ok(Number(tables.outlets.some(({ socioCreditCode }) => socioCreditCode === query["socioCreditCode"]))),
    ),
    service("POST HTTP_POS_ENABLE", ({ query, tables }) => {
      const outlet = tables.outlets.find(({ baseId }) => baseId === query["ids"]);
      if (!outlet) return refuse("终端不存在");
      for (const one of [outlet, ...outlet["terminalBases"]]) Object.assign(one, { isEnable: 1, state: 0 });
      return ok(null);
    }),
    service("POST HTTP_POS_DELETE_BY_CUSTOMERANDTERMINAL", ({ query, tables }) => {
      const outlet = tables.outlets.find(({ id }) => id === query["terminalStoreId"]);
      if (!outlet) return refuse("终端不存在");
      const stopped = query["customerIds"].split(",");
      outlet["terminalSuppliers"] = outlet["terminalSuppliers"].filter(
        ({ customerId }: Row) => !stopped.includes(customerId),
      );
      return ok(null);
    }),
    service("HTTP_POS_ATTACH_GROUP", () => ({
      content: attachGroups.map((group) => ({ ...group, list: null, attachmentCount: 0 })),
      totalElements: attachGroups.length,
    })),
  ],
});

function fresh({ body, user, tables }: Call): Row {
  const { organizationId, cityMarketId, seniorTerminalTypeId, terminalGradeId } = body;
  const { id: personId, code: personCode, name: personName } = user["person"];
  const baseId = nextId("base");
  return {
    code: `ZD${10001 + tables.outlets.length}`,
    baseId,
    state: 0,
    personName,
    terminalBases: [
      { id: baseId, organizationId, isEnable: 1, state: 0, seniorTerminalTypeId, terminalGradeId },
    ],
    terminalMarkets: [{ id: nextId("market"), cityMarketId, organizationId }],
    terminalPersons: [{ id: nextId("principal"), personId, personCode, personName }],
    terminalScaleApplys: [],
    terminalAttachGroupDtos: attachGroups.map((group) => ({ ...group, list: null, attachmentCount: 0 })),
  };
}

function storeOutlet(store: Service, call: Call) {
  const { terminalAttachments, ...body } = call.body;
  const reply = store.answer({ ...call, body }) as Row;
  const outlet = call.tables.outlets.find(({ id }) => id === reply["data"]);
  if (!outlet) return reply;
  for (const group of outlet["terminalAttachGroupDtos"] ?? []) file(group, terminalAttachments ?? []);
  outlet["detailAddr"] = outlet["address"];
  const base = outlet["terminalBases"]?.find(({ id }: Row) => id === outlet["baseId"]);
  if (base) Object.assign(outlet, { isEnable: base.isEnable, state: base.state });
  for (const row of [outlet, ...(outlet["terminalSuppliers"] ?? []), ...(outlet["terminalMarkets"] ?? [])])
    addNames(row, call);
  return reply;
}

/** The form sends ids; the record answers with their names too. */
const NAMED: Record<string, TableName> = {
  province: "divisions",
  city: "divisions",
  county: "divisions",
  canalType: "canalTypes",
  seniorTerminalType: "terminalTypes",
  secondaryTerminalType: "pickerOptions",
  terminalGrade: "terminalGrades",
  cityMarket: "marketAreas",
  customer: "customers",
  seniorCustomer: "pickerOptions",
  productCategory: "goodsCategories",
  person: "persons",
};

function addNames(row: Row, { tables }: Call): void {
  for (const [field, table] of Object.entries(NAMED)) {
    const ids = String(row[`${field}Id`]).split(",");
    const named = tables[table].filter(({ id }) => ids.includes(id));
    if (named.length === 0) continue;
    row[`${field}Name`] = named.map(({ name }) => name).join(",");
    row[`${field}Code`] = named.map(({ code }) => code).join(",");
  }
}

/** Adds new files to their group and drops removed ones. */
function file(group: Row, changes: Row[]): void {
  const removed = changes.filter(({ persistStatus }) => persistStatus === "deleted").map(({ id }) => id);
  const added = changes
    .filter(({ persistStatus, attachGroupId }) => persistStatus === "new" && attachGroupId === group["id"])
    .map(({ persistStatus, ...one }) => ({ ...one, id: nextId("file") }));
  const list = [...(group["list"] ?? []).filter(({ id }: Row) => !removed.includes(id)), ...added];
  Object.assign(group, { list, attachmentCount: list.length });
}
