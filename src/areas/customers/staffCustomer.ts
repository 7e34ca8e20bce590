/** The customers whom the signed-in salesperson serves: one short list without pages. */
import { listService } from "#blocks/list/source";

export interface StaffCustomer {
  id: string | number;
  name: string;
  code?: string | null;
  [field: string]: unknown;
}

export const listStaffCustomers = listService<StaffCustomer, object>("HTTP_SALESTARGETS_CUSTOMERS", {
  size: 0,
});
