/** What readers say about a report, with up to five stars. */
import { readPage, rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, post } from "#core/service";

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
  const service = "HTTP_WORK_COMMENTS_DETAIL";
  const page = readPage<DailyReportComment>(service, await get(service, { id }));
  const rows = rowsOf(page.rows);
  return { rows, total: page.total ?? rows.length };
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
