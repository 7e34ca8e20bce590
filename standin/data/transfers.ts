/** Bills by which one salesperson hands customers over to another. */
import { customers } from "#standin/data/customers";
import { persons } from "#standin/data/organization";
import { Chance, dateTime, dayMs } from "#standin/data/random";

const chance = new Chance(81);

/** From and to whom, by the people's codes; which state the bill is in follows from its approval. */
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

export const transfers = BILLS.map(([from, to, remark], index) => {
  const [giver, receiver] = [from, to].map((code) => persons.find((person) => person.code === code)!);
  // The first bill hands over the customers whose names are hard to show.
  const first = index === 0 ? 33 : chance.whole(0, 25);
  const handed = customers.slice(first, first + (index === 0 ? 7 : chance.whole(1, 5)));
  return {
    id: `transfer${101 + index}`,
    code: `YJ2024${String(101 + index).padStart(6, "0")}`,
    personTrsId: giver!.id,
    personTrs: giver!.name,
    personAccId: receiver!.id,
    personAcc: receiver!.name,
    outDate: dateTime(dayMs(-index)).slice(0, 10),
    remark,
    state: 0,
    creationTime: Date.now() - (index * 26 + 1) * 3_600_000,
    attachments:
      index === 0
        ? ["移", "交"].map((label, photo) => ({
            attachmentUrl: `/standin/picture/${photo + 5}/${encodeURIComponent(label)}`,
            fileName: `/standin/picture/${photo + 5}/${encodeURIComponent(label)}`,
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

export const aboutTransfer = ({ custtransferCusts, personAcc }: (typeof transfers)[number]): string =>
  `移交 ${custtransferCusts.length} 家客户给${personAcc}`;
