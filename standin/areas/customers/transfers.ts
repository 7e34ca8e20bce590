/** Bills by which one salesperson hands customers over to another. */

import { HOUR } from "#core/dates";
import { STATE } from "#standin/approvalFlow";
import { customers } from "#standin/data/customers";
import { persons } from "#standin/data/organization";
import { billNumber, Chance, dateTime, dayMs } from "#standin/data/random";
import { type Call, detail, remove, save, service, type Tables } from "#standin/engine";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import { paged, type Row, search } from "#standin/query";

const chance = new Chance(81);

/** From and to whom, by the people's codes. */
const BILLS: [from: string, to: string, remark: string][] = [
  ["021201011", "021201012", "调岗至天桥市场，原历下市场的客户交由同事跟进，库存与未结费用已当面核对。"],
  ["021201012", "021201011", "产假期间代管"],
  ["021201011", "021201021", ""],
  ["021201011", "021201012", "片区调整"],
  ["021201010", "021201011", "直管客户下放"],
  ["021201021", "021201022", "片区调整"],
  ["021201022", "021201021", "离职交接"],
  ["021201011", "021201022", "片区调整，客户已知悉"],
];

/** Free, in approval, passed, rejected: 0 to 3. */
const STATES = [1, 1, 0, 2, 1, 1, 1, 3];

const transfers = BILLS.map(([from, to, remark], index) => {
  const [giver, receiver] = [from, to].map((code) => persons.find((person) => person.code === code)!);
  // The first bill hands over the customers whose names are hard to show.
  const first = index === 0 ? 33 : chance.whole(0, 25);
  const handed = customers.slice(first, first + (index === 0 ? 7 : chance.whole(1, 5)));
  return {
    id: `transfer${101 + index}`,
    code: billNumber("YJ", 101 + index),
    personTrsId: giver!.id,
    personTrs: giver!.name,
    personAccId: receiver!.id,
    personAcc: receiver!.name,
    outDate: dateTime(dayMs(-index)).slice(0, 10),
    remark,
    state: STATES[index],
    creationTime: index === 0 ? Date.now() - HOUR : dayMs(-index, 8 + index),
    attachments:
      index === 0
        ? ["移交清单", "移交协议"].map((label, photo) => ({
            attachmentUrl: pictureUrl(photo + 5, label),
            fileName: pictureUrl(photo + 5, label),
            type: "jpg",
          }))
        : [],
    custtransferCusts: handed.map((customer) => ({
      id: `${index}-${customer.id}`,
      customerId: customer.id,
      customerCode: customer.code,
      customerName: customer.name,
      persistStatus: "nrm",
    })),
  };
});

declare module "#standin/engine" {
  interface Tables {
    transfers: Row[];
  }
}

const newestFirst = { sort: "creationTime,desc" };

function filterTransfers(call: Call) {
  const { state, personTrsIds, personAccIds, startDate, endDate, page, size } = call.body;
  const isAmong = (value: unknown, joined?: string) => !joined || joined.split(",").includes(String(value));
  const found = call.tables.transfers.filter(
    (bill) =>
      isAmong(bill["state"], state) &&
      isAmong(bill["personTrsId"], personTrsIds) &&
      isAmong(bill["personAccId"], personAccIds) &&
      bill["creationTime"] >= (startDate ?? 0) &&
      bill["creationTime"] <= (endDate ?? Number.POSITIVE_INFINITY),
  );
  return paged(search(found, newestFirst), { page, size });
}

function ownCustomers({ tables, query: { staff_user, page, size } }: Call) {
  const own = tables.customers.filter(({ ownerId }) => ownerId === staff_user);
  const rows = own.map(({ id, name, code }) => ({ customerId: id, customerName: name, customerCode: code }));
  return paged(rows, { page, size }).content;
}

function handOver({ personTrsId, personAccId, personAcc, custtransferCusts }: Row, { customers }: Tables) {
  for (const customer of customers) {
    if (!custtransferCusts.some(({ customerId }: Row) => customerId === customer["id"])) continue;
    Object.assign(customer, { ownerId: personAccId, ownerName: personAcc });
    for (const scope of customer["customerAreas"] ?? [])
      if (scope["staffUserId"] === personTrsId)
        Object.assign(scope, { staffUserId: personAccId, staffUserName: personAcc });
  }
}

provide({
  tables: { transfers },
  services: [
    service("HTTP_CUSTOMER_TRANSFER_LIST", ({ tables, query }) =>
      paged(search(tables.transfers, { ...query, ...newestFirst }), query),
    ),
    service("POST HTTP_CUSTOMER_TRANSFER_FILTER", filterTransfers),
    service("HTTP_CUSTOMER_TRANSFER_CUSTTRANSFER", ownCustomers),
    save("HTTP_CUSTOMER_TRANSFER_ADD", "transfers", {
      fresh: ({ tables }) => ({ code: billNumber("YJ", 201 + tables.transfers.length) }),
    }),
    save("PUT HTTP_CUSTOMER_TRANSFER_MODIFY", "transfers"),
    detail("HTTP_CUSTOMER_TRANSFER_DETAIL", "transfers"),
    remove("HTTP_CUSTOMER_TRANSFER_DELETE", "transfers"),
  ],
  tiles: [
    {
      id: "115",
      name: "客户移交",
      icon: "icon-workbench_transfer",
      url: "pages/clientTransferApply",
      sections: { salesman: "客户与活动" },
    },
  ],
  bills: [
    {
      process: "cust_transfer",
      name: "客户移交申请",
      table: "transfers",
      about: (bill) => `移交 ${bill["custtransferCusts"].length} 家客户给${bill["personAcc"]}`,
      settle: (bill, state, tables) => {
        if (state === STATE.passed) handOver(bill, tables);
      },
      submitted: (bill, index) => ({
        by: persons.find(({ id }) => id === bill["personTrsId"])!.userId,
        approvals: index === 5 ? 1 : 0,
      }),
    },
  ],
});
