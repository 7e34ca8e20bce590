/** The status codes of the ERP bills and refunds. One name has different codes in different kinds. */
import { constant } from "#core/constant";
import type { Maybe } from "#core/nullable";
import { type Part, type Tone, tag } from "#screen/views";

export type IndentType = "creditApply" | "priceApply" | "promotionApply" | "RefundList" | "indentOrder";

/** Name and code, in the order of the filter's chips. */
export const BillStatusTable: Readonly<Record<IndentType, Readonly<Record<string, number>>>> = {
  creditApply: { 自由: 1, 审批中: 2, 审批不通过: 3, 审批通过: 4 },
  priceApply: { 审批不通过: 0, 审批通过: 1, 审批中: 2, 自由: -1 },
  promotionApply: { 自由: 0, 审批中: 1, 审批通过: 2, 审批不通过: 3, 关闭: 4 },
  RefundList: { 自由: 0, 审批中: 1, 审批通过: 2, 审批不通过: 3 },
  indentOrder: { 自由: 1, 审批通过: 2, 冻结: 3, 关闭: 4, 审批中: 7, 审批不通过: 8, 失效: 5 },
};

const TONES: Partial<Record<string, Tone>> = {
  审批中: "orange",
  审批通过: "green",
  审批不通过: "red",
};

/** Reads a number or numeric text; "" for an unknown code. */
export const statusName = (kind: IndentType, status: Maybe<number | string>): string =>
  Object.entries(BillStatusTable[kind]).find(([, code]) => String(code) === String(status))?.[0] ?? "";

/** As a value of APPROVESTATUS; undefined for an unknown code. */
export function approvalState(kind: IndentType, status: Maybe<number | string>): number | undefined {
  const { FREE, APPROVING, PASS, NOPASS } = constant.APPROVESTATUS;
  const states: Partial<Record<string, number>> = { 自由: FREE, 审批中: APPROVING, 审批不通过: NOPASS };
  const name = statusName(kind, status);
  return name ? (states[name] ?? PASS) : undefined;
}

export function statusTag(kind: IndentType, status: Maybe<number | string>): Part {
  const name = statusName(kind, status);
  return name && tag(name, TONES[name] ?? "grey");
}
