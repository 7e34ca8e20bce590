/** Agreements by which a terminal is to reach a grade, and the requests to end or reject one. */

import { listService } from "#blocks/list/source";
import { isOn, type Maybe, type Nullable } from "#core/nullable";
import { checkSavedId, mayHaveArrived } from "#core/saveReply";
import { getRecord, isRefusal, type ListQuery, type PostOptions, post, ServiceError } from "#core/service";

export type Agreement = RejectRequest &
  Nullable<{
    id: string;
    code: string;
    organizationId: string;
    terminalid: string;
    terminalcode: string;
    terminalname: string;
    detailAddr: string;
    originLevelid: string;
    originLevelcode: string;
    originLevelname: string;
    newLevelid: string;
    newLevelcode: string;
    newLevelname: string;
    marketTyptid: string;
    marketTyptcode: string;
    marketTyptname: string;
    /** The dealer that supplies the terminal. */
    customerId: string;
    customerCode: string;
    customerName: string;
    protocolBegindate: number;
    protocolEnddate: number;
    /** The sales target in cases. */
    targetSalenum: string | number;
    /** The sales target in 10,000 yuan. */
    ext25: string | number;
    /** How far its approval has got. */
    auditStatus: string;
    /** "0" not yet in force, "1" in force, "2" being ended, "3" ended. */
    ext17: string;
    /** The same codes. */
    effectiveStatus: string | number;
    /** Id of the terminal's type; `ext29` is its name. */
    ext26: string;
    ext29: string;
    /** Id of the terminal's channel; `ext28` is its name. */
    ext27: string;
    ext28: string;
    applicantName: string;
    applicantTime: number;
    personId: string;
    persistStatus: string;
    terminalScaleapplyItems: AgreementItem[];
  }>;

export type AgreementItem = Nullable<{
  id: string;
  itemid: string;
  itemcode: string;
  itemname: string;
  displayNum: string | number;
  totalPayment: string | number;
  persistStatus: string;
}>;

/** The applicant's wish that an agreement which can't be withdrawn any more be rejected. */
export type RejectRequest = Nullable<{ applyReject: string; rejectPerson: string; rejectTime: number }>;

export interface AgreementQuery extends ListQuery {
  /** Marks a search. */
  search_type?: "2";
}

export const listAgreements = listService<Agreement, AgreementQuery>(
  "HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL",
);

export const getAgreement = (id: string): Promise<Agreement> =>
  getRecord<Agreement>("HTTP_POS_GET_TERMINALSCALEAPPLYSDETAIL", { id });

export const saveAgreement = (agreement: Agreement): Promise<Maybe<Agreement>> =>
  post<Agreement>("HTTP_POS_GET_TERMINALSCALEAPPLYSADD", agreement, { adds: !agreement.id });

export const deleteAgreement = ({ id }: Agreement): Promise<unknown> =>
  post("zeb-base/base/terminal-scaleapplys/delete", undefined, { form: true, query: { ids: id } });

/** The agreements whose old workflow has been cleared, or may have been. */
const cleared = new Set<Maybe<string>>();

/** Whether the service may have dropped the agreement, as it was to be submitted again. */
export const isCleared = ({ id }: Agreement): boolean => cleared.has(id);

/** Ends the old workflow of an agreement that is to be submitted again. A refusal is fine if an earlier try has ended it. */
export async function clearWorkflow({ id }: Agreement, processInstanceIds: Maybe<string>[]): Promise<void> {
  try {
    const reply = await post<{ success: unknown; msg: string }>(
      "HTTP_POS_GET_TERMINALSCALEAPPLYS_CLEAR_PROCESSINSTANCE",
      { processInstanceIds, scaleapplyId: id },
    );
    if (!isOn(reply?.success))
      throw new ServiceError("business", { msg: reply?.msg || "原审批流程未能清除，请重试" });
    cleared.add(id);
  } catch (failure) {
    if (mayHaveArrived(failure)) cleared.add(id);
    if (!isRefusal(failure) || !cleared.has(id)) throw failure;
  }
}

/** A request to end an agreement early reads like the agreement, with the state of its own approval. */
export const getStopBill = (id: string): Promise<Agreement> =>
  getRecord<Agreement>("reze-zeb-base-ext/base/terminal-stopapplys/app/get-detail", { id });

const saveStopApply = (scaleapplyId: string, fields: object, options?: PostOptions) => {
  const blank = { applyReject: "", stopReason: "", rejectPerson: "", rejectTime: "" };
  const request = { scaleapplyId, state: 0, effectiveStatus: "", ...blank, ...fields };
  return post<RejectRequest & { id: string }>("HTTP_POS_STOPAPPLYS_SAVE", request, options);
};

/** Resolves with the id of the stored request. */
export const requestTermination = async (agreementId: string, stopReason: string): Promise<string> =>
  checkSavedId(await saveStopApply(agreementId, { stopReason, auditType: "1" }, { adds: true })).id;

export const requestRejection = (
  agreementId: string,
  applyReject: string,
  rejectPerson: string,
): Promise<Maybe<RejectRequest>> => saveStopApply(agreementId, { applyReject, rejectPerson, auditType: "2" });
