/** How customer transfers look in lists and on their pages. */
import { type CustomerTransferBill, handedOver } from "#areas/customers/transfer";
import { isPresent } from "#core/nullable";
import { approveStatus, datetimefmt } from "#screen/helpers";
import { listRow, type Part, type RowOptions, rows } from "#screen/views";

export const transferRow = ({
  code,
  personTrs,
  personAcc,
  state,
  remark,
  creationTime,
}: CustomerTransferBill): RowOptions => ({
  title: personTrs || personAcc ? `${personTrs ?? ""} → ${personAcc ?? ""}` : code,
  after: isPresent(state) ? approveStatus(state) : "",
  lines: [remark, datetimefmt(creationTime)],
});

export function transferredCustomers(bill: CustomerTransferBill): Part {
  const customers = handedOver(bill).map(({ customerName, customerCode }) =>
    listRow({ title: customerName, lines: [customerCode] }),
  );
  return customers.length ? rows(customers) : "";
}
