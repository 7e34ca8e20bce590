/** A marketing activity in the field. The execution pages use it too; they import from this area, not the reverse. */
import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";

export type Activity = Nullable<{
  id: string;
  billCode: string;
  merTopic: string;
  merTarget: string;
  programContent: string;
  beginDate: number;
  endDate: number;
  applySeniorTypeCode: string;
  applySeniorTypeName: string;
  applyTypeId: string;
  applyTypeName: string;
  applyBillStatusCode: string;
  applyBillStatusName: string;
  masterCustomerId: string;
  masterCustomerName: string;
  saleMarketName: string;
  productLineName: string;
  applyStaffName: string;
  estimatePrice: number;
  launchNumber: number;
  remark: string;
  /** 1: the activity takes sign-ups. */
  isSing: string | number;
  applyAttendrCount: number;
}>;

export const listActivities = listService<Activity, object>("HTTP_VH_ACTIVITY_GETLIST");
