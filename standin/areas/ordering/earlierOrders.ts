/** What the dealer has ordered before: an order in every state, and enough finished ones for a second page. */
import { DAY } from "#core/dates";
import { newOrder, stored } from "#standin/areas/ordering/orders";
import { cents } from "#standin/areas/ordering/recompute";
import { customers } from "#standin/data/customers";
import { provide } from "#standin/provide";

/** Days ago, state, how much of it is paid, and the quantity of each SKU. */
const ORDERS: [number, string, number, Record<number, number>][] = [
  ...Array.from({ length: 9 }, (_, index): (typeof ORDERS)[number] => [
    210 - index * 20,
    "finished",
    1,
    { [[200, 300, 700, 600][index % 4]!]: 6 * (index + 1), 500: 24 },
  ]),
  [24, "toReceive", 1, { 102: 12, 202: 18 }],
  [9, "toDeliver", 1, { 400: 60, 1200: 2 }],
  [4, "toPay", 0.5, { 100: 24, 500: 12 }],
  [2, "saved", 0, { 203: 12, 800: 6 }],
];

provide({
  afterLoad: (seeds) => {
    for (const [days, cStatus, paid, quantities] of ORDERS) {
      const items = Object.entries(quantities).map(([iSKUId, iQuantity]) => ({ iSKUId, iQuantity }));
      const order = newOrder(items, customers[0]!.name, Date.now() - days * DAY, seeds);
      const fPaidMoney = cents(order["fPayMoney"] * paid);
      seeds.shopOrders.push({ ...stored(order, seeds), cOrderPayType: "FIRSTPAY", cStatus, fPaidMoney });
    }
  },
});
