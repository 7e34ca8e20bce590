/** What changes an application in the ERP system: save, delete and the steps of its approval. */
import { type ErpBill, type ErpBillKind, keyOf } from "#areas/erp/kind";
import { approvalState } from "#areas/erp/status";
import type { Decision } from "#blocks/approval/workflow";
import { erpUser, erpWrite } from "#blocks/erpGateway";
import { SaveThenSubmit } from "#blocks/saveThenSubmit";
import { reportFailure, ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { refreshPage } from "#screen/stack";

export interface ErpApprovalAction {
  /** Submit, take back, decide. */
  actiontype: "SAVE" | "UNSAVE" | "APPROVE";
  approveresult?: Decision | "";
  checknote?: string;
}

export const NO_DECISION = { approveresult: "", checknote: "" } as const;

export const sendAction = ({ billType }: { billType: string }, billid: string, action: ErpApprovalAction) =>
  erpWrite("approveflowaction", { cusercode: erpUser(), billid, billtype: billType, ...action });

export const deleteBill = <Bill extends ErpBill>({ save, keyField }: ErpBillKind<Bill>, key: string) =>
  erpWrite(save.method, { [save.listField]: [{ [keyField]: key }], type: save.types.delete });

/** A refusal is a hint in the ERP system's words; anything else is reported as usual. */
export async function tellFailure(failure: unknown, step = ""): Promise<void> {
  if (failure instanceof ServiceError && failure.text) await toast(step + failure.text, "tips");
  else reportFailure(failure, step);
}

/** Gives a form its one action: store the head, then submit it. `edited` is the bill that the form opened with. */
export function billSaver<Bill extends ErpBill>(
  kind: ErpBillKind<Bill>,
  edited?: Bill,
  beforeSubmit?: () => void,
): (head: object) => Promise<unknown> {
  const { method, listField, types, more, savedBill = (record: Bill) => record } = kind.save;

  const store = async ({ id, head }: { id?: string; head: object }) => {
    const sent = {
      ...head,
      ...(id && { [kind.keyField]: id }),
      usercode: erpUser(),
      sourceSystem: "Corventa",
    };
    const data = { [listField]: [sent], ...more?.(), type: id ? types.edit : "1" };
    const reply = await erpWrite<unknown[]>(method, data, { adds: !id });
    const savedKey = keyOf(kind, savedBill((reply?.[0] ?? {}) as never));
    // The reply to an edited price application need not name the bill. Return the head too: an id alone would make
    // SaveThenSubmit read the bill.
    return { id: (kind.indentType === "priceApply" && id) || savedKey, head };
  };

  const saving = new SaveThenSubmit<{ id?: string; head: object }, Bill>({
    create: store,
    update: store,
    submit: ({ id }) => {
      beforeSubmit?.();
      return sendAction(kind, id, { actiontype: "SAVE", ...NO_DECISION });
    },
    read: (id) => kind.load(id),
    stateOf: ({ fstatusflag }) => approvalState(kind.indentType, fstatusflag),
    noIdText: "请先保存申请单!",
    // The new values are stored, and the pages below would still show the old ones.
    onSubmitFailure: () => {
      refreshPage(kind.pages.list);
      refreshPage(kind.pages.detail);
    },
  });
  return (head) => saving.submit({ id: keyOf(kind, edited) || undefined, head });
}
