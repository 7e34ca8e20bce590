/** What both pages of an execution bill do alike. */
import { type Bill, isLatestVersion, withoutRepeatedRows } from "#areas/execution/bill";
import { EXECUTION } from "#areas/execution/billKinds";
import type { PlanQuery } from "#areas/schedule/planQuery";
import type { TemplateOptions } from "#blocks/form/templates";
import { terminalTemplate } from "#blocks/form/terminalContext";
import { currentOrganization } from "#core/user";
import { toast } from "#screen/dialogs";
import { goBack, openPage } from "#screen/stack";

export const executionContext = (): Partial<TemplateOptions> => ({
  ...terminalTemplate("actScheme"),
  organizationId: currentOrganization().organizationId,
});

/** Tells the user why the bill can't be written, and leaves it unless that would lose what he has entered. */
export async function leaveUnsaved(reason: string, hasInput = false): Promise<false> {
  void toast(reason);
  if (!hasInput) await goBack();
  return false;
}

/** Others write the same bill, also through a shared link. A write over their version would undo their work. */
export const checkVersion = async (bill: Bill, hasInput?: boolean): Promise<boolean> =>
  (await isLatestVersion(bill)) || leaveUnsaved("数据发生改变，请退出后重新进入", hasInput);

/** The plan form changes the bill's activity and day. */
export const openPlanForm = (bill: Bill, pagefromurl: string): Promise<void> =>
  openPage("pages/scheduleVisitAdd", {
    terminalId: bill.terminalStoreId,
    terminalName: bill.terminalStoreName,
    record: withoutRepeatedRows(bill, EXECUTION) as PlanQuery["record"],
    pagefromurl,
  });
