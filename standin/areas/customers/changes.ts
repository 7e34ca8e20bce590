/** What has changed about customers and prospects: a few earlier changes of each, and whatever is saved since. */
import { dayMs } from "#standin/data/random";
import type { Row, Service, Tables } from "#standin/engine";
import { provide } from "#standin/provide";

declare module "#standin/engine" {
  interface Tables {
    /** The newest first. */
    customerChanges: Row[];
  }
}

/** A field, its name on the screen, and the value that it once had. */
const FIELDS = [
  ["mobile", "联系电话", "13864102275"],
  ["detailAddr", "详细地址", "null"],
  ["linkman", "联系人", "王建国"],
] as const;

const anyCustomer = ({ customers, prospects }: Tables): Row[] => [...customers, ...prospects];

provide({
  tables: { customerChanges: [] },
  afterLoad(seeds) {
    seeds.customerChanges = anyCustomer(seeds).flatMap((customer) =>
      FIELDS.map(([field, fieldName, oldFieldValue], index) => ({
        customerId: customer["id"],
        fieldName,
        oldFieldValue,
        newFieldValue: customer[field],
        creator: customer["ownerName"],
        creationTime: dayMs(-6 - index * 17, 10 + index),
      })),
    );
  },
});

/** The same service, which also notes what a save changes. */
export const notingChanges = (store: Service): Service => ({
  ...store,
  answer(call) {
    const { body, tables, user } = call;
    const customer = anyCustomer(tables).find(({ id }) => id === body["id"]) ?? {};
    const earlier = { ...customer };
    const reply = store.answer(call);
    const changes = FIELDS.filter(([field]) => customer[field] !== earlier[field]).map(
      ([field, fieldName]) => ({
        customerId: body["id"],
        fieldName,
        oldFieldValue: earlier[field],
        newFieldValue: customer[field],
        creator: user["person"].name,
        creationTime: Date.now(),
      }),
    );
    tables.customerChanges.unshift(...changes);
    return reply;
  },
});
