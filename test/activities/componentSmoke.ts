/** The smoke entries of the component pages: participants, orders, sponsorship, team, photos and fee bills. */
import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";

/** The demo salesman's conference whose summary is still free. */
export const SUMMARY = {
  applyId: "activity113",
  sumApplyId: "summary113",
  approveStatus: 0,
  pageType: "summary",
};
export const APPLICATION = { applyId: "activity101", approveStatus: 0, pageType: "apply" };

const customer = (db: Tables) => ({
  ...SUMMARY,
  customerId: db.customers[0]!["id"],
  customerName: db.customers[0]!["name"],
});
const line = (db: Tables) => ({ ...SUMMARY, listData: { ...db.activityOrderLines[0], orderSum: 180.5 } });
const bill = { query: { id: "reim1" }, shows: "承担部门" };

export const componentEntries: SmokeEntries = {
  "pages/mkma/activityParticipant": { query: SUMMARY, shows: "已签到" },
  "pages/mkma/analysisMtsumclient": { query: SUMMARY, shows: "全选" },
  "pages/mkma/analysisMtsumperson": { query: SUMMARY, shows: "全选" },
  "pages/mkma/activityClientOrderDetails": { query: customer, shows: "原订货量" },
  "pages/mkma/activityClientOrderDetailsEdit": { query: customer, shows: "原订货量" },
  "pages/mkma/activityOrderList": { query: SUMMARY, shows: "260.5" },
  "pages/mkma/activityOrderDetail": { query: line, shows: "60.5" },
  "pages/mkma/activityOrderEdit": { query: line, shows: "180.5" },
  "pages/mkma/activitySponsorshipDetail": { query: SUMMARY, shows: "实际销量" },
  "pages/mkma/activitySponsorshipEdit": {
    query: (db) => ({ ...APPLICATION, applySponsorships: db.activitySponsorships.slice(0, 2) }),
    shows: "预计销量",
  },
  "pages/mkma/activityPromoteTeamList": { query: APPLICATION, shows: "首席品酒师" },
  "pages/mkma/promotionTeamFilter": { shows: "见习讲师" },
  "pages/mkma/activityPromoteTeamDetail": {
    query: (db) => ({ ...SUMMARY, id: db.summaryTeams[0]!["id"] }),
    shows: "实际课时",
  },
  "pages/mkma/activityPromoteTeamEdit": { query: APPLICATION, shows: "预计课时" },
  "pages/mkma/activityPhotoList": { query: SUMMARY, shows: "绒面相纸" },
  "pages/mkma/activityPhotoEdit": {
    query: (db) => ({ ...SUMMARY, photoData: db.groupPhotos.slice(0, 2) }),
    shows: "实际数量",
  },
  "pages/mkma/activityApplyArrange": { query: APPLICATION, shows: "聚丰园酒楼" },
  "pages/mkma/activityApplyRepast": {
    query: { id: "activity101", listType: "ConferencesContent" },
    shows: "三楼宴会厅",
  },
  "pages/mkma/activityCustomerReimbursementList": {
    query: (db) => ({ sumApplyId: db.customerReims[0]!["sumApplyId"] }),
    shows: "共 1 张",
  },
  "pages/mkma/activityCustomerReimbursementDetail": bill,
  "pages/mkma/activityCustomerReimbursementEdit": { query: SUMMARY, shows: "餐饮费" },
  "pages/mkma/customerReimFilter": { query: { type: "organizationRef" }, shows: "财务部" },
  "pages/indentCustomerReimbursementDetail": bill,
  "pages/indentCustomerReimbursementEdit": { query: { isNew: "true" }, shows: "费用明细 1" },
};
