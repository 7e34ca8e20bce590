import { billNumber } from "#standin/data/random";
import type { SmokeEntries } from "../support/smoke";

const customer = { customerId: "customer10001" };
const drill = { query: { currentMarketAreaId: "area1", dateType: "1", numType: "2" }, shows: "KH10001" };

export default {
  "pages/clientele": { query: { type: "22" } },
  "pages/clienteleRetail": { query: { type: "34" } },
  "pages/clienteleHostActivity": { query: customer, shows: "新品品鉴订货会" },
  "pages/clientelePartActivity": { query: customer },
  "pages/clientTransferMessage?customerId=transfer103": { shows: billNumber("YJ", 103) },
  "pages/clientTransferMessage?billId=transfer101&orderTaskType=CHECK&orderDealType=on": {
    account: "branch",
    shows: "同意",
  },
  "pages/clientTransferApply": { shows: "片区调整" },
  "pages/clientTransferAdd?isNew=true": { shows: "请选择移交客户" },
  "pages/clientTransferAdd": { query: (db) => ({ clientTransferData: db.transfers[0] }), shows: "7 家" },
  "pages/clienteleApply": { shows: "SQ10101" },
  "pages/clienteleApplyAdded?isNew=true": { query: { channelId: "01" }, shows: "经营范围 1" },
  "pages/clienteleApplyAdded?isNew=false": {
    query: (db) => ({ customerProDetail: db.applications[0] }),
    shows: "9 张",
  },
  "pages/clienteleApplyMessage?customerId=application101": { shows: "公章" },
  "pages/clienteleApplyMessage?customerId=application102&orderTaskType=CHECK&orderDealType=on": {
    account: "branch",
    shows: "同意",
  },
  "pages/clienteleAdded?isNew=true": { query: { channelId: "02" }, shows: "上级总经销" },
  "pages/clienteleMessage": { query: { customerId: "customer10002" }, shows: "是否配送" },
  "pages/clienteleProspective": { shows: "QZ10101" },
  "pages/clienteleProspectiveAdded?isNew=true": { query: { channelId: "99" }, shows: "潜在上级经销商" },
  "pages/clienteleProspectiveMessage": { query: { customerId: "prospect101" }, shows: "转为客户" },
  "pages/clienteleProspectiveVisit": { query: (db) => ({ visitDatas: db.visits.slice(0, 4) }) },
  "pages/clienteleProspectiveChange": {
    query: { changeDatas: [{ fieldName: "联系人", oldFieldValue: "null", newFieldValue: "王丽" }] },
    shows: "无 → 王丽",
  },
  "pages/clienteNameDetail": { query: { name: "泉城" }, shows: "济南泉城商贸有限公司" },
  "pages/clienteleDelivery": drill,
  "pages/clienteleLoss": drill,
  "pages/clienteleReimbursement": drill,
  "pages/varnholt/clientele": { shows: "KH10001" },
  "pages/varnholt/clienteleMessage": { query: (db) => ({ customer: db.customers[0] }), shows: "KH10001" },
  "pages/varnholt/contactPerson": {
    query: { customerContacts: [{ name: "王建国", mobile: "13864102275" }] },
    shows: "王建国",
  },
  "pages/varnholt/clienteleBusiness": {
    query: { customerManagerRelations: [{ personName: "李明" }] },
    shows: "李明",
  },
  "pages/selectCustomer": { shows: "全选" },
} satisfies SmokeEntries;
