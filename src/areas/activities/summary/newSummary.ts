/** The record that the summary form starts with. */
import type { SummaryTypeQuery } from "#areas/activities/activity";
import type { Application } from "#areas/activities/application/application";
import { sponsorLimit } from "#areas/activities/basicInfo/standards";
import type { Summary } from "#areas/activities/summary/summary";
import { fieldsOf } from "#core/utils";

const COPIED = `applyTypeId merPolicyId merPolicyTopic merTopic merTarget masterCustomerId masterCustomerName
  place placeTypeId placeTypeCode placeTypeName beginDate endDate trackBeginDate trackEndDate trainContent
  isAttendFlagRaising isVisitRdCenter isProTrain isNeedProTeacher estimateAttendCount feePerPerson minority
  actualCost estimateCost channelTypeId channelTypeName cateringDemand accommodationDemand conferenceDemand
  photoDemand brandIds brandNames productLineIds productLineNames`.split(/\s+/) as (keyof Application)[];

export const newSummary = (application: Application, type: SummaryTypeQuery): Summary => ({
  ...fieldsOf(application, COPIED),
  applyBaseId: application.id,
  policyBaseId: application.merPolicyId,
  sumTypeId: type.sumTypeId,
  sumTypeCode: type.sumTypeCode,
  sumTypeName: type.sumTypeName,
  sponsorLimit: sponsorLimit(application),
  sumStaffId: application.applyStaffId,
  sumTime: application.applyTime,
  sumBilleStatusId: application.applyBillStatusId,
  sumBillStatusCode: application.applyBillStatusCode,
  sumBillStatusName: application.applyBillStatusName,
});
