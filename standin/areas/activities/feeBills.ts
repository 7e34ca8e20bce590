/** The bills by which customers claim the fees that an activity's summary owes them. */
import { nextBillCode } from "#standin/areas/activities/applications";
import { feesOf } from "#standin/areas/activities/fees";
import { departments, organizations } from "#standin/data/organization";
import { type Call, detail, list, type Row, save, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";

declare module "#standin/engine" {
  interface Tables {
    customerReims: Row[];
  }
}

const STATUSES = { "01": "自由", "02": "审批中", "03": "已审批", "04": "未通过" };
type Status = keyof typeof STATUSES;

const status = (code: Status): Row => ({
  customerReimStatusId: code,
  customerReimStatusCode: code,
  customerReimStatusName: STATUSES[code],
});

/** A reference as the bill holds it: `named("market", area)` gives `marketId`, `marketCode` and `marketName`. */
const named = (field: string, { id, code, name }: Row): Row => ({
  [`${field}Id`]: id,
  [`${field}Code`]: code,
  [`${field}Name`]: name,
});

const financeOffices = organizations.map((unit) => ({
  id: `finance${unit.code}`,
  code: `F${unit.code}`,
  name: `${unit.name}财务部`,
  ...named("parent", unit),
}));

const exchangeTypes = ["现金支付", "货款抵扣", "以酒抵费"].map((name, index) => ({
  id: `exchangeType${index + 1}`,
  code: `JY0${index + 1}`,
  name,
  custDoc: { id: "archive-exchangeType", code: "exchangeType", name: "交易类型" },
  isEnable: 1,
}));

/** One row for each fee that is paid to the customer; nothing if there is none. */
function prepare(tables: Tables, summary: Row): Row | undefined {
  const fees = feesOf(tables, summary["applyBaseId"]).filter(
    ({ payObjectTypeCode, actualFee }) => payObjectTypeCode === "02" && Number(actualFee) > 0,
  );
  if (fees.length === 0) return undefined;
  const customer = tables.customers.find(({ id }) => id === summary["masterCustomerId"]) ?? {};
  const seller = named("saleOrganization", organizations[0]!);
  const market = { marketId: customer["marketAreaId"], marketName: customer["marketAreaName"] };
  return {
    sumApplyId: summary["id"],
    persistStatus: "new",
    ...named("payObjectType", { id: "02", code: "02", name: "客户" }),
    ...named("customer", customer),
    ...seller,
    ...market,
    customerSubReims: fees.map(({ feeItemId, feeItemCode, feeItemName, actualFee, undertakeTypeCode }) => ({
      persistStatus: "new",
      feeItemId,
      feeItemCode,
      feeItemName,
      actualFee,
      undertakeTypeCode,
      ...seller,
      ...market,
    })),
  };
}

/** Of each type's approved summaries all but the newest have been claimed; the bills are in all states. */
function seedBills(seeds: Tables): void {
  const approved = seeds.summaries.filter(({ approveStatus }) => approveStatus === 2);
  for (const [index, summary] of approved.slice(4).entries()) {
    const bill = prepare(seeds, summary);
    const id = `reim${index + 1}`;
    if (!bill) continue;
    seeds.customerReims.push({
      ...bill,
      id,
      persistStatus: "nrm",
      reimOrderNo: summary["billCode"].replace("ZJ", "FY"),
      reimApplyDate: summary["endDate"],
      isClose: index % 7 === 6 ? 2 : 1,
      ...status(Object.keys(STATUSES)[index % 4] as Status),
      ...named("financialOrganization", financeOffices[0]!),
      ...named("exchangeType", exchangeTypes[index % 3]!),
      customerSubReims: bill["customerSubReims"].map((row: Row, at: number) => ({
        ...row,
        id: `${id}-${at + 1}`,
        persistStatus: "nrm",
        ...named("department", departments[1]!),
      })),
    });
  }
}

function prepareForSummary({ params, tables }: Call) {
  const summary = tables.summaries.find(({ id }) => id === params["sumApplyId"]);
  // No fee is paid twice; only a rejected bill leaves it to be claimed.
  const isClaimed = tables.customerReims.some(
    ({ sumApplyId, customerReimStatusCode }) =>
      sumApplyId === params["sumApplyId"] && customerReimStatusCode !== "04",
  );
  const data = summary && !isClaimed && prepare(tables, summary);
  return data ? { code: 0, data } : { code: 1 };
}

function submit({ params, tables }: Call) {
  const bill = tables.customerReims.find(({ id }) => id === params["ids"]);
  if (bill?.["customerReimStatusCode"] !== "01") return refuse("只有自由态的费用单可以提交");
  Object.assign(bill, status("02"));
  return ok(null);
}

/** "0" stands for all; several values come joined by ",". */
function hasCloseState({ isClose }: Row, { params }: Call): boolean {
  const wanted = String(params["search_EQ_isClose"] ?? "0").split(",");
  return wanted.includes("0") || wanted.includes(String(isClose));
}

const bills = list("HTTP_ACT_CUSTMERREIMSLIST", "customerReims", {
  only: hasCloseState,
  filters: {
    search_EQ_isClose: "closeState",
    search_EQ_customerReimStatus: "search_IN_customerReimStatusCode",
  },
});

provide({
  tables: { customerReims: [] },
  rows: { archives: exchangeTypes },
  afterLoad: seedBills,
  services: [
    {
      ...bills,
      answer: (call) => bills.answer({ ...call, params: { sort: "reimApplyDate,desc", ...call.params } }),
    },
    detail("HTTP_ACT_CUSTMERREIMSDETAIL", "customerReims"),
    service("HTTP_ACT_CUSTMERREFEELIST", prepareForSummary),
    save("HTTP_ACT_CUSTMERREIMS", "customerReims", {
      fresh: () => ({ reimOrderNo: nextBillCode("FY"), isClose: 1, ...status("01") }),
    }),
    save("PUT HTTP_ACT_CUSTMERREIMS", "customerReims"),
    service("HTTP_ACT_CUSTMERREIMSSUBMIT", submit),
    service("HTTP_ACT_ORGANIZATION", () => financeOffices),
  ],
  tiles: [
    {
      id: "417",
      name: "客户费用单",
      icon: "icon-workbench_expense",
      url: "pages/indentCustomerReimbursementList",
      sections: { salesman: "客户与活动", manager: "申请单据" },
    },
  ],
});
