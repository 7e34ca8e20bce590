import type { Period } from "#blocks/chart/periodTabs";
import { type DateRange, dateUtil } from "#core/dates";

/** The four periods up to this instant. A page keeps them, so that all its figures end at the same time. */
export const dateRanges = (now = new Date()): Record<Period, DateRange> => ({
  day: dateUtil.getDayDateRange(now),
  week: dateUtil.getWeekDateRange(now),
  month: dateUtil.getMonthDateRange(now),
  year: dateUtil.getYearDateRange(now),
});
