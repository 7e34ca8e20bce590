/** Daily signs: where somebody was, when and why. The server groups one person's signs of a day. */
import { listService, rowsOf } from "#blocks/list/source";
import { type DateInput, toDate } from "#core/dates";
import { isOn, type Maybe, type Nullable } from "#core/nullable";
import { get, post, ServiceError } from "#core/service";

export interface NewSign {
  signType?: string;
  signTime: number;
  signAddress: string;
  /** Numbers from the phone, texts from the address picker. */
  longitude: number | string;
  latitude: number | string;
  signCity?: string;
  signRemark: string;
  /** Stored paths joined by ",". */
  signPhoto?: string;
}

export type DailySignDetail = Nullable<Required<NewSign> & { id: string }>;

/** One person's day. */
export type DailySignIn = Nullable<{
  id: string;
  personId: string;
  personName: string;
  postName: string; // ours
  marketAreaName: string;
  signDate: DateInput; // ours
  signCount: number; // ours
  lastSignTime: number; // ours
  lastSignAddress: string; // ours
  /** Of the whole list; the same in every row. */
  totalElements: number;
}>;

const SIGN_TYPES = new Map([
  ["1", "日常签到"],
  ["2", "终端拜访签到"],
  ["3", "客户拜访签到"],
  ["4", "潜在客户拜访签到"],
  ["5", "会议签到"],
  ["6", "活动签到"],
  ["7", "晨会签到"],
  ["8", "上班打卡"],
  ["9", "下班打卡"],
  ["10", "经销商拜访打卡"],
  ["11", "日常巡查签到"],
  ["12", "活动巡查签到"],
]);

export const signTypeName = (code: Maybe<string>): string => SIGN_TYPES.get(String(code)) ?? "";

/** A refusal has its reason in `data`. A second sign at the same place does no harm, so a repetition needs no question. */
export const saveSign = (sign: NewSign): Promise<unknown> => post("HTTP_VISIT_SAVE_SIGN", sign);

/** Empty for the failures that have the usual texts. */
export function whySignFailed(failure: unknown): string {
  if (!(failure instanceof ServiceError)) return "";
  if (failure.kind === "timeout") return "当前网络不给力，请检查网络，稍后重试";
  if (failure.kind !== "business") return "";
  const { data } = failure.reply;
  return (typeof data === "string" && data) || failure.text || "签到失败";
}

const timeOf = ({ signTime }: DailySignDetail): number => toDate(signTime ?? 0).getTime();

/** Newest first, however the service sorts them. Without a person they are the user's own. */
export const getSignRecord = async (dateStr: string, personId = ""): Promise<DailySignDetail[]> =>
  rowsOf(await get<DailySignDetail[]>("HTTP_VISIT_SIGNRECORD", { dateStr, personId })).sort(
    (one, other) => timeOf(other) - timeOf(one),
  );

export const listSignInDays = listService<DailySignIn, object, DailySignIn[]>("HTTP_VISIT_GETSIGNINLIST", {
  read: (reply) => ({ rows: reply, total: rowsOf(reply)[0]?.totalElements }),
});

export const isManageSign = async (): Promise<boolean> => isOn(await get("HTTP_VISIT_MANAGE_PERMISSION"));
