/** The sign-ups of an activity: terminals or named objects, each with its products and persons. */
import { TERMINAL } from "#areas/execution/activity";
import type { Activity } from "#areas/patrols/activity";
import type { ActivitySignUp } from "#areas/patrols/signUp";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import type { Maybe } from "#core/nullable";
import { get, post } from "#core/service";
import { samePage } from "#screen/address";
import { openPage } from "#screen/stack";

export type SignUp = ActivitySignUp;

export const getSignUp = (id: Maybe<string>) =>
  get<SignUp>("HTTP_ACTIVITY_POTROL_ATTENDRS_GRTONEBYID", { id });

export const saveSignUp = (signUp: SignUp): Promise<unknown> =>
  post("HTTP_VH_ACTIVITY_APPLY", [signUp], { adds: !signUp.id, showPreloader: true });

/** True if the patrol's list of sign-ups has opened the page: it then shows less, or goes back to that list. */
export const isFromPatrolList = ({ fromPageUrl }: { fromPageUrl?: Maybe<string> }): boolean =>
  samePage(fromPageUrl, "pages/vhpatrolReferposdetail");

/** Terminals are signed up in the terminal picker, anything else in the form of the activity's type. */
export function openNewSignUp(
  activity: Activity,
  classCode: Maybe<string>,
  fromPageUrl: string,
): Promise<void> {
  const { id: activityId, applyTypeId, beginDate, endDate, masterCustomerId: customerId } = activity;
  const query = { activityId, activityTypeCode: classCode, fromPageUrl };
  storeTerminalContext({ actScheme: applyTypeId });
  if (classCode === TERMINAL) return openPage("pages/posselected", query);
  return openPage("pages/vhspecialactivityapply", { ...query, beginDate, endDate, customerId });
}
