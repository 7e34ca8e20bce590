/** The customer forms' checks beyond "must not be empty". Each returns its message, or false. */
import type { CustomerRecord } from "#areas/customers/customer";
import { settings } from "#core/config";
import type { Maybe } from "#core/nullable";
import { asText, commaList, regs } from "#core/texts";

type Typed = Maybe<string | number>;

/** Services fill their numbers up with zeros: "50000.00" is as good as 50000. */
const textOf = (value: Typed): string =>
  String(value ?? "")
    .trim()
    .replace(/\.0+$/, "");

export function ageProblem(years: Typed): string | false {
  const text = textOf(years);
  if (text && !regs.positive.test(text)) return "年龄必须为正数!";
  return Number.parseInt(text, 10) > 999 && "年龄输入不合法!";
}

export const digitsProblem = (value: Typed, label: string): string | false =>
  !regs.isNum.test(textOf(value)) && `${label}必须是数字!`;

/** The registered capital may be any text; only a number is limited in length. */
export function capitalProblem(workmoney: Typed): string | false {
  const [whole = "", decimals = ""] = textOf(workmoney).split(".");
  const exceeds = (part: string, length: number) => part.length > length && !Number.isNaN(Number(part));
  if (exceeds(whole, 10)) return "资金状况整数不能大于10位!";
  return exceeds(decimals, 2) && "资金状况小数不能大于2位!";
}

const SPECIAL_TYPES = commaList(settings.specialInvoiceTaxTypes);

/** A special-invoice tax class makes the bank's name and account required. A stored record may hold either id. */
export const hasSpecialInvoice = ({ taxtypeId }: CustomerRecord): boolean =>
  SPECIAL_TYPES.includes(asText(taxtypeId));

export const isSpecialInvoiceType = ({ id, extOne }: { id?: string; extOne?: unknown }): boolean =>
  [id, extOne].some((one) => SPECIAL_TYPES.includes(asText(one)));
