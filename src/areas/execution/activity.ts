/** The marketing activities that the field force executes, and the classes they are listed by. */

import type { Activity } from "#areas/patrols/activity";
import { getRows, listService, readPage, rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import { toDate } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { getRecord } from "#core/service";
import { currentOrganization } from "#core/user";

export const {
  FIRST_CONFERENCE: TERMINAL,
  SECOND_CONFERENCE: GROUP,
  THIRD_CONFERENCE: SPECIAL,
  VISIT_FACTORY,
} = constant.VHACTIVIDTYTYPE;

/** The classes that have sign-ups and a closing report. */
export const CLASS_NAMES: Partial<Record<string, string>> = {
  [TERMINAL]: "终端活动",
  [GROUP]: "团购活动",
  [SPECIAL]: "市场活动",
};

export const STATUS = { open: "01", concluded: "02", closed: "03" };

export type ActivityClass = Nullable<{
  id: string;
  code: string;
  name: string;
  isEnable: string | number;
  /** The policy type that an application of this class uses. */
  policyTypeId: string;
  policyTypeCode: string;
  policyTypeName: string;
}>;

/** The service answers with activities only if the body names a type. */
export const listActivitiesOfType = listService<Activity, object>("HTTP_ACT_ACTTYPE", { method: "POST" });

export const getActivity = (id: Maybe<string>): Promise<Activity> =>
  getRecord<Activity>("HTTP_VH_ACTIVITY_GETDETAIL", { id });

export async function listClasses(query?: object): Promise<ActivityClass[]> {
  const reply = await getRecord("HTTP_VH_ACTIVITY_GETLISTTYPE", query);
  return rowsOf(readPage<ActivityClass>("HTTP_VH_ACTIVITY_GETLISTTYPE", reply).rows);
}

export const listEnabledClasses = async (): Promise<ActivityClass[]> =>
  (await listClasses({ page: 0, size: 100 })).filter(({ isEnable }) => Number(isEnable) === 1);

export const listTypes = (classCode: Maybe<string>): Promise<object[]> =>
  getRows("HTTP_VH_ACTIVITY_GETTYPE", {
    page: 0,
    size: 50,
    search_EQ_applySeniorType: classCode,
    search_EQ_organization: currentOrganization().organizationId,
  });

/** `endDate` is the start of the last day. */
const LAST_SECOND = 86_399_000;

/** Sign-ups are taken from the first day to the end of the last, unless the activity was closed. */
export function takesSignUps(activity: Activity, now = Date.now()): boolean {
  const { isSing, applyBillStatusCode, beginDate, endDate } = activity;
  if (Number(isSing) !== 1 || applyBillStatusCode === STATUS.closed || !endDate) return false;
  const hasBegun = !beginDate || new Date(toDate(beginDate)).setHours(0, 0, 0, 0) <= now;
  return hasBegun && now < toDate(endDate).getTime() + LAST_SECOND;
}
