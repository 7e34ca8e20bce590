/** The plan periods: this month and the two before it, four weeks each, alike for every base. */
import { dateTime } from "#standin/data/random";
import { service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

export const TRADE = "reze-cooperation-trade/trade";

const now = new Date();

/** The newest first. */
const periods = [0, 1, 2].map((back) => {
  const first = new Date(now.getFullYear(), now.getMonth() - back, 1);
  const [year, month] = [first.getFullYear(), first.getMonth()];
  const id = `period${year}${String(month + 1).padStart(2, "0")}`;
  const deliveryplanPeriodB = [1, 2, 3, 4].map((week) => ({
    id: `${id}w${week}`,
    monthweekCode: String(week),
    monthweekName: `第${week}周`,
    begin: new Date(year, month, week * 7 - 6).getTime(),
    end: (week < 4 ? new Date(year, month, week * 7) : new Date(year, month + 1, 0)).getTime(),
  }));
  return { id, yearName: String(year), monthCode: String(month + 1), deliveryplanPeriodB };
});

/** The weeks that have begun, the current one first, in the fields that plans and accuracy rows carry. */
export const weeks = periods.flatMap(({ id, yearName, monthCode, deliveryplanPeriodB }) =>
  deliveryplanPeriodB
    .filter(({ begin }) => begin <= now.getTime())
    .reverse()
    .map((week) => ({
      planPeriodId: id,
      planPeriodName: `${yearName}年${monthCode}月计划`,
      planWeek: week.id,
      planWeekName: week.monthweekName,
      planWeekCode: week.monthweekCode,
      weekCode: week.monthweekCode,
      weekBeginDate: dateTime(week.begin),
      weekEndDate: dateTime(week.end),
    })),
);

provide({
  services: [
    service(`${TRADE}/deliveryplan-periods/find-more`, ({ query }) =>
      periods.slice(0, Number(query["count"])),
    ),
    service(`${TRADE}/deliveryplan-periods/current`, () => ok(periods[0])),
  ],
});
