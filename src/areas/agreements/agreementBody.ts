/** What the agreement form shows at first, and what it makes of its input. */
import type { Agreement, AgreementItem } from "#areas/agreements/agreement";
import type { Terminal } from "#areas/terminals/terminal";
import type { FormRecord } from "#blocks/form/record";
import type { FormRow } from "#blocks/form/values";
import { toDate } from "#core/dates";
import type { Maybe } from "#core/nullable";

export const HEAD = "terminalScaleApply";
export const ITEMS = "terminalScaleApplyItem";
export const AGREEMENT_TABLES = { [ITEMS]: { list: "terminalScaleapplyItems" } };

/** The grades whose target is a turnover, not a number of cases. */
const GRADES_BY_TURNOVER = ["tg_hx_06", "hs_cy_01", "tg-03(MV)", "cy-03(MV)"];

export const TARGETS = {
  ext25: "目标销量（万）不能为空！",
  targetSalenum: "目标销量（件）不能为空！",
} as const;

export const targetOf = (gradeCode: Maybe<string>): keyof typeof TARGETS =>
  GRADES_BY_TURNOVER.includes(gradeCode ?? "") ? "ext25" : "targetSalenum";

/** Sent whether or not the template has a field for them. */
const FIXED = [
  ...(["terminalid", "terminalcode", "terminalname", "ext26", "ext27", "ext28", "ext29"] as const),
  ...([
    "originLevelid",
    "originLevelcode",
    "originLevelname",
    "newLevelid",
    "newLevelcode",
    "newLevelname",
  ] as const),
  ...([
    "marketTyptid",
    "marketTyptcode",
    "marketTyptname",
    "customerId",
    "customerCode",
    "customerName",
  ] as const),
];

/** The fields that take the code and the name of each picked reference. */
const REFERENCES = {
  newLevelid: ["newLevelcode", "newLevelname"],
  marketTyptid: ["marketTyptcode", "marketTyptname"],
  customerId: ["customerCode", "customerName"],
} as const;

/** The fields of a new agreement that its terminal decides. */
export const agreementFor = (terminal: Terminal): Agreement => ({
  terminalid: terminal.id,
  terminalcode: terminal.code,
  terminalname: terminal.name,
  originLevelid: terminal.terminalGradeId,
  customerCode: terminal.customerCode,
  customerName: terminal.customerName,
  ext26: terminal.seniorTerminalTypeId,
  ext27: terminal.canalTypeId,
  ext28: terminal.canalTypeName,
  ext29: terminal.seniorTerminalTypeName,
});

/** What a new form shows. The dealer is left for the user to pick. */
export const blankAgreement = (terminal: Terminal): object => ({
  ...agreementFor(terminal),
  customerCode: null,
  customerName: null,
  originLevelcode: terminal.terminalGradeCode,
  originLevelname: terminal.terminalGradeName,
  applicant: terminal.contictsPerson,
  applicantTime: Date.now(),
  auditStatus: "1",
  code: "",
});

/** A record of the form, with the values that were read from it. */
export interface Entered {
  values?: FormRow;
  record?: Pick<FormRecord, "picked" | "source">;
}

export function agreementBody(base: Agreement, { values, record }: Entered, rows: Entered[]): Agreement {
  const picked = Object.entries(REFERENCES).flatMap(([key, [codeKey, nameKey]]) => {
    const choice = record?.picked[key];
    return choice
      ? [
          [codeKey, choice.code ?? null],
          [nameKey, choice.name ?? null],
        ]
      : [];
  });
  const times = { protocolBegindate: "", protocolEnddate: " 23:59:59", applicantTime: "" };
  const moments = Object.entries(times).flatMap(([key, time]) => {
    const text = values?.[key];
    return text ? [[key, toDate(/^\d{4}-\d\d-\d\d$/.test(text) ? text + time : text).getTime()]] : [];
  });
  return {
    ...Object.fromEntries(FIXED.map((key) => [key, base[key] ?? null])),
    ...values,
    ...Object.fromEntries([...picked, ...moments]),
    ...(!base.id && { originLevelid: base.originLevelid }),
    auditStatus: "0",
    // A form without the table leaves the stored rows as they are.
    terminalScaleapplyItems: rows.length ? rows.map(itemOf) : (base.terminalScaleapplyItems ?? []),
  };
}

function itemOf({ values, record }: Entered): AgreementItem {
  // What the form has no column for stays as it is stored.
  const stored: AgreementItem = record?.source ?? {};
  const { itemid = null, displayNum = null, totalPayment = null } = stored;
  const picked = record?.picked["itemid"] ?? { code: stored.itemcode, name: stored.itemname };
  const { code: itemcode = null, name: itemname = null } = picked;
  return { itemid, displayNum, totalPayment, ...values, itemcode, itemname };
}

/** Only the forms opened from a terminal list check the target themselves. */
export function agreementProblem(agreement: Agreement, checksTarget: boolean): string | undefined {
  const { protocolBegindate: begin, protocolEnddate: end } = agreement;
  if (begin && end && end < begin) return "协议结束日期不能小于协议开始日期";
  const target = targetOf(agreement.newLevelcode);
  // Undefined if the form has no field for it.
  return checksTarget && agreement[target] === "" ? TARGETS[target] : undefined;
}
