/** Refund applications. Approving one closes its sales order. */
import { isAmong, isBetween } from "#standin/areas/erp/gateway";
import { APPROVED, CLOSED, isSalesperson, salesOrders } from "#standin/areas/salesOrders/orders";
import { accounts } from "#standin/data/accounts";
import { organizations, persons } from "#standin/data/organization";
import { dateTime, dayMs } from "#standin/data/random";
import { type Call, detail, type Row, remove, save, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";
import { ok } from "#standin/reply";

/**
 * Builds refund applications from approved orders with a single item, then serves them by page,
 * filter and keyword. Each refund points to its order through saleorderId and copies the order's
 * customer, product and amounts. settle is the one place here that carries a decision over to the
 * order: it runs for all refunds after loading and is also handed to the bill definition for later
 * decisions. Salesperson and unit are looked up once and must exist, as the seeded rows read their
 * fields.
 */
const salesman = persons.find(
  ({ userId }) => userId === accounts.find(({ login }) => login === "sales")!.id,
)!;
const unit = organizations[0]!;

const REASONS = [
  "客户库存充足，余量不再提货。",
  "客户改订其他规格，申请退回余票后重新开票。",
  "该产品已换新包装，客户不接受旧批次。",
  "客户资金周转紧张，取消剩余订货。",
];
/**
 * Dealt out in turn by index. With thirteen refunds, those at 2, 5, 8 and 11 get state 2, so their
 * orders are closed after loading.
 */
const STATES = ["1", "0", "2", "3", "1", "2"];
/**
 * A number, while stateCode is stored as text, so settle takes the state as a number and converts
 * it when writing.
 */
const PASSED = 2;

/**
 * Pads to five digits, so 113 becomes TP, the current year and 00113.
 */
const codeOf = (number: number): string => `TP${new Date().getFullYear()}${String(number).padStart(5, "0")}`;

/** The newest orders have no application yet. */
const refundable = salesOrders
  .slice(6)
  .filter(({ fstatusflag, items }) => fstatusflag === APPROVED && items.length === 1)
  .slice(0, 13);

const refunds = refundable.map((order, index) => {
  // The filter above lets through orders with exactly one item, so nothing is lost by taking the
  // first.
  const [item] = order["items"];
  // Day offsets run -1, -4, -7 and so on. Codes count down from 113 along with them, so a later
  // application has the higher code.
  const creationTime = dayMs(-1 - index * 3, 10);
  return {
    id: `refund${101 + index}`,
    code: codeOf(113 - index),
    name: "退票申请单",
    stateCode: STATES[index % STATES.length]!,
    creationTime,
    applyDate: dateTime(creationTime),
    reason: REASONS[index % REASONS.length],
    creatorId: salesman.userId,
    deptId: salesman.departmentId,
    areaName: salesman.departmentName,
    psndoc_org: unit.code,
    psndoc_orgname: unit.name,
    personOrg: unit.code,
    personOrgname: unit.name,
    saleorderId: order["csaleorderId"],
    saleorderCode: order["vbillcode"],
    saleorderStatus: String(APPROVED),
    saleorderDate: order["dbilldate"],
    custId: order["ccustomer_code"],
    custName: order["ccustomer_name"],
    productId: item.cmaterialid,
    productName: item.cmaterialid_name,
    productCode: item.cmaterialid_code,
    productSpec: item.materialspec,
    productType: item.materialtype,
    price: item.vbdef7,
    nnum: String(item.nnum),
    orderrestNum: String(item.orderrest_num),
    nmny: String(item.norigtaxmny),
    taxprice: String(item.nqtorigtaxprice),
  };
});

declare module "#standin/engine" {
  interface Tables {
    /**
     * The rows keep stateCode as text and name their order in saleorderId.
     */
    refunds: Row[];
  }
}

/**
 * Writes the state in every case, then touches the order only when the refund has passed and its
 * order is found. Repeating a call with the same state changes nothing further, so running it over
 * all refunds at load does no harm to those already settled.
 */
function settle(refund: Row, state: number, tables: Tables): void {
  refund["stateCode"] = String(state);
  const order = tables.salesOrders.find(({ csaleorderId }) => csaleorderId === refund["saleorderId"]);
  if (!order || state !== PASSED) return;
  order["fstatusflag"] = CLOSED;
  // Nothing is left to deliver on a closed order. Seeded refunds come from orders with one item,
  // so the first is the whole order.
  order["items"][0].orderrest_num = 0;
}

/** Salespeople see their own applications, managers all of them. */
function pageOf(
  { tables, user, params: { page, size = 10 } }: Call,
  isWanted: (refund: Row) => boolean = () => true,
) {
  const isVisible = ({ creatorId }: Row) => creatorId === user["id"] || !isSalesperson(user);
  // Visibility and the caller's filter apply before sorting and paging, so pages are filled with
  // rows the user may see.
  return paged(search(tables.refunds.filter(isVisible).filter(isWanted), { sort: "creationTime,desc" }), {
    page,
    size,
  });
}

/**
 * The conditions come from the body, while page and size still come from the params that pageOf
 * reads.
 */
function filterRefunds(call: Call) {
  const { custId, state, beginDate, endDate } = call.body;
  return pageOf(
    call,
    (refund) =>
      isAmong(refund["custId"], custId) &&
      isAmong(refund["stateCode"], state) &&
      isBetween(refund["applyDate"], beginDate, endDate),
  );
}

/**
 * One field containing the keyword is enough, and upper and lower case count as different. The
 * fields must hold text, because includes is called on them.
 */
const searchRefunds = (call: Call) =>
  pageOf(call, (refund) =>
    ["code", "saleorderCode", "custName", "productName"].some((field) =>
      refund[field].includes(call.query["keyword"]),
    ),
  );

provide({
  tables: { refunds },
  // The seeded refunds already carry their states, but their orders are still as approved. This
  // brings the orders into line and needs both tables in place.
  afterLoad: (tables) => {
    for (const refund of tables.refunds) settle(refund, Number(refund["stateCode"]), tables);
  },
  services: [
    service("HTTP_INDENT_REFUNDAPPLY", (call) => pageOf(call)),
    service("POST reze-cooperation-trade/trade/refundapplys/appScreen", filterRefunds),
    service("HTTP_INDENT_REFUNDSEARCH", searchRefunds),
    service("reze-cooperation-trade/trade/refundapplys/getRefundApplyId", ({ tables, query }) =>
      ok({
        id:
          tables.refunds.find(({ saleorderCode }) => saleorderCode === query["saleorderCode"])?.["id"] ??
          null,
      }),
    ),
    detail("HTTP_INDENT_REFUNDDETAIL", "refunds"),
    save("HTTP_INDENT_REFUNDAPPLY", "refunds", {
      // Numbers continue from 201 plus the rows present, so with thirteen refunds the next code
      // ends in 00214, clear of the seeded 101 to 113.
      fresh: ({ tables, user }) => ({
        code: codeOf(201 + tables.refunds.length),
        stateCode: "0",
        areaName: persons.find(({ userId }) => userId === user["id"])?.departmentName,
      }),
    }),
    save("PUT HTTP_INDENT_REFUNDAPPLY", "refunds"),
    remove("HTTP_INDENT_REFUNDDELETE", "refunds"),
  ],
  tiles: [
    {
      id: "411",
      name: "退票申请",
      icon: "icon-workbench_refund",
      url: "pages/indentRefundList",
      sections: { salesman: "客户与活动" },
    },
  ],
  bills: [
    {
      process: "refund_apply",
      name: "退票申请",
      table: "refunds",
      stateField: "stateCode",
      about: (refund) => `${refund["custName"]}，退票数量 ${refund["orderrestNum"]}`,
      settle,
      submitted: () => ({ by: "sales" }),
    },
  ],
});
