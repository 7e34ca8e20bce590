/** The way back to the list of applications, which is loaded afresh. */
import { type Activity, typeQuery } from "#areas/activities/activity";
import { cache } from "#core/cache";
import { goBack } from "#screen/stack";

const IS_SHOW = "activityListIsShow";

/** Whether a new application starts with the commitment. Only the menu's address says so; a reloaded list needs it too. */
export const rememberCommitmentRule = (isShow?: string | number): void => cache.set(IS_SHOW, isShow);

export function backToApplications(record?: Activity, junpPath?: string): Promise<boolean> {
  // If the application couldn't be loaded, its type is unknown, so show the list as it was.
  if (!record) return goBack();
  const query = { ...typeQuery(record), junpPath, isShow: cache.get<string | number>(IS_SHOW) };
  return goBack({ url: "pages/mkma/activityApplyList", force: true, query });
}
