/** What readers say about a report, with up to five stars. */
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, type Paged, post } from "#core/service";

export type DailyReportComment = Nullable<{
  id: string;
  userId: string;
  userName: string; // ours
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

export const postComment = (reportId: string, comment: Pick<DailyReportComment, "content" | "star">) =>
  post<DailyReportComment>(
    "HTTP_WORK_DAILY_COMMENT",
    {
      objId: reportId,
      // The service takes the commenter from the session.
      ...{ objType: "3", parentId: "", depth: "1", userId: "", hasfile: "", files: null },
      ...comment,
    },
    { adds: true },
  );

export const deleteComment = (id: string): Promise<unknown> =>
  post("HTTP_WORK_DAILY_DELETE", { ids: id }, { form: true });
