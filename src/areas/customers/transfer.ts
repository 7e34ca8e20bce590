/** Customer transfers: bills by which one salesperson hands customers over to another. */

import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, post } from "#core/service";

export type CustomerTransferBill = Nullable<{
  id: string;
  code: string;
  personTrsId: string;
  /** Name of who hands over. */
  personTrs: string;
  personAccId: string;
  /** Name of who takes over. */
  personAcc: string;
  /** The day from which the stock-out bills are the other's. */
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

export const listTransfers = listService<CustomerTransferBill>("HTTP_CUSTOMER_TRANSFER_LIST");

export const getTransfer = (id: string) => get<CustomerTransferBill>("HTTP_CUSTOMER_TRANSFER_DETAIL", { id });

export const deleteTransfer = ({ id }: CustomerTransferBill): Promise<unknown> =>
  post("HTTP_CUSTOMER_TRANSFER_DELETE", { ids: id }, { form: true, showPreloader: true });

/** The customers that the bill hands over now. */
export const handedOver = ({ custtransferCusts }: CustomerTransferBill): TransferCustomerRow[] =>
  (custtransferCusts ?? []).filter(({ persistStatus }) => persistStatus !== "fdel");
