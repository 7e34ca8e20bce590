/** The record as the three customer forms hold it, and as they send it. */
import { type CustomerRecord, regionOf } from "#areas/customers/customer";
import type { ScopeBlock } from "#areas/customers/forms/businessScope";
import { isBlank } from "#core/texts";
import { filledWith } from "#core/utils";

export interface CustomerDraft extends CustomerRecord {
  /** An application's `customerAreas` while they are being edited. */
  scopes?: ScopeBlock[];
}

export interface CustomerFormQuery {
  /** "true" for a new record. */
  isNew?: string;
  /** The channel type: the menu entry's, the edited record's, or the target of a conversion. */
  channelId?: string;
  templateId?: string;
  customerType?: string;
  /** 1 and 0 when a prospect is being converted. */
  isapply?: number;
  ispotential?: number;
  /** Handed back to the opening list. */
  type?: string;
  protype?: string;
  fromPageUrl?: string;
}

/** The record to edit with its region as one text; nothing for a new record. */
export const editedDraft = (
  query: CustomerFormQuery,
  record: CustomerRecord | undefined,
  regionSeparator: string,
): CustomerDraft | undefined =>
  query.isNew === "true" || !record ? undefined : { ...record, addr: regionOf(record, regionSeparator) };

type Field = keyof CustomerRecord;

const REGION: Field[] = ["provinceId", "cityId", "countyId", "townId"];

/** What a new record sends for the inputs and pickers that the user leaves alone. */
export function newDraft({ channelId }: CustomerFormQuery, inputs: Field[], picks: Field[]): CustomerDraft {
  const unpicked = [...picks, ...REGION, "latitude", "longitude", "customerAttachs"];
  return {
    ...filledWith("", inputs),
    ...filledWith(null, unpicked),
    channelTypeId: channelId,
    isEnable: 1,
    isFrozen: 0,
  };
}

/** A copy in which blanks alone count as empty. */
export function toRecord({ scopes, ...fields }: CustomerDraft): CustomerRecord {
  const emptied = Object.entries(fields).map(([field, value]) => {
    if (typeof value !== "string") return [field, value];
    if (field === "iPrivateUserSize") return [field, isBlank(value) ? null : Number(value)];
    if (!isBlank(value)) return [field, NUMBERS.includes(field) ? value.trim() : value];
    return [field, field.endsWith("Id") ? null : ""];
  });
  return Object.fromEntries(emptied);
}

/** The checks ignore blanks around these numbers, so they are sent without blanks. */
const NUMBERS = ["years", "storeper", "workmoney", "yearsales"];
