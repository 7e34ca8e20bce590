/** Texts, yes/no values and the small choices of a layout. */
type Text = string | null | undefined;
/** Services send flags as numbers and as texts. */
export type Flag = string | number | null | undefined;

const is = (flag: Flag, wanted: string) => String(flag) === wanted;
const when = (wanted: string, text: string) => (flag: Flag) => (is(flag, wanted) ? text : "");

/** "10001 · 500ml · 52度": the parts that have a value. */
export const dotted = (...parts: unknown[]): string => parts.filter(Boolean).join(" · ");

export const onetext = (text: Text): string => [...(text ?? "")][0] ?? "";

/** The last step of a market-area path: C of A-B-C. */
export const markettext = (path: Text): string => path?.slice(path.lastIndexOf("-") + 1) ?? "";

/** An activity topic without the bill number that follows it. */
export const substringMerTopic = (topic: Text): string => topic?.split("FA")[0] ?? "";

export const joinKey = <T extends object>(records: T[] | null | undefined, key: keyof T): string =>
  (records ?? []).map((record) => record[key] ?? "").join(",");

export const switchCheckboxFmt = (flag: Flag): string => (is(flag, "1") ? "是" : "否");
export const changeStatus = switchCheckboxFmt;
export const radioContentFmt = (flag: Flag): string => when("1", "是")(flag) || when("0", "否")(flag);

// The two buttons of a yes/no field: only that of the stored choice is marked and has a value.
export const onoffswitchFmt = when("1", "checked");
export const onoffswitchFmts = when("0", "checked");
export const onRadioYesFmt = when("1", "1");
export const onRadioNoFmt = when("0", "0");

export const isActive = when("1", "active");
export const YNactive = when("Y", "active");

/** Columns of a grid that leaves no single item in its last row where it can. */
export const getColNum = (count: number): 2 | 3 => (count % 3 !== 0 && count % 2 === 0 ? 2 : 3);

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
