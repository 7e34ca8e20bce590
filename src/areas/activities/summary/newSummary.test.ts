import assert from "node:assert/strict";
import { test } from "node:test";
import { newSummary } from "#areas/activities/summary/newSummary";

/** Copied as they are. */
const COPIED = {
  ...{
    applyTypeId: "type",
    merPolicyId: "policy",
    merPolicyTopic: "秋季政策",
    merTopic: "品鉴",
    merTarget: "订货",
  },
  ...{ masterCustomerId: "customer", masterCustomerName: "金鼎酒行", place: "宴会厅" },
  ...{ placeTypeId: "place", placeTypeCode: "01", placeTypeName: "本地酒店" },
  ...{
    beginDate: "2024-05-10",
    endDate: "2024-05-11",
    trackBeginDate: "2024-05-12",
    trackEndDate: "2024-06-12",
  },
  ...{ trainContent: "酿造", minority: "回族", photoDemand: "30", estimateCost: 70, actualCost: 60 },
  ...{ isAttendFlagRaising: "1", isVisitRdCenter: "0", isProTrain: "1", isNeedProTeacher: "0" },
  ...{ cateringDemand: "两正", accommodationDemand: "标准间", conferenceDemand: "投影" },
  ...{ channelTypeId: "channel", channelTypeName: "团购", estimateAttendCount: 3, feePerPerson: "120.1" },
  ...{ brandIds: "b1,b2", brandNames: "甲,乙", productLineIds: "l1", productLineNames: "高端" },
};

test("a new summary takes the application's fields, each under its own name", () => {
  const application = {
    ...{ ...COPIED, id: "apply", billCode: "HD1", applyTypeCode: "20", approveStatus: 2, remark: "急" },
    ...{ applyStaffId: "person", applyTime: 5, persistStatus: "nrm" },
    ...{ applyBillStatusId: "open", applyBillStatusCode: "01", applyBillStatusName: "未结案" },
  };
  const type = { sumTypeId: "sum", sumTypeCode: "s20", sumTypeName: "会议总结" };
  assert.deepEqual(newSummary(application, type), {
    ...{ ...COPIED, ...type, sponsorLimit: 360.3 },
    ...{ applyBaseId: "apply", policyBaseId: "policy", sumStaffId: "person", sumTime: 5 },
    ...{ sumBilleStatusId: "open", sumBillStatusCode: "01", sumBillStatusName: "未结案" },
  });
});
