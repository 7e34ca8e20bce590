/** The customers whom the signed-in salesperson serves: one short list without pages. */

import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";

export type StaffCustomer = Nullable<{
  id: string | number;
  name: string;
  code: string;
  [field: string]: unknown;
}>;

export const listStaffCustomers = listService<StaffCustomer, object>("HTTP_SALESTARGETS_CUSTOMERS", {
  size: 0,
});
