/** Texts, yes/no values and the small choices of a layout. */
type Text = string | null | undefined;
/** Services send flags as numbers and as texts. */
export type Flag = string | number | null | undefined;

const is = (flag: Flag, wanted: string) => String(flag) === wanted;
export const when = (wanted: string, text: string) => (flag: Flag) => (is(flag, wanted) ? text : "");

export const switchCheckboxFmt = (flag: Flag): string => (is(flag, "1") ? "是" : "否");
export const radioContentFmt = (flag: Flag): string => when("1", "是")(flag) || when("0", "否")(flag);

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
  if (is(range.isAll, "1")) return "全部";
  if (range.organizationId) return range.organizationName ?? "";
  if (range.marketareaId) return range.marketareaName ?? "";
  return (range.personId && range.personName) || "";
}
