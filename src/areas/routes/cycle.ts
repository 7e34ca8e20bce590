/** Route cycles: which routes are run on which day of the week, over a period. */
import {
  asDeleted,
  type BaseRecord,
  deleteRecords,
  NEW_RECORD,
  nulls,
  SPARES,
  UNITS,
} from "#areas/routes/record";
import { listService, rowsOf } from "#blocks/list/source";
import { DAY, format, toDate } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { getRecord, post, put } from "#core/service";
import { standdatefmt } from "#screen/helpers/dates";

type Time = number | string;

export type RouteCycleRecord = BaseRecord &
  Nullable<{
    code: string;
    name: string;
    startTime: Time;
    /** 00:00 UTC of the day after the last. */
    endTime: Time;
    subjectId: string;
    subjectCode: string;
    subjectName: string;
    assigns: Assign[];
  }>;

/** One route on one day. */
export type Assign = Nullable<{
  id: string;
  persistStatus: string;
  weekDay: string | number;
  routeId: string;
  routeName: string;
  periodId: string;
  startTime: Time;
  endTime: Time;
  personId: string;
  personName: string;
  personCode: string;
}>;

export const WEEK = [..."一二三四五六日"].map((day, index) => ({
  weekDay: String(index + 1), // ours
  name: `周${day}`,
}));

export const listCycles = listService<RouteCycleRecord>("HTTP_ROUTES_PERIODSGETROUTEPERIODS");

export const getCycle = (id: Maybe<string>, type?: Maybe<string>): Promise<RouteCycleRecord> =>
  getRecord<RouteCycleRecord>("HTTP_ROUTES_PERIODSGETDETAIL", { id, type: type ?? "" });

export const deleteCycles = (cycles: readonly RouteCycleRecord[]): Promise<unknown> =>
  deleteRecords("HTTP_ROUTES_PERIODSDELBYID", cycles);

export async function saveCycle(body: RouteCycleRecord): Promise<void> {
  await (body.id
    ? put("HTTP_ROUTES_PERIODSUPDATE", body)
    : post("HTTP_ROUTES_PERIODSCREATE", body, { adds: true }));
}

export const firstDay = ({ startTime }: RouteCycleRecord): string => standdatefmt(startTime);

/** The app stores 00:00 UTC of the next day. Any other end was stored by another system, and lies within the last day. */
export function lastDay({ endTime }: RouteCycleRecord): string {
  if (!endTime) return "";
  const end = toDate(endTime).getTime();
  return end % DAY === 0 ? new Date(end - DAY).toISOString().slice(0, 10) : format(end, "yyyy-MM-dd");
}

export const routesOn = (weekDay: string, { assigns }: RouteCycleRecord): Assign[] =>
  rowsOf(assigns).filter((row) => String(row.weekDay) === weekDay);

/** What the form holds. */
export interface CycleDraft {
  start: string;
  end: string;
  subjectId?: Maybe<string>;
  subjectCode?: Maybe<string>;
  subjectName?: Maybe<string>;
}

const BLANK = {
  ...NEW_RECORD,
  assigns: [],
  ...nulls("code name description"),
  isEnable: 1,
  ...nulls(
    `startTime endTime subjectId subjectCode subjectName ${UNITS} type personId cityUnitCode cityUnitName ${SPARES}`,
  ),
};

const BLANK_ROW = {
  ...NEW_RECORD,
  ...nulls(
    "description isEnable weekDay routeId routeCode routeName periodId periodCode periodName startTime endTime",
  ),
  ...nulls("personId personName personCode customerId customerCode customerName"),
};

/** True for a day that the form doesn't show, because its code isn't in `WEEK`. */
const isHidden = (row: Assign): boolean => !WEEK.some(({ weekDay }) => weekDay === String(row.weekDay));

/** The record to send for a new cycle, or for the `stored` one. */
export function cycleBody(
  draft: CycleDraft,
  ticked: readonly Assign[],
  stored?: RouteCycleRecord,
): RouteCycleRecord {
  const { start, end, subjectId, subjectName, subjectCode = null } = draft;
  const head = { startTime: start, endTime: Date.parse(end) + DAY, subjectId, subjectName };
  const rows = (common?: Assign) =>
    ticked.map(({ weekDay, routeId }) => ({ ...BLANK_ROW, ...common, weekDay, routeId }));
  if (!stored) return { ...BLANK, ...head, assigns: rows() };

  const keepsEnd = end === lastDay(stored);
  const earlier = rowsOf(stored.assigns);
  const [first] = earlier;
  const common = first && {
    periodId: first.periodId,
    personId: first.personId,
    personCode: first.personCode,
    personName: first.personName,
    startTime: start === firstDay(stored) ? first.startTime : head.startTime,
    endTime: keepsEnd ? first.endTime : head.endTime,
  };
  return {
    ...stored,
    ...head,
    ...(keepsEnd && { endTime: stored.endTime }),
    subjectCode,
    persistStatus: "upd",
    assigns: [
      ...earlier.filter(isHidden),
      ...asDeleted(earlier.filter((row) => !isHidden(row))),
      ...rows(common),
    ],
  };
}
