/** Customer transfers: bills by which one salesperson hands customers over to another. */

import { listService, rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { get, post, put } from "#core/service";
import { getSuffix } from "#core/texts";
import { person } from "#core/user";
import { standdatefmt } from "#screen/helpers";

export type CustomerTransferBill = Nullable<{
  id: string;
  code: string;
  personTrsId: string;
  /** The transferor's name. */
  personTrs: string;
  personAccId: string;
  /** The receiver's name. */
  personAcc: string;
  /** The day from which the stock-out bills belong to the receiver. */
  outDate: string;
  remark: string;
  /** A value of APPROVESTATUS. */
  state: number;
  creationTime: number;
  attachments: TransferAttachment[];
  custtransferCusts: TransferCustomerRow[];
}>;

export type TransferAttachment = Nullable<{
  attachmentUrl: string;
  fileName: string;
  type: string;
  objId: string;
}>;

export type TransferCustomerRow = Nullable<{
  id: string;
  customerId: string;
  customerName: string;
  customerCode: string;
  /** "fdel" marks a row that has been taken out. */
  persistStatus: "new" | "nrm" | "fdel";
}>;

export const listTransfers = listService<CustomerTransferBill, object>("HTTP_CUSTOMER_TRANSFER_LIST");

const search = listService<CustomerTransferBill, object>("HTTP_CUSTOMER_TRANSFER_FILTER", {
  method: "POST",
});

/** A day that the filter leaves empty is sent as null. */
export const searchTransfers = (conditions: Record<string, unknown>) =>
  search({
    ...conditions,
    ...("startDate" in conditions && {
      startDate: conditions["startDate"] || null,
      endDate: conditions["endDate"] || null,
    }),
  });

const listCandidates = listService<TransferCustomerRow, object>("HTTP_CUSTOMER_TRANSFER_CUSTTRANSFER");

/** The customers that the user can hand over. */
export const listOwnCustomers = () => listCandidates({ staff_user: person().id });

/** The service expects the field `custtransfer`, which is always empty. */
export const createTransfer = (bill: CustomerTransferBill) =>
  post<CustomerTransferBill>(
    "HTTP_CUSTOMER_TRANSFER_ADD",
    { remark: "", ...bill, custtransfer: "" },
    { adds: true },
  );

export const updateTransfer = (bill: CustomerTransferBill) =>
  put<CustomerTransferBill>("HTTP_CUSTOMER_TRANSFER_MODIFY", { ...bill, custtransfer: "" });

/** The day may come with a time, or in milliseconds. */
export async function getTransfer(id: string): Promise<Maybe<CustomerTransferBill>> {
  const bill = await get<CustomerTransferBill>("HTTP_CUSTOMER_TRANSFER_DETAIL", { id });
  return bill && { ...bill, outDate: standdatefmt(bill.outDate) };
}

export const deleteTransfer = ({ id }: CustomerTransferBill): Promise<unknown> =>
  post("HTTP_CUSTOMER_TRANSFER_DELETE", { ids: id }, { form: true, showPreloader: true });

/** The customers that the bill hands over now. */
export const handedOver = ({ custtransferCusts }: CustomerTransferBill): TransferCustomerRow[] =>
  rowsOf(custtransferCusts).filter(({ persistStatus }) => persistStatus !== "fdel");

export const transferAttachment = (path: string, { id }: CustomerTransferBill): TransferAttachment => ({
  attachmentUrl: path,
  fileName: path,
  type: getSuffix(path),
  objId: id,
});

/**
 * The bill's rows after the user has ticked the `chosen` customers. A stored row that is no longer chosen stays, marked
 * for the service to remove. The rows come in the order of the list.
 */
export function chosenRows(
  before: readonly TransferCustomerRow[],
  listed: readonly TransferCustomerRow[],
  chosen: readonly TransferCustomerRow[],
): TransferCustomerRow[] {
  const find = (rows: readonly TransferCustomerRow[], key: string) =>
    rows.find((row) => customerKey(row) === key);
  const all = [...listed, ...before, ...chosen];
  return [...new Set(all.map(customerKey))].flatMap((key): TransferCustomerRow[] => {
    const { customerName, customerCode } = find(all, key)!;
    const row = { customerId: key, customerName, customerCode };
    const id = find(before, key)?.id;
    const isChosen = Boolean(find(chosen, key));
    if (id) return [{ ...row, id, persistStatus: isChosen ? "nrm" : "fdel" }];
    return isChosen ? [{ ...row, persistStatus: "new" }] : [];
  });
}

export const customerKey = ({ customerId }: TransferCustomerRow): string => String(customerId);
