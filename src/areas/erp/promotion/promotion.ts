/** Promotional-goods applications. */
import type { ErpBillKind } from "#areas/erp/kind";
import { dayOf, endOfDay, erpTime, labelled, line, startOfDay } from "#areas/erp/values";
import { erpListing, erpQuery, erpRows, erpUser } from "#blocks/erpGateway";
import type { FilterData } from "#blocks/filter/field";
import { constant } from "#core/constant";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { yuan } from "#screen/helpers/amounts";

export type PromotionBillRow = Nullable<{
  /** The activity's promotion item that the row was prepared from. */
  csrcbid: string;
  vsrcrowno: Numeric;
  ccostsubjid: string;
  ccostsubjname: string;
  csendstockorgid: string;
  csendstockorgcode: string;
  csendstockorgname: string;
  cmaterialcode: string;
  cmaterialname: string;
  cmaterialspec: string;
  cmaterialtype: string;
  cmaterialunit: string;
  /** Available quantity. */
  natpnum: Numeric;
  nnum: Numeric;
  ncollarnum: Numeric;
  norigprice: Numeric;
  /** Amount including tax. */
  nmaterialorigmny: Numeric;
  /** Amount drawn this year. */
  vdef2: Numeric;
}>;

export type PromotionBill = Nullable<{
  cbillid: string;
  vbillcode: string;
  dbilldate: string;
  fstatusflag: Numeric;
  pk_org: string;
  ctrantypeid: string;
  ctrantypename: string;
  vtrantypecode: string;
  cfeecustomerid: string;
  cfeecustomercode: string;
  cfeecustomername: string;
  /** Budget attribute; `budgetname` is its name. */
  vdef4: string;
  budgetname: string;
  /** "Y": to be delivered. */
  vdef3: string;
  ntotalorigmny: Numeric; // ours
  vnote: string;
  bvos: PromotionBillRow[];
}>;

const listing = (data: object, size: number) =>
  erpListing(
    "m4642query",
    { usercode: erpUser(), ...data },
    {
      size,
      rows: ({ promos }: Nullable<{ promos: PromotionBill[] }>) => promos,
    },
  );

const filtered = (filter: FilterData) => ({
  cfeecustomerid: filter["indentCutomer"],
  begindate: startOfDay(filter["applyDate"]),
  enddate: endOfDay(filter["applytoDate"]),
  fstatusflag: filter["applyStatus"],
});

export const promotionKind: ErpBillKind<PromotionBill> = {
  indentType: "promotionApply",
  billType: "4642",
  name: "助促销品申请单",
  keyField: "cbillid",
  trailTypeField: "vtrantypecode",
  startNote: "助促销申请单发起",
  historyKey: constant.KEY_STORE_PROMOTIONAPPLY_APPLY_HISTORY_JSON,
  pages: {
    list: "pages/indentPromotionApply",
    detail: "pages/indentPromotionMessage",
    form: "pages/indentPromotionAdded",
  },
  save: { method: "m4642remote", listField: "promotions", types: { edit: "3", delete: "2" } },
  decidedOn: ["cfeecustomercode", "vdef4", "cmaterialcode", "nnum", "norigprice"],
  load: (cbillid) => erpQuery<PromotionBill>("m4642detail", { cbillid }),
  list: (filter) =>
    listing(
      {
        cbillid: "",
        cmaterialvid: "",
        ...(filter ? filtered(filter) : { cfeecustomerid: "", fstatusflag: "" }),
      },
      15,
    ),
  search: (keyword) => listing({ keyword }, 20),
  row: (bill) => ({
    title: bill.cfeecustomername,
    lines: [
      line(bill.budgetname, labelled("金额", yuan(bill.ntotalorigmny))),
      line(bill.vbillcode, dayOf(bill.dbilldate)),
    ],
  }),
};

export const getAvailable = async (orgid: string, goods: string) =>
  (await erpRows<{ natpnum: Numeric }>("usenumquery", { orgid, pk_materials: [goods] }))[0]?.natpnum;

export const getReferencePrice = async (orgid: string, pk_material: string) =>
  (await erpRows<{ refprice: Numeric }>("refpricequery", { pk_material, orgid }))[0]?.refprice;

export async function getYearAmount() {
  const nnow = erpTime();
  const data = { vtrantypecode: "4642", firstyear: startOfDay(`${nnow.slice(0, 4)}-01-01`), nnow };
  return (await erpRows<{ nyearprice: Numeric }>("nyearpricequery", data))[0]?.nyearprice;
}
