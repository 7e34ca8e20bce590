/** A credit application between the form and the ERP system. */
import type { CreditBill } from "#areas/erp/credit/credit";
import { dayOf, endOfDay, erpTime, textOf, timeOf } from "#areas/erp/values";
import { rowsOf } from "#blocks/list/source";
import { commaList } from "#core/texts";
import { currentOrganization } from "#core/user";

export type CreditDraft = CreditBill & { photos: string[] };

export function creditDraft(bill?: CreditBill): CreditDraft {
  const { creditcontrolext01: pk_org, creditcontrolname: org_name } = currentOrganization();
  if (!bill) return { pk_org, org_name, dfromdate: erpTime(), photos: [] };
  return {
    ...bill,
    dfromdate: timeOf(bill.dfromdate),
    dtodate: dayOf(bill.dtodate),
    vnote: textOf(bill.vnote),
    photos: commaList(textOf(bill.vdef11)),
  };
}

const quotaOf = (quota: CreditBill) => ({
  climittypeid: quota.climittypeid,
  norglimitmny: textOf(quota.norglimitmny),
  currentapply: textOf(quota.currentapply).trim(),
  dfromdate: timeOf(quota.dfromdate),
  dtodate: endOfDay(dayOf(quota.dtodate)),
});

export const creditHead = (draft: CreditDraft) => ({
  ctrantypeid: draft.ctrantypeid,
  pk_org: draft.pk_org,
  ccustid: draft.cust_code,
  climitlevel: textOf(draft.climitlevel) || null,
  climitlevelName: textOf(draft.climitlevelName),
  norglimitmny: draft.ccreditauditid ? (draft.norglimitmny ?? null) : null,
  vdef11: draft.photos.join(),
  vnote: draft.vnote ?? "",
  items: [draft, ...rowsOf(draft.bvos)].map(quotaOf),
});
