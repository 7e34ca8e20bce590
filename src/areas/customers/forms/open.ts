/** Opens the right form for a stored record. The forms edit a copy of what they are handed. */
import type { CustomerRecord } from "#areas/customers/customer";
import type { CustomerFormQuery } from "#areas/customers/forms/draft";
import { isProspectTemplate, isRetailerTemplate } from "#areas/customers/lookupTables";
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

export async function convertProspect(
  prospect: CustomerRecord,
  { id, pid }: { id: string; pid?: unknown },
  context: ListContext,
): Promise<void> {
  const query = { isapply: 1, ispotential: 0, channelId: String(id), ...context };
  if (String(pid) === "0")
    await openPage("pages/clienteleAdded?isNew=false", { ...query, customerDetail: prospect });
  if (String(pid) === "1")
    await openPage("pages/clienteleApplyAdded?isNew=false", { ...query, customerProDetail: prospect });
}
