/** The visits, sales reports and trading figures of the seeded customers. A new one has none yet. */

import { plannedDay } from "#standin/areas/visits/data";
import { salesman } from "#standin/data/accounts";
import { brands, productLines } from "#standin/data/goods";
import { Chance, dayMs } from "#standin/data/random";
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

/** The number in a seeded id, from which its figures follow; 0 for any other. */
const seedOf = (id: unknown): number =>
  Number(/^(?:customer|prospect|1001AKKH)(\d+)$/.exec(String(id))?.[1] ?? 0);

const TODAY = plannedDay();

/** Some of the salesman's earlier ones, newest first. */
function visitsTo(id: unknown, { visits }: Tables): Row[] {
  const seed = seedOf(id);
  const made = visits.filter(
    ({ personId, isSigned, visitDate }) => personId === salesman.id && isSigned && visitDate < TODAY,
  );
  return seed ? made.reverse().slice(seed % 4, (seed % 4) + 3 + (seed % 3)) : [];
}

const dynamics = ({ query, tables }: Call) =>
  ok({
    visit: { content: visitsTo(query["id"], tables) },
    alter: { content: tables.customerChanges.filter(({ customerId }) => customerId === query["id"]) },
  });

function salesReports({ query }: Call) {
  const seed = seedOf(query["customerId"]);
  const chance = new Chance(seed);
  const report = (monthsAgo: number) => {
    const day = new Date(dayMs(-31 * monthsAgo));
    const replenishtion = brands.slice(0, 2).map(({ name }) => ({
      brandName: name,
      NReplenishtion: chance.whole(10, 90),
      FReplenishtion: chance.whole(10, 90),
    }));
    return { year: String(day.getFullYear()), month: String(day.getMonth() + 1), replenishtion };
  };
  return ok(seed ? [1, 2].map(report) : []);
}

function trading({ query, tables }: Call) {
  const chance = new Chance(seedOf(query["id"]));
  const quantities = (most: number) => {
    const orderNum = chance.whole(most / 4, most);
    return { orderNum, outNum: chance.whole(most / 4, orderNum) };
  };
  return ok([
    {
      orderout: brands
        .slice(0, 3)
        .map(({ name }) => ({ name, days: quantities(40), mounth: quantities(1200) })),
      ticket: tables.goods.slice(0, 2).map(({ name }) => ({ commodity: name, nnum: chance.whole(20, 300) })),
      money: productLines.slice(0, 2).map(({ name }) => ({
        prodlineid: name,
        costbalance: chance.whole(20, 900) * 100,
        nlimitmny: chance.whole(5, 50) * 10_000,
      })),
    },
  ]);
}

provide({
  afterLoad(seeds) {
    for (const customer of seeds.customers) {
      const times = visitsTo(customer["id"], seeds).map(({ signTime }) => signTime);
      customer["lastvisit_date"] = Math.max(customer["lastvisit_date"], ...times);
    }
  },
  services: [
    service("HTTP_CUSTOMERS_GETDYINFOR", dynamics),
    service("HTTP_CUSTOMERS_DETAIL_SALES_REPORTS", salesReports),
    service("HTTP_CUSTOMER_APPALTERS", trading),
  ],
});
