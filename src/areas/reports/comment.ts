/** What readers say about a report, with up to five stars. */
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, type Paged, post } from "#core/service";

export type DailyReportComment = Nullable<{
  id: string;
  userId: string;
  userName: string;
  creationTime: number | string;
  content: string;
  star: number;
}>;

export const NO_STARS = -1;

export async function getDailyCommont(id: string): Promise<{ rows: DailyReportComment[]; total: number }> {
  const page = await get<Paged<DailyReportComment>>("HTTP_WORK_COMMENTS_DETAIL", { id });
  const rows = rowsOf(page?.content);
  return { rows, total: page?.totalElements ?? rows.length };
}

/** The service takes the commenter from the session. Answers the stored comment. */
export async function postComment(objId: string, content: string, star: number) {
  const fixed = { objType: "3", parentId: "", depth: "1", userId: "", hasfile: "", files: null };
  return await post<DailyReportComment>("HTTP_WORK_DAILY_COMMENT", { objId, ...fixed, content, star });
}

export const deleteComment = (id: string): Promise<unknown> =>
  post("HTTP_WORK_DAILY_DELETE", { ids: id }, { form: true });
