/** The ERP system's sales orders, with their deliveries and outbound records. */
import { erpMethod, erpPage, isAmong, isBetween } from "#standin/areas/erp/gateway";
import { salesman } from "#standin/data/accounts";
import { customers } from "#standin/data/customers";
import { goods } from "#standin/data/goods";
import { pickerOptions } from "#standin/data/options";
import { persons } from "#standin/data/organization";
import { Chance, dateTime, dayMs } from "#standin/data/random";
import { type Call, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import { totalOf } from "#standin/totals";

const chance = new Chance(2410);
const dealers = customers.filter(({ isdistributor }, index) => isdistributor && index < 30);
const ownDealers = dealers.filter(({ ownerId }) => ownerId === salesman.id);
const spirits: Row[] = goods.filter(({ ispromotion }) => !ispromotion);
const transports = pickerOptions.filter(({ list }) => list === "transportMode");
const places = pickerOptions.filter(({ list, orgCode }) => list === "deliveryPlace" && orgCode === "0212");

export const [APPROVED, CLOSED] = [2, 4];
const STATUS_NAMES: Record<number, string> = { 1: "自由", 2: "审批通过", 3: "冻结", 4: "关闭", 7: "审批中" };

/** By turns: the status, the share that has gone out, and the number of items. */
const SHAPES = [
  [APPROVED, 0.4, 1],
  [APPROVED, 0.5, 2],
  [CLOSED, 1, 1],
  [APPROVED, 0, 1],
  [7, 0, 1],
  [APPROVED, 1, 3],
  [APPROVED, 0.7, 1],
] as const;

function itemOf(share: number): Row {
  const { id, code, name, specification, model, price, productLineId } = chance.pick(spirits);
  const nnum = chance.whole(2, 30) * 60;
  const unitPrice = Math.round(price * 85) / 100;
  return {
    cmaterialid: id,
    cmaterialid_code: code,
    cmaterialid_name: name,
    materialspec: specification,
    materialtype: model,
    prodline: productLineId,
    nnum,
    outnum: Math.round(nnum * share),
    orderrest_num: nnum - Math.round(nnum * share),
    vbdef7: String(price),
    nqtorigtaxprice: unitPrice,
    norigtaxmny: Math.round(unitPrice * nnum * 100) / 100,
  };
}

/** Newest first. Two of three belong to the demo salesman's dealers. */
export const salesOrders: Row[] = Array.from({ length: 66 }, (_, index) => {
  const [status, share, count] = SHAPES[index % SHAPES.length]!;
  const customer = chance.pick(index % 3 === 2 ? dealers : ownDealers);
  const dbilldate = dateTime(dayMs(-1 - index * 2, chance.whole(8, 17)));
  return {
    csaleorderId: `order${101 + index}`,
    vbillcode: `SO${dbilldate.slice(2, 10).replaceAll("-", "")}${String(166 - index).padStart(4, "0")}`,
    dbilldate,
    ccustomer_code: customer.code,
    ccustomer_name: customer.name,
    ctrantypeid: "30-01",
    ctrantype_name: "普通销售订单",
    fstatusflag: status,
    vdef1: "01",
    vdef1_name: index % 5 === 3 ? "计划外" : "计划内",
    ctransporttypeid: chance.pick(transports)["ext01"],
    sendplace: chance.pick(places).id,
    items: Array.from({ length: count }, () => itemOf(share)),
  };
});

declare module "#standin/engine" {
  interface Tables {
    salesOrders: Row[];
  }
}

function summaryOf(order: Row): Row {
  const { items } = order;
  const [nnum, ntotaloutnum] = [totalOf(items, "nnum"), totalOf(items, "outnum")];
  return {
    ...order,
    cmaterialid_name: items[0].cmaterialid_name + (items.length > 1 ? ` 等 ${items.length} 种` : ""),
    nnum,
    ntotaloutnum,
    rest: totalOf(items, "orderrest_num"),
    state: ntotaloutnum === nnum ? "已出库" : ntotaloutnum ? "部分出库" : "未出库",
  };
}

function matches(order: Row, data: Row): boolean {
  const items: Row[] = order["items"];
  const texts = [
    order["vbillcode"],
    order["ccustomer_name"],
    ...items.map((item) => item["cmaterialid_name"]),
  ];
  const isWanted = (item: Row) =>
    (isAmong(item["cmaterialid"], data["cmaterialid"]) ||
      isAmong(item["cmaterialid_code"], data["cmaterialid"])) &&
    isAmong(item["prodline"], data["prodline"]);
  return (
    isAmong(order["ccustomer_code"], data["ccustomerid"]) &&
    ["fstatusflag", "ctransporttypeid", "sendplace"].every((field) => isAmong(order[field], data[field])) &&
    isAmong(order["ntotaloutnum"] > 0, data["ntotaloutnum"]) &&
    isAmong(order["rest"] > 0 ? 0 : 1, data["identifier"]) &&
    isBetween(order["dbilldate"], data["dbilldate"], data["dbilldate_end"]) &&
    items.some(isWanted) &&
    texts.some((text) => text.includes(data["keyword"] ?? ""))
  );
}

function queryOrders(data: Row, { tables }: Call) {
  const found = tables.salesOrders.map(summaryOf).filter((order) => matches(order, data));
  const [totalordernum, totaloutnum] = [totalOf(found, "nnum"), totalOf(found, "ntotaloutnum")];
  if (data["sortcondition"] === "dbilldate asc") found.reverse();
  return {
    orders: erpPage(found, data).map(({ items, rest, ...order }) => order),
    totalordernum,
    totaloutnum,
    totalnotoutnum: totalordernum - totaloutnum,
    totalPages: Math.ceil(found.length / data["size"]),
  };
}

const orderOf = (id: string, { tables }: Call) =>
  tables.salesOrders.find(({ csaleorderId }) => csaleorderId === id);

function orderDetail({ csaleorderid }: Row, call: Call) {
  const order = orderOf(csaleorderid, call);
  return order && { ...order, flagname: STATUS_NAMES[order["fstatusflag"]] };
}

/** One bill for each item that has gone out, the day after the order. */
const shipments = (prefix: string) => (data: Row, call: Call) => {
  const order = orderOf(data["cfirstbillhid"][0], call);
  const items: Row[] = order?.["items"] ?? [];
  return items
    .filter(({ outnum }) => outnum > 0)
    .map(({ cmaterialid_name, outnum }, index) => ({
      vbillcode: `${prefix}${order!["vbillcode"].slice(2)}${index + 1}`,
      dbilldate: dateTime(new Date(order!["dbilldate"]).getTime() + 86_400_000),
      cmaterialid_name,
      nnum: outnum,
      vdef7: order!["ctransporttypeid"] === transports.at(-1)!["ext01"] ? "1" : "0",
      cwarehouse_name: places.find(({ id }) => id === order!["sendplace"])?.name,
    }));
};

/** Whoever heads no office, so dealers too. */
export const isSalesperson = (user: Row): boolean =>
  [undefined, "业务员"].includes(persons.find(({ userId }) => userId === user["id"])?.postName);

/** A salesperson's own customers, a dealer's own firm, and all of them for a manager. */
function customerCodes({ user, tables }: Call): string[] {
  const { person } = user;
  const isOwn = ({ id, ownerId }: Row) =>
    person.ownerCustomerId ? id === person.ownerCustomerId : ownerId === person.id || !isSalesperson(user);
  return tables.customers.filter(isOwn).map(({ code }) => code);
}

/** Reaches back into last year where the seeded orders do. */
function salesYear() {
  const year = new Date(dayMs(-140)).getFullYear();
  return ok({ startYearDate: `${year}-01-01`, endYearDate: `${new Date().getFullYear()}-12-31` });
}

provide({
  tables: { salesOrders },
  services: [
    service("reze-cooperation-trade/trade/getSaleTargetRange", salesYear),
    service("zeb-base/api/base/ext/customer-area/findallcustomer", customerCodes),
    erpMethod("salorderquery", queryOrders),
    erpMethod("soorderdetail", orderDetail),
    erpMethod("SOOrderQueryDelivery", shipments("FH")),
    erpMethod("SOOrderQueryM4C", shipments("CK")),
  ],
  tiles: [
    {
      id: "416",
      name: "二批销量",
      icon: "icon-workbench_sales",
      url: "pages/indentSecondarySales",
      // It has no service yet.
      sections: { patrol: "示例" },
    },
  ],
});
