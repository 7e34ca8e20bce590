/** String helpers: file names and sizes, input patterns, joining and splitting. */
import { toFixed } from "#core/numbers";

/** What follows the last "." of a file name; the whole name when it has none. */
export const getSuffix = (name: string): string => name.slice(name.lastIndexOf(".") + 1);

/** "1.50MB"; a size below one MB is given in KB, however small. */
export function formatFileSize(bytes: number): string {
  const KB = 1024;
  const MB = KB * KB;
  const GB = MB * KB;
  if (bytes >= GB) return `${toFixed(bytes / GB, 2)}GB`;
  if (bytes >= MB) return `${toFixed(bytes / MB, 2)}MB`;
  return `${toFixed(bytes / KB, 2)}KB`;
}

/** Input patterns. Each covers the whole text, but `email` looks at its start only. */
export const regs = {
  /** digits only; an empty text passes */
  isNum: /^\d*$/,
  positive: /^\+?\d+(\.\d+)?$/,
  phone: /^(1[3578]\d)+\d{8}$/,
  email: /^[\w.-]+@[\w-]+\.[\w-]/,
  /** a whole number without a leading zero */
  signlessInt: /^(\d|[1-9]\d*)$/,
};

/** The figure of a badge, which has room for two digits: "99+". */
export const countText = (count: number): string => (count > 99 ? "99+" : String(count));

/** "" for a missing value. */
export const asText = (value: unknown): string => String(value ?? "");

/** Null, only spaces, or an empty list. 0 and false are values. */
export const isBlank = (value: unknown): boolean =>
  Array.isArray(value) ? value.length === 0 : asText(value).trim() === "";

/** Blank, or the word "null", which some records hold for a value that was never entered. */
export const isMissing = (value: unknown): boolean => value === "null" || isBlank(value);

/** How a form shows a choice. Some records hold its id alone, and that is saved as well. */
export const choiceText = (id: unknown, name: unknown): string =>
  isMissing(name) ? (isMissing(id) ? "" : "已选择") : String(name);

/** Stands for a missing value. */
export const DASH = "—";
export const orDash = (value: unknown): string => (isMissing(value) ? DASH : String(value));

/** How a list shows a record that may have no name. */
export const nameOrCode = (name: unknown, code: unknown): string =>
  isMissing(name) ? orDash(code) : String(name);

/** For addresses and the ERP forms, where a missing value reads "无". */
export const orNone = (value: unknown): string => (isMissing(value) ? "无" : String(value));

/** "10001 · 500ml · 52度": the parts that have a value. */
export const dotted = (...parts: unknown[]): string => parts.filter(Boolean).join(" · ");

/** The entries of "a,b,c", without empty ones. */
export const commaList = (joined: unknown): string[] => asText(joined).split(",").filter(Boolean);

/** What was thrown, as text. */
export const messageOf = (failure: unknown): string =>
  failure instanceof Error ? failure.message : String(failure);
