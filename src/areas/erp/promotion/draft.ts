/** A promotional-goods application between the form and the ERP system. */
import type { PromotionBill, PromotionBillRow } from "#areas/erp/promotion/promotion";
import { erpTime, productOf, textOf, timeOf } from "#areas/erp/values";
import { rowsOf } from "#blocks/list/source";
import type { Numeric } from "#core/numbers";
import { isDecimal } from "#core/numbers";
import { department, salesOrganization } from "#core/user";

export type PromotionDraft = Omit<PromotionBill, "bvos"> & {
  /** By key, not by position, so that a late lookup finds its row after another was deleted. */
  rows: Record<string, PromotionBillRow>;
  /** The keys of the rows on the screen. */
  shown: string[];
};

const TRANSACTION_TYPE = "1001AK1000000000ZW4B";

export function promotionDraft({ bvos, ...head }: PromotionBill): PromotionDraft {
  const dbilldate = head.cbillid ? timeOf(head.dbilldate) : erpTime();
  const draft: PromotionDraft = { ...head, dbilldate, vnote: textOf(head.vnote), rows: {}, shown: [] };
  for (const row of rowsOf(bvos)) addRow(draft, row);
  return draft;
}

/** A row without a stock organisation gets the user's. */
export function addRow(draft: PromotionDraft, row: PromotionBillRow = {}): void {
  const { code, name } = salesOrganization();
  const key = `row${Object.keys(draft.rows).length}`;
  draft.rows[key] = {
    ...row,
    ...(!textOf(row.csendstockorgid) && { csendstockorgid: code, csendstockorgname: name }),
  };
  draft.shown.push(key);
}

export const shownRows = ({ rows, shown }: PromotionDraft): PromotionBillRow[] =>
  shown.map((key) => rows[key]!);

/** The stored amount holds until the form changes the row's quantity or price. */
export const amountOf = ({ nmaterialorigmny, nnum, norigprice }: PromotionBillRow): Numeric | undefined =>
  isDecimal(nmaterialorigmny) ? nmaterialorigmny : productOf(nnum, norigprice);

const numberOrZero = (value: PromotionBillRow["norigprice"]) => (isDecimal(value) ? value : 0);

const savedRow = (row: PromotionBillRow) => ({
  vsrcrowno: "",
  csrcbid: textOf(row.csrcbid),
  ccostsubjid: row.ccostsubjid,
  csendstockorgid: row.csendstockorgid,
  cmaterialid: row.cmaterialcode,
  natpnum: textOf(row.natpnum),
  nnum: textOf(row.nnum),
  norigprice: numberOrZero(row.norigprice),
  nmaterialorigmny: amountOf(row),
  vdef2: numberOrZero(row.vdef2),
});

/** Only a bill prepared by an activity or the stock inquiry carries names beside the keys. */
export const promotionHead = (draft: PromotionDraft, isPrepared: boolean) => ({
  cbillid: "",
  dbilldate: draft.dbilldate,
  cfeecustomerid: draft.cfeecustomercode,
  vdef3: draft.vdef3 === "Y" ? "Y" : "N",
  vdef4: draft.vdef4,
  ...(isPrepared && { cfeecustomerName: draft.cfeecustomername, vdef4Name: draft.budgetname }),
  vnote: draft.vnote ?? "",
  pk_org: salesOrganization().code,
  cdeptid: department().code,
  ctrantypeid: TRANSACTION_TYPE,
  fstatusflag: "0",
  bvos: shownRows(draft).map(savedRow),
});
