/** The hours in which reports may be written. */
import { type DateInput, format, toDate } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { post } from "#core/service";

export type DailyReportSubmitWindow = Nullable<{
  /** "success" when there is a window. */
  status: string;
  content: { startTime: string; stopTime: string; systemTime: DateInput };
}>;

export const getSubmitWindow = () => post<DailyReportSubmitWindow>("HTTP_WORK_SUMDAILY_ROULE");

/** Why no report can be written now; empty when one can. The server's time counts, on the phone's date. */
export function windowProblem(reply: Maybe<DailyReportSubmitWindow>, now = Date.now()): string {
  const { startTime, stopTime, systemTime } = reply?.content ?? {};
  if (reply?.status !== "success" || !startTime || !stopTime) return "";
  const at = (time: string) => toDate(`${format(now, "yyyy/MM/dd")} ${time}`).getTime();
  const time = toDate(systemTime ?? now).getTime();
  if (at(startTime) <= time && time <= at(stopTime)) return "";
  return `工作日报提交必须在规定时间：${startTime}到${stopTime},请在规定时间内提交`;
}
