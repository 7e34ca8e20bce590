/** Prices that a dealer's settings hide from the user. */
import { appContext } from "#core/config";

/** One entry of the application context's `hidePrice`. */
export interface HidePriceSetting {
  /** Only entries with "HIDPRICE" act. */
  cSettingCode: string;
  /** The record field to hide. */
  cFieldsCode: string;
  /** What is shown in its place. */
  cReplaceValue: unknown;
  checkZero?: unknown;
}

/**
 * Replaces hidden prices in the record itself, at every depth, and returns it. The untouched copy that a reply
 * carries under `oldData` stays: orders are sent back with their true prices.
 */
export function FormatHidePrice<T>(data: T): T {
  const settings = (appContext.hidePrice ?? []) as HidePriceSetting[];
  const hidden = settings.filter((setting) => setting.cSettingCode === "HIDPRICE");
  hideFields(data, new Map(hidden.map((setting) => [setting.cFieldsCode, setting.cReplaceValue])));
  return data;
}

function hideFields(data: unknown, replacements: Map<string, unknown>): void {
  if (typeof data !== "object" || data === null) return;
  const record = data as Record<string, unknown>;
  for (const [name, value] of Object.entries(record)) {
    if (typeof value === "object" && value !== null) {
      if (name !== "oldData") hideFields(value, replacements);
    } else if (replacements.has(name)) record[name] = replacements.get(name);
  }
}
