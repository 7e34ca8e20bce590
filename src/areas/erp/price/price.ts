/** Price-adjustment applications. */
import { type ErpBillKind, joinRecords } from "#areas/erp/kind";
import { dayOf, endOfDay, labelled, line, startOfDay, withRow } from "#areas/erp/values";
import { erpListing, erpRows, erpUser } from "#blocks/erpGateway";
import type { FilterData } from "#blocks/filter/field";
import { rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { yuan } from "#screen/helpers/amounts";

export type PriceBill = Nullable<{
  pk_adjpromote: string;
  vbillcode: string;
  dmakedate: string;
  fstatusflag: Numeric;
  billsType: string;
  trantypeid: string;
  ctrantypecode: string;
  trantype_name: string; // ours
  customer_code: string;
  customer_name: string; // ours
  material_code: string;
  material_name: string;
  material_spec: string;
  material_type: string;
  material_unit: string;
  pk_sendtype: string;
  sendtype_name: string; // ours
  sendplace: string;
  sendplace_name: string; // ours
  pricepolicy: string;
  pricepolicy_name: string;
  /** The price list. */
  pk_tariffdef: string;
  nbaseprice: Numeric;
  npriceadd: Numeric;
  nsinglelimitnum: Numeric;
  /** The range of adjustment that the ERP system allows. */
  differprice: Numeric;
  vnote: string;
}> & {
  /** The goods after the first: only a bill that was made at a desk has any. */
  bvos?: PriceBill[] | null;
};

const ROW_FIELDS = ["nbaseprice", "npriceadd", "nsinglelimitnum", "differprice"] as const;
type StoredBill = PriceBill & Nullable<{ items: PriceBill[] }>;

const billOf = ({ items, ...head }: StoredBill): PriceBill =>
  withRow<PriceBill>(head, items?.[0], ROW_FIELDS);

const listing = (data: object, size = 20) =>
  erpListing(
    "adjustquery",
    { usercode: erpUser(), ...data },
    { size, rows: (bills: StoredBill[]) => rowsOf(bills).map(billOf) },
  );

const ANY_GOODS = { pk_adjpromote: "", pk_material: "", material_name: "" };
const UNFILTERED = {
  ...ANY_GOODS,
  pk_customer: "",
  dmakedate: "",
  fstatusflag: "",
  pk_sendtype: "",
  sendplace: "",
  pricepolicy: "",
};

const filtered = (filter: FilterData) => ({
  ...ANY_GOODS,
  pk_customer: filter["indentCutomer"],
  begindate: startOfDay(filter["applyDate"]),
  enddate: endOfDay(filter["applytoDate"]),
  fstatusflag: filter["applyStatus"],
  pk_sendtype: filter["pk_sendtype"],
  sendplace: filter["sendplace"],
  pricepolicy: filter["pricepolicy"],
});

export const priceKind: ErpBillKind<PriceBill> = {
  indentType: "priceApply",
  billType: "4313",
  name: "价格申请单",
  keyField: "pk_adjpromote",
  trailTypeField: "ctrantypecode",
  startNote: "价格申请单发起",
  historyKey: constant.KEY_STORE_PRICEAPPLY_HISTORY_JSON,
  pages: { list: "pages/indentPrice", detail: "pages/indentPriceMessage", form: "pages/indentPriceAdded" },
  save: { method: "adjpromote", listField: "adjpromote", types: { edit: "2", delete: "3" } },
  decidedOn: [
    ...(["customer_code", "material_code", "pk_sendtype", "sendplace", "pricepolicy"] as const),
    ...(["nbaseprice", "npriceadd", "nsinglelimitnum"] as const),
  ],
  async load(pk_adjpromote) {
    const data = { ...UNFILTERED, pk_adjpromote, size: 100, page: 1 };
    return joinRecords((await erpRows<StoredBill>("adjustquery", data)).map(billOf), "pk_adjpromote");
  },
  list: (filter) => (filter ? listing(filtered(filter), 15) : listing(UNFILTERED)),
  search: (keyword) => listing({ keyword }),
  row: (bill) => ({
    title: bill.customer_name ?? bill.customer_code,
    lines: [
      line(bill.material_name ?? bill.material_code, labelled("调价", yuan(bill.npriceadd))),
      line(bill.vbillcode, dayOf(bill.dmakedate)),
    ],
  }),
};

/** Covers the screen: a bill must not be saved before its prices are there. */
const WAITING = { showPreloader: true };

export const getDifferPrice = async (request: object) =>
  (await erpRows<{ differPrice: Numeric }>("differquery", request, WAITING))[0]?.differPrice;

/** `vbdef9` is the id of the price policy that the price list prescribes, if any. */
export type PriceList = Pick<PriceBill, "pk_tariffdef" | "nbaseprice" | "pricepolicy_name"> &
  Nullable<{ vbdef9: string }>;

export const getPriceForm = async (request: object) =>
  (await erpRows<PriceList>("tariffquery", request, WAITING))[0];
