/** One record of any kind: reading it, saving it, and its way from prospect over application to customer. */

import { notingChanges } from "#standin/areas/customers/changes";
import { withRelations } from "#standin/areas/customers/services";
import {
  type Call,
  detail,
  type Row,
  remove,
  type Service,
  save,
  service,
  type Tables,
} from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

const KINDS = ["customers", "applications", "prospects"] as const;
type Kind = (typeof KINDS)[number];

const kindOf = (tables: Tables, id: unknown): Kind =>
  KINDS.find((kind) => tables[kind].some((record) => record["id"] === id)) ?? "customers";

/** A service over whichever table holds the record. */
const ofAnyKind = (build: (kind: Kind) => Service): Service => ({
  ...build("customers"),
  answer: (call) => build(kindOf(call.tables, call.params["id"] ?? call.params["ids"])).answer(call),
});

/** The names that the services look up for a record's ids. */
function named(record: Row, { tables }: Pick<Call, "tables">): Row {
  const find = (rows: Row[], id: unknown) => rows.find((row) => row["id"] === id);
  const anyCustomer = [...tables.customers, ...tables.prospects];
  const channel = find(tables.channelTypes, record["channelTypeId"]);
  return {
    ...record,
    channelTypeCode: channel?.["code"] ?? record["channelTypeCode"],
    channelTypeName: channel?.["name"],
    custBasetypeName: find(tables.channelTypes, record["custBasetype"])?.["name"],
    taxtypeName: find(tables.pickerOptions, record["taxtypeId"])?.["name"],
    parentCustomerName: find(anyCustomer, record["parentCustomerId"])?.["name"],
    saleCustomerName: find(anyCustomer, record["saleCustomerId"])?.["name"],
    customerAreas: record["customerAreas"]?.map((scope: Row) => ({
      ...scope,
      staffUserName: find(tables.persons, scope["staffUserId"])?.["name"] ?? scope["staffUserName"],
    })),
  };
}

const fresh =
  (prefix: string, more: Row) =>
  ({ user, tables }: Call): Row => ({
    code: `${prefix}${20001 + KINDS.reduce((count, kind) => count + tables[kind].length, 0)}`,
    ownerId: user["person"]?.id,
    ownerName: user["person"]?.name,
    creator: user["person"]?.name,
    ...more,
  });

const withNames = (record: Row, call: Call): Row => Object.assign(record, named(record, call));

/** A converted prospect leaves the prospects for the applications or the customers. */
function afterUpdate(record: Row, call: Call): Row {
  const { tables, user } = call;
  if (record["ispotential"] === 0 && tables.prospects.includes(record)) {
    tables.prospects = tables.prospects.filter((other) => other !== record);
    record["creator"] = user["person"]?.name;
    tables[record["isapplied"] === 1 ? "applications" : "customers"].push(record);
  }
  return withNames(record, call);
}

const PASSED = 2;

provide({
  services: [
    ofAnyKind((kind) =>
      detail("HTTP_CUSTOMERS_DETEAIL", kind, {
        row: (record, call) => withRelations(named(record, call), call),
      }),
    ),
    notingChanges(ofAnyKind((kind) => save("PUT HTTP_CUSTOMERS_SAVE", kind, { row: afterUpdate }))),
    ofAnyKind((kind) => remove("HTTP_CUSTOMERS_DELETE", kind)),
    save("HTTP_CUSTOMERS_SAVE", "customers", {
      row: withNames,
      fresh: fresh("KH", { ispotential: 0, state: PASSED }),
    }),
    save("HTTP_CUSTOMERS_APPLY_SAVE", "applications", {
      row: withNames,
      fresh: fresh("SQ", { ispotential: 0, state: 0 }),
    }),
    save("HTTP_CUSTOMERS_POTENTIAL_SAVE", "prospects", {
      row: withNames,
      fresh: fresh("QZ", { ispotential: 1 }),
    }),
    service("HTTP_CUSTOMERS_GETTRANSTYPES", ({ tables }) =>
      ok(
        tables.channelTypes
          .filter(({ code }) => ["01", "02", "03"].includes(code))
          .map(({ id, name, isapply }) => ({ id, name, pid: String(isapply) })),
      ),
    ),
  ],
  bills: [
    {
      process: "customer_form_6",
      name: "客户申请",
      table: "applications",
      about: (application) => `新增客户：${application["name"]}`,
      submitted: () => ({ by: "sales" }),
      // An approved application is a customer, until the approval is taken back.
      settle(application, state, tables) {
        tables.customers = tables.customers.filter((customer) => customer !== application);
        if (state === PASSED) tables.customers.push(application);
      },
    },
  ],
});
