/** The application for a marketing activity, and the types of activity that can be applied for. */
import { type Activity, type TypeQuery, typeQuery } from "#areas/activities/activity";
import type { AttachGroup } from "#areas/activities/hub/attachmentGroups";
import { listService, readPage, rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import type { DateInput } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { get, type ListQuery, post, put } from "#core/service";

export type Application = Activity &
  Nullable<{
    applyBillStatusId: string;
    /** `ACTIVITYSTATUS`; meaningful once the application is approved. */
    applyBillStatusCode: string;
    applyBillStatusName: string;
    applyTime: DateInput;
    /** The server expects the flag of the application's type. */
    isSecondConference: boolean;
    isThirdConference: boolean;
    isFourConference: boolean;
  }>;

export const hasSummary = (application: Application): boolean =>
  application.applyBillStatusCode === constant.ACTIVITYSTATUS.SUMMARY;

export const listApplications = listService<Application, ListQuery & { channelTypeIds?: string }>(
  "HTTP_ACT_GETAPPLY",
);

export const getApplication = (id: string) => get<Application>("HTTP_ACT_GETAPPLYDETAIL", { id });

export const saveApplication = (application: Application) =>
  application.id
    ? put<Application>("HTTP_ACT_APPLY", application)
    : post<Application>("HTTP_ACT_APPLY", application, { adds: true });

/** Policies are deleted through this service too. */
export const deleteApplication = ({ id }: Activity): Promise<unknown> =>
  post("HTTP_ACT_DELETEAPPLY", { ids: id }, { form: true });

export async function listApplicationComponents({ applyTypeId }: Application): Promise<Maybe<string>[]> {
  const components = await get<{ applyComponentCode: string }[]>("HTTP_ACT_GETAPPLYCOMPONENT", {
    applyTypeId,
  });
  return rowsOf(components).map((component) => component.applyComponentCode);
}

export async function listApplicationAttachments({ applyTypeId, id }: Application): Promise<AttachGroup[]> {
  const reply = await get<{ attachGroups: AttachGroup[] }>("HTTP_ACT_GETAPPLYATTACH", {
    applyTypeId,
    applyId: id,
  });
  return rowsOf(reply?.attachGroups);
}

/** How pictures are added to and deleted from applications and policies. */
export const applicationPictures = {
  add: "HTTP_ACT_ADDAPPLYATTACH",
  remove: "HTTP_ACT_DELETEAPPLYATTACH",
  owner: ({ id }: Activity, policyAttachGroupId: Maybe<string>) => ({ applyId: id, policyAttachGroupId }),
} as const;

type ActivityType = Nullable<
  Record<"id" | "code" | "name" | "policyTypeId" | "policyTypeCode" | "policyTypeName", string>
>;

export async function listActivityTypes(): Promise<TypeQuery[]> {
  const reply = await post("HTTP_ACT_ACTTYPE", { page: 0, size: 100 });
  return rowsOf(readPage<ActivityType>("HTTP_ACT_ACTTYPE", reply).rows).map(({ id, code, name, ...policy }) =>
    typeQuery({ applyTypeId: id, applyTypeCode: code, applyTypeName: name, ...policy }),
  );
}
