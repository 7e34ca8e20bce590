/** The daily work report: one a person and day, with pictures and the day's statistics. */
import { allRows, getRows, listService, rowsOf } from "#blocks/list/source";
import { format, toDate } from "#core/dates";
import { readJSONText } from "#core/exchange";
import type { Maybe, Nullable } from "#core/nullable";
import { Saving } from "#core/saving";
import { post, put } from "#core/service";
import { asText, getSuffix } from "#core/texts";
import { currentOrganization, department, person, userMarketArea } from "#core/user";

export type DailyReportAttachment = Nullable<{
  attachmentUrl: string;
  fileName: string;
  type: string;
  objId: string;
}>;

export type DayStatistics = Nullable<{
  /** The figures have been filled in. */
  isInit: boolean;
  planVisitNum: number; // ours
  terminalVisitNum: number; // ours
  customerVisitNum: number; // ours
  signNum: number; // ours
}>;

/** Only the first element is shown, but all are stored with the report. */
export type DailyReportStatistics = DayStatistics[];

export type DailyReport = Nullable<{
  id: string;
  personId: string;
  personName: string;
  daytime: number;
  ts: number;
  creationTime: number | string;
  commentNum: number;
  content: string;
  tomContent: string;
  ext01: string;
  ext02: string;
  ext03: string;
  /** `DailyReportStatistics` as JSON text. */
  report: string;
  reportData: DailyReportStatistics;
  attachments: DailyReportAttachment[];
}>;

/** The five texts: their keys in the template and in a new report, their fields in a stored one. */
const TEXTS = [
  { key: "content", field: "content", missing: "今日主要工作不能为空!" },
  { key: "tomContent", field: "tomContent", missing: "明日工作计划不能为空!" },
  { key: "marketInfo", field: "ext01", missing: "市场信息不能为空!" },
  { key: "marketProblem", field: "ext02", missing: "市场问题不能为空!" },
  { key: "resource", field: "ext03", missing: "需求资源支持不能为空!" },
] as const;

type Texts = Partial<Record<string, Maybe<string>>>;

/** What the user has put together on the form. */
export interface ReportDraft {
  texts: Texts;
  attachments: DailyReportAttachment[];
  statistics?: DailyReportStatistics;
}

export const reportTemplate = (templateType: "mob-edit" | "mob-detail") => ({
  busiObject: "cwdaily",
  templateType,
  organizationId: currentOrganization().organizationId,
});

/** A copy of the report with its texts under the template's keys. */
export const forTemplate = (report: DailyReport): object => ({
  ...report,
  ...Object.fromEntries(TEXTS.map(({ key, field }) => [key, report[field]])),
});

/** The company can take some of the texts out of the form. Those can't be asked for, and stay as they are stored. */
const textsOfForm = (texts: Texts) => TEXTS.filter(({ key }) => key in texts);

/** The message for the first empty text. */
export const missingText = (texts: Texts): string | undefined =>
  textsOfForm(texts).find(({ key }) => !texts[key])?.missing;

export const isOwnReport = ({ personId }: DailyReport): boolean => asText(personId) === asText(person().id);

export const isCreatedToday = ({ creationTime }: DailyReport): boolean =>
  format(creationTime ?? "", "yyyy-MM-dd") === format(Date.now(), "yyyy-MM-dd");

export const reportAttachment = (path: string, report?: DailyReport): DailyReportAttachment => ({
  attachmentUrl: path,
  fileName: path,
  type: getSuffix(path),
  objId: report?.id,
});

/** The statistics that were saved with the report; nothing where the text is empty or broken. */
export const savedStatistics = ({ report }: DailyReport): DayStatistics | undefined =>
  rowsOf(readJSONText(report ?? "") as DailyReportStatistics)[0];

export const listReports = listService<DailyReport, object>("HTTP_WORK_REPORTLIST");

/** The list takes both ends as the start of their day, and includes the last day itself. */
export const dayStart = (day: string): number => toDate(day).getTime();

export const getReport = async (id: string): Promise<DailyReport | undefined> =>
  (await getRows<DailyReport>("HTTP_WORK_REPORTLIST", { search_EQ_id: id }))[0];

/** The user's figures of today; nothing when the service has none. */
export async function getStatistics(): Promise<DailyReportStatistics | undefined> {
  const asked = { personId: person().userId };
  const reply = await post<DailyReportStatistics>("HTTP_WORK_ADD_STATISTICS", asked, { showPreloader: true });
  const [first, ...others] = rowsOf(reply);
  return first && [{ ...first, isInit: true }, ...others];
}

/**
 * Hands in today's report. A day has only one: if a save without an answer has stored it, the next one updates it. A
 * report from before the form was opened is another one. It isn't touched, and the service refuses the new one.
 *
 *     private readonly submit = reportSubmission();
 */
export function reportSubmission(): (draft: ReportDraft) => Promise<unknown> {
  const opened = Date.now();
  let stored: DailyReport | undefined;
  const find = async () => {
    const found = await findOwnReport(format(Date.now(), "yyyy-MM-dd"));
    stored = toDate(found?.daytime ?? 0).getTime() < opened ? undefined : found;
    return stored;
  };
  const saving = new Saving<ReportDraft & { id?: string }>({ find });
  return (draft) =>
    saving.send(draft, () =>
      stored
        ? updateReport(stored, { ...draft, attachments: attachmentsOf(stored, draft) })
        : post("HTTP_WORK_SAVE_DAILYS", newReport(draft)),
    );
}

/** Pictures that the report holds already keep their records. The service may sign their addresses. */
const attachmentsOf = ({ id, attachments }: DailyReport, draft: ReportDraft): DailyReportAttachment[] =>
  draft.attachments.map((added) => {
    const isSame = (one: DailyReportAttachment) => one.attachmentUrl?.split("?")[0] === added.attachmentUrl;
    return rowsOf(attachments).find(isSame) ?? { ...added, objId: id };
  });

async function findOwnReport(day: string): Promise<DailyReport | undefined> {
  const time = dayStart(day);
  const reports = await allRows(listReports({ search_GTE_daytime_date: time, search_LT_daytime_date: time }));
  return reports.find(isOwnReport);
}

function newReport({ texts, attachments, statistics }: ReportDraft) {
  return {
    daytime: Date.now(),
    memberId: person().userId,
    orgId: currentOrganization().organizationId,
    deptId: department().id,
    areaId: userMarketArea().id,
    ...Object.fromEntries(TEXTS.map(({ key }) => [key, texts[key]])),
    report: statistics && JSON.stringify(statistics),
    attachments,
  };
}

/** Without fresh statistics the stored ones are sent back unchanged. Resolves with the report's id. */
export async function updateReport(stored: DailyReport, draft: ReportDraft): Promise<Maybe<string>> {
  const { texts, attachments, statistics } = draft;
  const report = {
    ...stored,
    ...Object.fromEntries(textsOfForm(texts).map(({ key, field }) => [field, texts[key]])),
    report: statistics ? JSON.stringify(statistics) : stored.report,
    attachments,
  };
  return (await put<DailyReport>("HTTP_WORK_SAVE_DAILYS", report))?.id ?? stored.id;
}

export const deleteReport = (id: string): Promise<unknown> =>
  post("HTTP_WORK_DELETE_DAILYS", { ids: id }, { form: true });
