/** A row of the inbox's ERP tab: `provide({ rows: { erpTasks: [erpTask("branch", "sales", bill)] } })`. */
import { accounts } from "#standin/data/accounts";
import { dateTime, dayMs } from "#standin/data/random";
import type { Row } from "#standin/query";

const personOf = (login: string) => accounts.find((account) => account.login === login)!.person;

/** Listed for `owner`: as a bill to approve, or as an own submission if `sender` is the same account. */
export const erpTask = (
  owner: string,
  sender: string,
  bill: { billType: string; billId: string; billno: string },
  { isFinished = false } = {},
): Row => ({
  usercode: personOf(owner).code,
  actiontype: owner === sender ? "SEND" : "CHECK",
  allOrFinished: isFinished ? 2 : 1,
  taskId: `erptask-${owner}-${bill.billId}`,
  applyId: `erpapply-${bill.billId}`,
  sendername: personOf(sender).name,
  senddate: dateTime(dayMs(-1, 10)),
  ...bill,
});
