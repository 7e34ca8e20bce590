/** What readers say about a report, with up to five stars. */
import { rowsOf } from "#blocks/list/source";
import { isOwn, type LostSaves } from "#core/lostSaves";
import type { Maybe, Nullable } from "#core/nullable";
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

/** `before` is what was there when the user began to write. */
export async function postComment(
  lost: LostSaves<DailyReportComment>,
  reportId: string,
  { content, star }: { content: string; star: number },
  before?: readonly DailyReportComment[],
): Promise<Maybe<DailyReportComment>> {
  const comment = { content, star };
  const stored = lost.any ? (await getDailyCommont(reportId)).rows : [];
  const same = stored.filter((one) => isOwn(comment, one, ["content", "star"]));
  const posted = lost.find(same, { fields: ["content", "star"], before });
  // The service takes the commenter from the session.
  const fixed = { objType: "3", parentId: "", depth: "1", userId: "", hasfile: "", files: null };
  const body = { objId: reportId, ...fixed, ...comment };
  return posted ?? lost.send(body, () => post<DailyReportComment>("HTTP_WORK_DAILY_COMMENT", body));
}

export const deleteComment = (id: string): Promise<unknown> =>
  post("HTTP_WORK_DAILY_DELETE", { ids: id }, { form: true });
