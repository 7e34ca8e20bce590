/** The way back to the list of applications, which is loaded afresh. */
import { type Activity, typeQuery } from "#areas/activities/activity";
import { cache } from "#core/cache";
import { goBack } from "#screen/stack";

const IS_SHOW = "activityListIsShow";

/** Only the menu's address says that the commitment is needed, and the list may leave the history meanwhile. */
export const rememberCommitmentRule = (isShow?: string | number): void => cache.set(IS_SHOW, isShow);

export function backToApplications(record?: Activity, junpPath?: string): Promise<boolean> {
  // An application that couldn't be loaded doesn't tell the list its type. Show the list as it was.
  if (!record) return goBack();
  const query = { ...typeQuery(record), junpPath, isShow: cache.get<string | number>(IS_SHOW) };
  return goBack({ url: "pages/mkma/activityApplyList", force: true, query });
}
