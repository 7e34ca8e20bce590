/** The marketing activities that a customer hosts or takes part in. */

import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { approveStatus, period } from "#screen/helpers";
import type { RowOptions } from "#screen/views";

/** The fields of an activity application that its row shows. */
export type CustomerActivity = Nullable<{
  id: string;
  merTopic: string;
  applyTypeName: string;
  masterCustomerName: string;
  beginDate: number | string;
  endDate: number | string;
  approveStatus: number;
}>;

export interface OfCustomer {
  customerId: string;
  size?: number;
}

export const listHostedActivities = listService<CustomerActivity, OfCustomer>(
  "HTTP_CUSTOMERS_REFER_GETHOSTAPPLY",
  { size: 20 },
);
export const listJoinedActivities = listService<CustomerActivity, OfCustomer>(
  "HTTP_CUSTOMERS_REFER_GETPARTAPPPLY",
);

export const activityRow = (activity: CustomerActivity): RowOptions => ({
  title: activity.merTopic,
  after: approveStatus(activity.approveStatus),
  lines: [activity.applyTypeName, period(activity.beginDate, activity.endDate)],
});
