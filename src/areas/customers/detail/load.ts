/** What the details of a customer and of a prospect load first, and their way to the map. */
import { type CustomerRecord, getCustomer } from "#areas/customers/customer";
import { channelTemplates, templateCodeOf } from "#areas/customers/lookupTables";
import { openPage } from "#screen/stack";

export interface TemplatedCustomer {
  record: CustomerRecord;
  /** Chooses the layout and the form. */
  templateCode: string;
}

export async function loadCustomer(id: string): Promise<TemplatedCustomer | undefined> {
  const [record, templates] = await Promise.all([
    getCustomer(id),
    // If the table can't be had, the code in the customer's record chooses the layout.
    channelTemplates().catch(() => []),
  ]);
  if (!record) return undefined;
  return {
    record,
    templateCode: templateCodeOf(templates, record.channelTypeId) ?? record.channelTypeCode ?? "",
  };
}

export const showPosition = (
  { longitude, latitude, detailAddr }: CustomerRecord,
  opener: { fromPageUrl: string; customerId: string; type?: string },
): Promise<void> =>
  openPage("pages/mapposition", { ...opener, lng: longitude, lat: latitude, address: detailAddr });
