/** Opens the right form for a stored record. The forms edit a copy of what they are handed. */
import type { CustomerRecord } from "#areas/customers/customer";
import type { TemplatedCustomer } from "#areas/customers/detail/load";
import type { CustomerFormQuery } from "#areas/customers/forms/draft";
import {
  isProspectiveRetailerTemplate,
  isProspectTemplate,
  isRetailerTemplate,
} from "#areas/customers/lookupTables";
import { openPage } from "#screen/stack";

type ListContext = Pick<CustomerFormQuery, "type" | "protype">;

export function editCustomer(
  record: CustomerRecord,
  templateId: string,
  context: ListContext = {},
): Promise<void> {
  const query = { templateId, channelId: record.channelTypeId, ...context };
  if (isRetailerTemplate(templateId))
    return openPage("pages/clienteleAdded?isNew=false", {
      ...query,
      customerType: "commonClientType",
      customerDetail: record,
    });
  const form = isProspectTemplate(templateId)
    ? "pages/clienteleProspectiveAdded"
    : "pages/clienteleApplyAdded";
  return openPage(`${form}?isNew=false`, {
    ...query,
    customerType: "potentialClientType",
    customerProDetail: record,
  });
}

/** A prospective retailer's parent is a prospect too, and can't be a real retailer's superior dealer. */
const NO_SUPERIOR = { saleCustomerId: null, saleCustomerCode: null, saleCustomerName: null };

export async function convertProspect(
  { record, templateCode }: TemplatedCustomer,
  { id, pid }: { id: string; pid?: unknown },
  context: ListContext,
): Promise<void> {
  const query = { isapply: 1, ispotential: 0, channelId: String(id), ...context };
  if (String(pid) === "0") {
    const superior = isProspectiveRetailerTemplate(templateCode) ? NO_SUPERIOR : {};
    const customerDetail = { ...record, ...superior };
    await openPage("pages/clienteleAdded?isNew=false", { ...query, customerDetail });
  }
  if (String(pid) === "1")
    await openPage("pages/clienteleApplyAdded?isNew=false", { ...query, customerProDetail: record });
}
