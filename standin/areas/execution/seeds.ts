/** Fills the seeded sign-ups and bills with what their forms show, and gives the concluded activities their results. */

import { DAY, HOUR } from "#core/dates";
import { otherActivities } from "#standin/areas/execution/activities";
import { orderFields } from "#standin/areas/execution/bills";
import { byId, signUp } from "#standin/areas/patrols/signUps";
import { billNumber, Chance } from "#standin/data/random";
import type { Row, Tables } from "#standin/engine";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";

const chance = new Chance(2109);

const photos = (...signs: string[]): string =>
  signs.map((sign) => pictureUrl(chance.whole(0, 30), sign)).join(",");

function goodsRow({ goods }: Tables, num: number): Row {
  const { id, price } = chance.pick(goods.filter(({ ispromotion }) => !ispromotion));
  return { productInfoId: id, price, num, amount: price * num };
}

const withIds = (bill: Row, kind: string, ...rows: Row[]): Row[] =>
  rows.map((row, index) => ({ id: `${bill["id"]}${kind}${index + 1}`, ...row }));

const display = { productCategoryId: "series1", displayTypeId: "VH003-2", displaySurface: 8, realSurface: 8 };

const executed = (order: Row, seeds: Tables): Row => ({
  linkman: byId(seeds.outlets, order["terminalStoreId"])?.["contictsPerson"],
  personCount: chance.whole(12, 40),
  isQualified: chance.happens(80) ? "1" : "0",
  ext30: photos("陈列", "陈列"),
  ext31: photos("商品"),
  effect: "现场气氛良好，店主配合，已按方案完成布置。",
  sumInspectDisplays: withIds(order, "display", display),
  sumInspectFees: withIds(
    order,
    "fee",
    { ext17: "VH017-1", ext11: chance.whole(2, 8) * 100 },
    { ext17: "VH017-2", ...goodsRow(seeds, 2) },
  ),
  sumInspectSales: withIds(order, "sale", goodsRow(seeds, chance.whole(1, 6) * 6)),
});

const patrolled = (bill: Row): Row => ({
  isQualified: "1",
  ext30: photos("陈列"),
  remark: "陈列与执行单一致，价格牌齐全。",
  sumPotrolDisplays: withIds(bill, "display", display),
});

/** These bills belong to none of the demo accounts, or they would crowd their schedules. */
function conclude(activity: Row, seeds: Tables): void {
  const first = chance.whole(20, seeds.outlets.length - 4);
  for (const [index, outlet] of seeds.outlets.slice(first, first + 4).entries()) {
    const key = `${activity["id"]}-${index + 1}`;
    const common = {
      ...signUp(`signUp-${key}`, activity, outlet),
      ...{ billStatus: "02", isClosed: "1", marrkDate: activity["beginDate"] + (index + 2) * DAY },
    };
    const patrol = index % 2 === 0 && {
      sumPotrolBaseId: `patrol-${key}`,
      sumPotrolTypeId: "uk_inspect_type_activity",
    };
    seeds.signUps.push({ ...common, applyBillStatus: "02", sumInspectBaseId: `order-${key}`, ...patrol });
    seeds.activityOrders.push({ ...common, id: `order-${key}` });
    if (patrol) seeds.patrolBills.push({ ...common, ...patrol, id: patrol.sumPotrolBaseId });
  }
}

provide({
  afterLoad: (seeds) => {
    for (const activity of otherActivities)
      if (activity["applyBillStatusCode"] === "02") conclude(activity, seeds);
    const isDone = ({ billStatus }: Row) => billStatus === "02";
    for (const [index, order] of seeds.activityOrders.entries()) {
      const head = { billCode: billNumber("ZX", 1 + index, 4), version: 1, ...orderFields(order, seeds) };
      Object.assign(order, head, isDone(order) && executed(order, seeds));
    }
    for (const [index, bill] of seeds.patrolBills.entries()) {
      // At half past ten, unless that is still to come today.
      const ts = Math.min(bill["marrkDate"] + 2.5 * HOUR, Date.now() - HOUR);
      Object.assign(bill, { billCode: billNumber("XC", 1 + index, 4), ts }, isDone(bill) && patrolled(bill));
    }
    for (const row of seeds.signUps) {
      const { contictsPerson, contictsPhone, address } = byId(seeds.outlets, row["terminalStoreId"]) ?? {};
      const period = { startDate: row["marrkDate"], endDate: row["marrkDate"] };
      Object.assign(row, { applyPerson: contictsPerson, phone: contictsPhone, address }, period);
    }
  },
});
