/** The record that the application form starts with. */
import type { TypeQuery } from "#areas/activities/activity";
import type { Application } from "#areas/activities/application/application";
import { constant } from "#core/constant";
import { filledWith } from "#core/utils";

/** The service expects every field of a new application, if only empty. */
const EMPTY_FIELDS = `id beginDate endDate merPolicyId merPolicyTopic merTopic merTarget
  masterCustomerId masterCustomerCode masterCustomerName channelTypeId channelTypeCode channelTypeName
  placeTypeId placeTypeCode placeTypeName place estimateAttendCount feePerPerson sponsorLimit estimateCost
  trackBeginDate trackEndDate minority isAttendFlagRaising isVisitRdCenter isProTrain isNeedProTeacher trainContent
  saleMarketId saleMarketCode saleMarketName saleOrganizationId saleOrganizationCode saleOrganizationName
  applyTypeId applyTypeCode applyTypeName applyStaffId applyTime approveStaffId approveTime approveStatus
  applyBillStatusId applyBillStatusCode applyBillStatusName isSum totalEstimateSaleTarget totalEstimateTotalFee
  totalPersonNum photoDemand cateringDemand accommodationDemand conferenceDemand remark persistStatus
  brandIds brandNames productLineIds productLineNames`.split(/\s+/);

export const newApplication = (type: TypeQuery): Application => ({
  ...filledWith("", EMPTY_FIELDS),
  applyTypeId: type.activityTypeId ?? "",
  applyTypeCode: type.activityTypeCode ?? "",
  applyTypeName: type.activityTypeName ?? "",
  persistStatus: "new",
});

const { SECOND_CONFERENCE, THIRD_CONFERENCE, VISIT_FACTORY } = constant.ACTIVITYTYPE;

const TYPE_FLAGS: Partial<Record<string, Application>> = {
  [SECOND_CONFERENCE]: { isSecondConference: true },
  [THIRD_CONFERENCE]: { isThirdConference: true },
  [VISIT_FACTORY]: { isFourConference: true },
};

export const typeFlag = (type: TypeQuery): Application => TYPE_FLAGS[type.activityTypeCode ?? ""] ?? {};
