/** For the pages below an application or a summary: either may have been submitted since the page was opened. */
import { isLocked } from "#areas/activities/activity";
import { getApplication } from "#areas/activities/application/application";
import { type ComponentQuery, isApplication } from "#areas/activities/componentPages";
import { getSummary, isSummarised } from "#areas/activities/summary/summary";
import { refuseIfSubmitted } from "#blocks/approval/approvalStart";

/** Ask it before a save; it rejects if the bill can't be edited any more. */
export async function refuseLocked(query: Pick<ComponentQuery, "applyId" | "pageType">): Promise<void> {
  const load = isApplication(query) ? getApplication : getSummary;
  const bill = await load(query.applyId ?? "");
  refuseIfSubmitted(Boolean(bill && isLocked(bill)));
}

/** Promotion goods are edited from both: once there is a summary, its state decides. */
export async function refuseLockedGoods(applyId = ""): Promise<void> {
  await refuseLocked({ applyId, pageType: (await isSummarised(applyId)) ? "summary" : "apply" });
}

/** Participants can be added in any state of the application, until the summary is submitted. */
export async function refuseLockedParticipants(applyId = ""): Promise<void> {
  if (await isSummarised(applyId)) await refuseLocked({ applyId });
}
