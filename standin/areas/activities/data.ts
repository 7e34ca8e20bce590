/** Marketing activities that customers hold together with the company: their applications and summaries. */

import { FloatCalc, sum } from "#core/numbers";
import { policies } from "#standin/areas/activities/policies";
import { activityTypes, placeTypeFields, placeTypes, typeFields } from "#standin/areas/activities/types";
import { customers, isDealer } from "#standin/data/customers";
import { brands, productLines } from "#standin/data/goods";
import { persons } from "#standin/data/organization";
import { billNumber, dayMs } from "#standin/data/random";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

export const APPLICATION_PROCESS = "mer_apply_conference";
export const SUMMARY_PROCESS = "mer_sum_conference";

const STATUSES = { "01": "未结案", "02": "已结案", "03": "已总结" };

export const activityStatus = (code: keyof typeof STATUSES) => ({
  applyBillStatusId: `status${code}`,
  applyBillStatusCode: code,
  applyBillStatusName: STATUSES[code],
  isSum: code === "03" ? "1" : "0",
});

/** Every type goes through these, newest first: the application's state and, if there is one, the summary's. */
const STAGES: [application: number, summary?: number][] = [[0], [1], [2], [2, 0], [2, 1], [2, 2], [3]];
const stageOf = (index: number) => STAGES[Math.floor(index / activityTypes.length)] ?? ([2, 2] as const);

const person = (code: string) => persons.find((one) => one.code === code)!;

const hosts = customers.filter(isDealer);

/** What each of the policy's fees came to: about as much as planned. */
export const actualFees = (index: number): number[] =>
  [3800, 1000, 2550].map((fee, place) => fee - ((index * 7 + place * 3) % 10) * 60);

/** The dealers host them by turns. The older ones were a colleague's in another branch. */
export const activities = Array.from({ length: 60 }, (_, index) => {
  const host = hosts[index % hosts.length]!;
  const type = activityTypes[index % activityTypes.length]!;
  const policy = policies[index % activityTypes.length]!;
  const standard = policy.policyInvestments[index % 3]!;
  const applicant = person(index < 28 ? "021201011" : "021201021");
  const [approveStatus, summaryStatus] = stageOf(index);
  const estimateAttendCount = 20 + (index % 5) * 10;
  const isVisit = type.code === "40";
  return {
    id: `activity${101 + index}`,
    billCode: billNumber("HD", 101 + index, 6, dayMs(-index * 3)),
    ...typeFields(type),
    ...{ merPolicyId: policy.id, merPolicyName: policy.merTopic, merPolicyTopic: policy.merTopic },
    ...{
      merTopic: `${policy.merTopic}第${15 - Math.floor(index / 4)}场（${host.marketAreaName}）`,
      merTarget: policy.merTarget,
    },
    ...{ masterCustomerId: host.id, masterCustomerCode: host.code, masterCustomerName: host.name },
    ...{ channelTypeId: host.channelTypeId, channelTypeCode: host.channelTypeCode },
    channelTypeName: host.channelTypeName,
    ...placeTypeFields(placeTypes[index % 3]!),
    place: isVisit ? "酒厂文化园" : "明湖国际酒店三楼宴会厅",
    estimateAttendCount,
    feePerPerson: standard.feePerPerson,
    sponsorLimit: FloatCalc.mult(standard.feePerPerson, estimateAttendCount),
    estimateCost: 7600.5,
    ...{ beginDate: dayMs(-index * 3), endDate: dayMs(-index * 3 + 1) },
    ...{ trackBeginDate: dayMs(-index * 3), trackEndDate: dayMs(-index * 3 + 30) },
    ...(isVisit && {
      ...{ isAttendFlagRaising: "1", isVisitRdCenter: "1", isProTrain: "0", isNeedProTeacher: "0" },
      ...{ minority: "回族 2 人", trainContent: "酿造工艺与品鉴方法", photoDemand: "30" },
      ...{ cateringDemand: "两正一早，含一桌清真餐", accommodationDemand: "标准间 15 间" },
    }),
    ...{ brandIds: brands[0]!.id, brandNames: brands[0]!.name },
    ...{ productLineIds: productLines[0]!.id, productLineNames: productLines[0]!.name },
    ...{ saleMarketId: host.marketAreaId, saleMarketName: host.marketAreaName },
    saleOrganizationId: applicant.organizationId,
    ...{ applyStaffId: applicant.id, applyTime: dayMs(-index * 3 - 1, 10) },
    creationTime: dayMs(-index * 3 - 1, 10),
    processDefinitionKey: APPLICATION_PROCESS,
    approveStatus,
    ...activityStatus(summaryStatus === undefined ? "01" : "03"),
  };
});

export const summaries = activities.flatMap((application, index) => {
  const [, approveStatus] = stageOf(index);
  if (approveStatus === undefined) return [];
  return {
    ...application,
    id: `summary${101 + index}`,
    billCode: application.billCode.replace("HD", "ZJ"),
    ...{ applyBaseId: application.id, policyBaseId: application.merPolicyId },
    actualCost: sum(actualFees(index)),
    creationTime: application.endDate,
    processDefinitionKey: SUMMARY_PROCESS,
    approveStatus,
    persistStatus: "nrm",
  };
});

/** Who started the flow of a seeded application or summary. */
export const submittedByApplicant = (bill: Row) => ({
  by: persons.find(({ id }) => id === bill["applyStaffId"])!.userId,
  code: bill["billCode"],
});

declare module "#standin/engine" {
  interface Tables {
    /** The applications. */
    activities: Row[];
    summaries: Row[];
  }
}

provide({ tables: { activities, summaries } });
