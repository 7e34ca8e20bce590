/** For the pages below an application or a summary: either may have been submitted since the page was opened. */
import { isLocked } from "#areas/activities/activity";
import { getApplication } from "#areas/activities/application/application";
import { type ComponentQuery, isApplication } from "#areas/activities/componentPages";
import { getSummary } from "#areas/activities/summary/summary";
import { refuseIfSubmitted } from "#blocks/approval/approvalStart";

/** Ask it before a save; it rejects if the bill can't be edited any more. */
export async function refuseLocked(query: Pick<ComponentQuery, "applyId" | "pageType">): Promise<void> {
  const load = isApplication(query) ? getApplication : getSummary;
  const bill = await load(query.applyId ?? "");
  refuseIfSubmitted(Boolean(bill && isLocked(bill)));
}
