/** What both pages of an execution bill do alike. */
import { type Bill, isLatestVersion } from "#areas/execution/bill";
import type { PlanQuery } from "#areas/schedule/planQuery";
import type { TemplateOptions } from "#blocks/form/templates";
import { terminalTemplate } from "#blocks/form/terminalContext";
import { currentOrganization } from "#core/user";
import { toast } from "#screen/dialogs";
import { openPage } from "#screen/stack";

export const executionContext = (): Partial<TemplateOptions> => ({
  ...terminalTemplate("actScheme"),
  organizationId: currentOrganization().organizationId,
});

/**
 * False if somebody else has written the bill since it was loaded, perhaps through a shared link: saving would undo his
 * work. The page stays open, as the user may want to copy what he has entered.
 */
export async function checkVersion(bill: Bill): Promise<boolean> {
  const isLatest = await isLatestVersion(bill);
  if (!isLatest) void toast("数据发生改变，请退出后重新进入");
  return isLatest;
}

/** The plan form changes the bill's activity and day. */
export const openPlanForm = (bill: Bill, pagefromurl: string): Promise<void> =>
  openPage("pages/scheduleVisitAdd", {
    terminalId: bill.terminalStoreId,
    terminalName: bill.terminalStoreName,
    plannedTime: bill.marrkDate,
    record: bill as PlanQuery["record"],
    pagefromurl,
  });
