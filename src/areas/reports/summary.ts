/** Who owes a report on a day, and who has written one. */
import { type Listing, rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { post, ServiceError } from "#core/service";

export type DailyReportSummaryRow = Nullable<{
  personName: string;
  deptName: string; // ours
  /** When the report was submitted, if it was. */
  daytime: number;
}>;

export type SummaryCounts = Nullable<{ tjsum: number; ytj: number; wtj: number }>;

export const CATEGORIES = [
  { isShowDisSub: 1, name: "应提交", count: "tjsum" },
  { isShowDisSub: 0, name: "已提交", count: "ytj" },
  { isShowDisSub: 2, name: "未提交", count: "wtj" },
] as const;

/** All rows come at once. Every reply also brings the counts of all three categories. */
export const daySummary = (
  conditions: { sumDay: string; isShowDisSub: number },
  onCounts: (counts: SummaryCounts) => void,
): Listing<DailyReportSummaryRow> => ({
  size: 0,
  async fetchPage() {
    const request = { ...conditions, pageNumber: 1, pageRows: 1000 };
    const reply = await post<SummaryCounts & { data: DailyReportSummaryRow[] }>(
      "HTTP_WORK_SUMDAILY_DAILYS",
      request,
    );
    if (!Array.isArray(reply?.data)) throw new ServiceError("server");
    onCounts(reply);
    return { rows: rowsOf(reply.data) };
  },
});

/** The people of the user's market area; nothing when the service doesn't know the area. */
export const getAreaUsers = async () =>
  (await post<{ data: { id: string; name: string }[] }>("HTTP_WORK_SUMDAILY_AREAUSER", {}))?.data;
