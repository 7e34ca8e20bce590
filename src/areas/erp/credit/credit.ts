/** Credit-limit applications. */
import { type ErpBillKind, joinRecords } from "#areas/erp/kind";
import { dayOf, endOfDay, labelled, line, startOfDay, withRow } from "#areas/erp/values";
import { erpListing, erpQuery, erpRows, erpUser } from "#blocks/erpGateway";
import type { FilterData } from "#blocks/filter/field";
import { rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { currentOrganization } from "#core/user";
import { yuan } from "#screen/helpers/amounts";

export type CreditBill = Nullable<{
  ccreditauditid: string;
  vbillcode: string;
  dbilldate: string;
  fstatusflag: Numeric;
  billOrTranstype: string;
  ctrantypeid: string;
  ctrantypename: string;
  /** The credit control domain. */
  pk_org: string;
  org_name: string; // ours
  cust_code: string;
  cust_name: string; // ours
  climitlevel: string;
  climitlevelName: string;
  climittypeid: string;
  climittypename: string; // ours
  /** The quota applied for before this bill. */
  norglimitmny: Numeric;
  currentapply: Numeric;
  dfromdate: string;
  dtodate: string;
  vnote: string;
  /** Two fields that the company defines in the ERP system. */
  vdef1: string;
  vdef2: string;
  /** Photo paths, joined by ",". */
  vdef11: string;
}> & {
  /** The quotas after the first: only a bill that was made at a desk has any. */
  bvos?: CreditBill[] | null;
};

const ROW_FIELDS = [
  ...(["climittypeid", "climittypename", "norglimitmny"] as const),
  ...(["currentapply", "dfromdate", "dtodate"] as const),
];

type StoredBill = CreditBill & Nullable<{ items: CreditBill[] }>;

function billOf({ items, ...head }: StoredBill): CreditBill {
  const [row, ...bvos] = rowsOf(items);
  return { ...withRow<CreditBill>(head, row, ROW_FIELDS), bvos };
}

const listing = (data: object) =>
  erpListing(
    "creditqryparam",
    { usercode: erpUser(), ...data },
    { size: 20, rows: (bills: StoredBill[]) => rowsOf(bills).map(billOf) },
  );

const listOfOne = (id: unknown) => (id ? [id] : []);

const filtered = (filter: FilterData) => ({
  ccustid: filter["indentCutomer"],
  dbilldatefrom: startOfDay(filter["applyDate"]),
  dbilldateto: endOfDay(filter["applytoDate"]),
  ctrantypeid: listOfOne(filter["billsType"]),
  fstatusflag: filter["applyStatus"],
  climittypeid: listOfOne(filter["creditType"]),
});

export const creditKind: ErpBillKind<CreditBill> = {
  indentType: "creditApply",
  billType: "4320",
  name: "信用申请单",
  keyField: "ccreditauditid",
  trailTypeField: "billOrTranstype",
  startNote: "信用申请单发起",
  historyKey: constant.KEY_STORE_CREDITAPPLY_HISTORY_JSON,
  pages: { list: "pages/indentCredit", detail: "pages/indentCreditMessage", form: "pages/indentCreditAdded" },
  save: {
    method: "creditremote",
    listField: "credits",
    types: { edit: "3", delete: "2" },
    more: () => ({ picUrl: "", usercode: erpUser() }),
    savedBill: ({ credits }: Nullable<{ credits: CreditBill[] }>) => credits?.[0],
  },
  decidedOn: ["cust_code", "climittypeid", "currentapply", "dfromdate", "dtodate"],
  async load(ccreditauditid) {
    const blank = { ctrantypeid: "", fstatusflag: "", ccustid: "", climittypeid: "", pk_org: "" };
    const data = { ccreditauditid, dbilldatefrom: "", dbilldateto: "", ...blank };
    return joinRecords((await erpRows<StoredBill>("creditqryparam", data)).map(billOf), "ccreditauditid");
  },
  list: (filter) =>
    listing({
      ccreditauditid: "",
      ...(filter
        ? filtered(filter)
        : { pk_org: currentOrganization().creditcontrolext01, ctrantypeid: "", fstatusflag: "" }),
    }),
  search: (keyword) => listing({ keyword }),
  row: (bill) => ({
    title: bill.cust_name ?? bill.cust_code,
    lines: [
      line(bill.climittypename, labelled("申请", yuan(bill.currentapply))),
      line(bill.vbillcode, dayOf(bill.dbilldate)),
    ],
  }),
};

/** Covers the screen: a bill must not be saved before its quota is there. */
const WAITING = { showPreloader: true };

export const getCreditGrade = (pk_org: string, ccustid: string) =>
  erpQuery<Pick<CreditBill, "climitlevel" | "climitlevelName">>(
    "creditlevelquery",
    { pk_org, ccustid },
    WAITING,
  );

export async function getAlreadyCredit(pk_org: string, climittypeid: string, ccustomerid: string) {
  const subject = { pk_org, climittypeid, ccustomerid };
  return (await erpRows<Pick<CreditBill, "norglimitmny">>("nolmnyqry", subject, WAITING))[0];
}
