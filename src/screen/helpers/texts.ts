/** Texts, yes/no values and the small choices of a layout. */
import { isOff, isOn } from "#core/nullable";

type Text = string | null | undefined;
/** Services send flags as booleans, as numbers and as texts. */
export type Flag = string | number | boolean | null | undefined;

export const when = (wanted: string, text: string) => (flag: Flag) => (String(flag) === wanted ? text : "");

export const switchCheckboxFmt = (flag: Flag): string => (isOn(flag) ? "是" : "否");
export const radioContentFmt = (flag: Flag): string => (isOn(flag) ? "是" : isOff(flag) ? "否" : "");

/** Three series for each category; from the second category on, the first one opens a gap. */
export function barchartColClass(position: number): string {
  const colour = ["blue", "green", "yellow"][position % 3];
  return `color-text-${colour}${position > 0 && colour === "blue" ? " m-t-20" : ""}`;
}

export interface ManagementRange {
  isAll?: Flag;
  organizationId?: Flag;
  organizationName?: Text;
  marketareaId?: Flag;
  marketareaName?: Text;
  personId?: Flag;
  personName?: Text;
}

export function manageRangeName(range: ManagementRange): string {
  if (isOn(range.isAll)) return "全部";
  if (range.organizationId) return range.organizationName ?? "";
  if (range.marketareaId) return range.marketareaName ?? "";
  return (range.personId && range.personName) || "";
}
