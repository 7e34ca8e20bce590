/** What the tables of the four pickers have in common. */
import type { OptionEntry, Row, RowDetails } from "#blocks/optionPicker/kind";
import { asText, isMissing } from "#core/texts";
import { icon } from "#screen/icons";

/** The company's archives by their id, as the services know them. */
const ARCHIVES = {
  taxTypes: "64777732-e293-47da-8cb0-d83d313c56c2",
  budgetAttributes: "64755532-e293-47da-8cb0-d83d313c56c2",
  pricePolicies: "64733332-e293-47da-8cb0-d83d313c56c2",
  creditDomains: "64744432-e293-47da-8cb0-d83d313c56c2",
};
export const archive = (name: keyof typeof ARCHIVES) => ({ "search_EQ_custDoc.id": ARCHIVES[name] });

/** The ERP system's bill types, whose transaction types can be chosen. */
export const PRICE_ADJUSTMENT = { search_EQ_parentbilltype: 4313 };
export const CREDIT_LIMIT = { search_EQ_parentbilltype: 4320 };

/** Some ERP replies hold their records in `data`, directly or as a nested list. */
export const erpData = ({ content, data }: Row): unknown => (content as Row | undefined)?.["data"] ?? data;
export const erpTypes = (reply: Row): unknown => (erpData(reply) as Row | undefined)?.["types"];

export const personRow = ({ text, code, departmentName }: OptionEntry): RowDetails => ({
  after: isMissing(text) ? "" : asText(code),
  lines: [asText(departmentName)],
});

export const client = ({ channelTypeName, detailAddr }: OptionEntry): RowDetails => ({
  after: asText(channelTypeName),
  lines: [[icon("place"), String(detailAddr || "暂无地址")]],
});

/** A position as the nearby services take it. */
export function position(value: unknown): { latitude: string; longitude: string } | undefined {
  const { latitude, longitude } = (value ?? {}) as Row;
  const isKnown = [latitude, longitude].every((degrees) => degrees !== undefined && degrees !== null);
  return isKnown ? { latitude: String(latitude), longitude: String(longitude) } : undefined;
}

/** Quota types that nobody may apply for. */
export const RESERVED_QUOTAS = "1001AK10000000019RN4,1001AK10000000019RN6,1001AK100000000K30MX";
