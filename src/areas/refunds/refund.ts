/** A refund application ("退票申请单") asks to cancel what is left of a sales order with one item. */
import { endOfDay, startOfDay, textOf, timeOf } from "#areas/erp/values";
import type { Order } from "#areas/salesOrders/order";
import type { FilterData } from "#blocks/filter/field";
import { type Listing, listService, readPage, rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { getRecord, post, put } from "#core/service";
import { appUser, department, person, salesOrganization } from "#core/user";

/** Quantities and amounts are text. */
export type RefundApplication = Nullable<{
  id: string;
  code: string;
  name: string;
  /** "0" free, "1" in approval, "2" approved, "3" rejected. */
  stateCode: string;
  applyDate: string;
  reason: string;
  creatorId: string;
  deptId: string;
  /** The department's name. */
  areaName: string;
  psndoc_org: string;
  psndoc_orgname: string;
  personOrg: string;
  personOrgname: string;
  saleorderId: string;
  saleorderCode: string;
  saleorderStatus: string;
  saleorderDate: string;
  /** The customer's ERP code, not its key. */
  custId: string;
  custName: string;
  productId: string;
  productName: string;
  productCode: string;
  productSpec: string;
  productType: string;
  /** The ex-factory price. */
  price: string;
  nnum: string;
  /** The quantity to cancel. */
  orderrestNum: string;
  nmny: string;
  taxprice: string;
}>;

/** A new application of the current user, without its reason and date. */
export function refundFor(order: Order, saleorderId: Maybe<string>): RefundApplication {
  const [item = {}] = order.items;
  const { code, name } = salesOrganization();
  const fields = {
    name: "退票申请单",
    creatorId: appUser().id,
    deptId: department().id,
    psndoc_org: code,
    psndoc_orgname: name,
    personOrg: code,
    personOrgname: name,
    saleorderId,
    saleorderCode: order.vbillcode,
    saleorderStatus: order.fstatusflag,
    saleorderDate: timeOf(order.dbilldate),
    custId: order.ccustomer_code,
    custName: order.ccustomer_name,
    productId: item.cmaterialid,
    productName: item.cmaterialid_name,
    productCode: item.cmaterialid_code,
    productSpec: item.materialspec,
    productType: item.materialtype,
    price: item.vbdef7,
    nnum: item.nnum,
    orderrestNum: item.orderrest_num,
    nmny: item.norigtaxmny,
    taxprice: item.nqtorigtaxprice,
  };
  return Object.fromEntries(Object.entries(fields).map(([field, value]) => [field, textOf(value)]));
}

export const listRefunds = listService<RefundApplication>("HTTP_INDENT_REFUNDAPPLY", { size: 10 });

/** This service chooses its own page size, so the list must end by an empty page. */
export function filterRefunds({
  indentCutomer,
  applyDate,
  applytoDate,
  applyStatus,
}: FilterData): Listing<RefundApplication> {
  const conditions = {
    dr: 0,
    person: person().id,
    custId: indentCutomer ? [indentCutomer] : [],
    beginDate: startOfDay(applyDate),
    endDate: endOfDay(applytoDate),
    state: applyStatus ? String(applyStatus).split(",") : [],
  };
  return {
    size: 10,
    async fetchPage(page) {
      const path = "reze-cooperation-trade/trade/refundapplys/appScreen";
      const reply = await post(path, { ...conditions, page });
      return { rows: rowsOf(readPage<RefundApplication>(path, reply).rows) };
    },
  };
}

const search = listService<RefundApplication, object>("HTTP_INDENT_REFUNDSEARCH");

export const searchRefunds = (keyword: string): Listing<RefundApplication> =>
  search({ keyword, person: person().id });

export const getRefund = (id: string) => getRecord<RefundApplication>("HTTP_INDENT_REFUNDDETAIL", { id });

const WAITING = { showPreloader: true };

export const createRefund = (refund: RefundApplication) =>
  post<RefundApplication>("HTTP_INDENT_REFUNDAPPLY", refund, WAITING);

/** The reply needn't repeat the id; an empty one means that nothing was stored. */
export async function updateRefund(refund: RefundApplication): Promise<RefundApplication> {
  const reply = await put<RefundApplication>("HTTP_INDENT_REFUNDAPPLY", refund, WAITING);
  return { ...refund, id: reply?.id ?? refund.id };
}

/** For a form that has just created the application: only the service knows its number and state. */
export const changeReason = async ({ id, reason }: RefundApplication & { id: string }) =>
  updateRefund({ ...(await getRefund(id)), reason });

export const deleteRefund = ({ id }: RefundApplication) =>
  post("HTTP_INDENT_REFUNDDELETE", { ids: id }, { ...WAITING, form: true });
