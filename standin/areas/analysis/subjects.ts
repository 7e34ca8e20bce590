/** The subjects of the analysis tab: their summaries, the cards of their perspectives and their details. */

import {
  atOutlets,
  bottleCaps,
  byChannel,
  newTerminals,
  patrols,
  visitedTerminals,
  visits,
} from "#standin/data/fieldwork";
import {
  type Days,
  daily,
  daysBetween,
  daysOf,
  dayText,
  type Measure,
  ownArea,
  ownPlace,
  type Place,
  percentOf,
  placeOf,
  placesBelow,
  portion,
  split,
  staffOf,
  sums,
  total,
} from "#standin/data/figures";
import { brands } from "#standin/data/goods";
import { type Call, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";

/**
 * Builds the range row for a place. All six id and name fields start blank and the computed keys
 * then fill one pair, so a city with id "c1" gets marketareaId "c1" while personId and
 * organizationId stay "". placeOfRange relies on these blanks to tell which id counts.
 */
function rangeOf({ kind, id, name }: Place): Row {
  // Any kind other than a unit or a person, a branch or a city for instance, goes into the market
  // area fields.
  const field = kind === "unit" ? "organization" : kind === "person" ? "person" : "marketarea";
  return {
    ...{ isAll: "0", organizationId: "", organizationName: "", marketareaId: "", marketareaName: "" },
    ...{ personId: "", personName: "", [`${field}Id`]: id, [`${field}Name`]: name },
    isLeaf: kind === "city" || kind === "person" ? "1" : "0",
  };
}

/**
 * The `||` matters because unused ids arrive as "" and must be skipped, which `??` wouldn't do. A
 * person outranks a market area, and that outranks an organization. If placeOf comes back with
 * nothing, the user's own place is taken.
 */
export const placeOfRange = (range: Row | undefined, user: Row): Place =>
  placeOf(range?.["personId"] || range?.["marketareaId"] || range?.["organizationId"]) ?? ownPlace(user);

export const askedDays = ({ body }: Call): Days =>
  body["dateRange"] ? daysBetween(body["dateRange"].startDate, body["dateRange"].endDate) : daysOf("month");

/**
 * Reads the range from `manageRange`. Services whose body is itself the range call placeOfRange
 * directly instead.
 */
const askedPlace = ({ body, user }: Call): Place => placeOfRange(body["manageRange"], user);

/** A count, or with `of` its share of another one. */
interface Indicator {
  name: string;
  measure: Measure;
  /**
   * The denominator. Its presence makes figureOf return text with a percent sign instead of a
   * number, and makes groupsOf leave out grades and brands.
   */
  of?: Measure;
}
/**
 * Called for each request, so its measures follow the asked days. Only terminalActivities uses
 * `applyType`.
 */
type Subject = (days: Days, applyType: string) => Indicator[];

/** A count, the part of it that succeeded, and that part's share. */
function funnel(whole: Measure, [wholeName, partName, rateName]: string[], share: number): Indicator[] {
  // The same measure serves as the second figure and as the numerator of the third, so the rate
  // agrees with the two counts shown beside it.
  const part = portion(whole, partName!, share);
  return [
    { name: wholeName!, measure: whole },
    { name: partName!, measure: part },
    { name: rateName!, measure: part, of: whole },
  ];
}

/** Displays are many, dinners and tastings few. */
export const activities = (days: Days, applyType: string) =>
  atOutlets(`活动${applyType}`, applyType === "activityType01" ? 0.6 : 0.12, days);

export const purchases = (days: Days) => atOutlets("进货", 90, days);

/**
 * Three plain counts without a rate. averages takes the first one by position, so the new
 * terminals must stay at the front.
 */
const expansion: Subject = (days) => [
  { name: "新增终端(家)", measure: newTerminals(days) },
  { name: "拜访终端(家)", measure: visitedTerminals(days) },
  { name: "签约终端(家)", measure: atOutlets("签约终端", 0.1, days) },
];
/**
 * The names go in the order whole, part, rate, because funnel destructures them by position; the
 * last argument is the part's share.
 */
const activeness: Subject = (days) =>
  funnel(visitedTerminals(days), ["拜访终端(家)", "动销终端(家)", "活跃率"], 0.7);
const recovery: Subject = (days) => funnel(bottleCaps(days), ["回收瓶盖(个)", "已兑付(个)", "兑付率"], 0.82);
const distribution: Subject = (days) =>
  funnel(purchases(days), ["终端进货(箱)", "终端销售(箱)", "动销率"], 0.9);
/**
 * `applyType` changes the whole here, since activities puts it in the measure's name and picks the
 * factor by it; the share of 0.85 is the same for each type.
 */
const terminalActivities: Subject = (days, applyType) =>
  funnel(activities(days, applyType), ["执行活动(场)", "检查合格(场)", "合格率"], 0.85);
const marketActivities: Subject = (days) =>
  funnel(atOutlets("市场活动", 0.15, days), ["计划活动(场)", "完成活动(场)", "完成率"], 0.78);
const visiting: Subject = (days) => funnel(visits(days), ["拜访次数(次)", "有效拜访(次)", "有效率"], 0.86);
const inspecting: Subject = (days) => funnel(patrols(days), ["巡查次数(次)", "巡查合格(次)", "合格率"], 0.84);

/**
 * A rate is worked out from the two totals of the place, so it can't be summed or averaged over
 * places; ask for the larger place instead.
 */
const figureOf = (place: Place, { name, measure, of }: Indicator) => ({
  name,
  value: of ? `${percentOf(total(place, measure), total(place, of))}%` : total(place, measure),
});

const GRADES = ["核心店", "重点店", "普通店"];
const BRANDS = brands.slice(0, 5).map(({ name }) => name);

/**
 * Returns two shapes. A rate is broken down by channel only, as percentage texts; a count is
 * broken down by channel, with grades nested inside each channel, and also by brand.
 */
function groupsOf(place: Place, { measure, of }: Indicator) {
  if (of) {
    // Wholes and parts are matched by index, so byChannel must list the channels in the same order
    // for both measures.
    const wholes = sums(place, byChannel(of));
    // The cap is needed because the part and the whole of a channel are summed separately: 21 out
    // of 20 would read 105%, and shows as 100%.
    const groupValues = sums(place, byChannel(measure)).map(({ name, value }, index) => ({
      name,
      value: `${Math.min(100, percentOf(value, wholes[index]!.value))}%`,
    }));
    return [{ name: "按渠道", groupValues }];
  }
  // A channel has a name and a measure like an indicator, so figureOf can give its count, and its
  // measure is then split again by grade.
  const channels = byChannel(measure).map((channel) => ({
    ...figureOf(place, channel),
    groups: [{ name: "按等级", groupValues: split(place, channel.measure, GRADES) }],
  }));
  return [
    { name: "按渠道", groupValues: channels },
    { name: "按品牌", groupValues: split(place, measure, BRANDS) },
  ];
}

/**
 * A request without `busiProperty` counts as activityType01, the type with the larger factor in
 * activities.
 */
const indicators = (subject: Subject, call: Call) =>
  subject(askedDays(call), call.body["busiProperty"]?.applyType ?? "activityType01");

const summary = (where: Where, subject: Subject) =>
  service(where, (call) =>
    ok({ analysisIndexs: indicators(subject, call).map((one) => figureOf(askedPlace(call), one)) }),
  );

/**
 * Like summary it answers for the asked place alone, but adds the breakdowns of groupsOf to each
 * figure.
 */
const detail = (where: Where, subject: Subject) =>
  service(where, (call) => {
    const place = askedPlace(call);
    const withGroups = (one: Indicator) => ({ ...figureOf(place, one), groups: groupsOf(place, one) });
    return ok({ analysisiIndexDetails: indicators(subject, call).map(withGroups) });
  });

/** Behaviour is that of people, so below a branch come its salespeople instead of its cities. */
const peopleBelow = (place: Place): Place[] =>
  place.kind === "branch" ? staffOf(place) : placesBelow(place);

/**
 * Gives one row for each place directly below the asked one, all over the same days. Each row
 * carries its range in the form askedPlace reads, so it can be asked for in turn. `below` replaces
 * the usual children where people are wanted.
 */
const perspective = (where: Where, subject: Subject, below = placesBelow) =>
  service(where, (call) =>
    ok(
      below(askedPlace(call)).map((place) => ({
        manageRange: rangeOf(place),
        analysisIndexs: indicators(subject, call).map((one) => figureOf(place, one)),
      })),
    ),
  );

function averages(place: Place) {
  // A person is the only head of the own figures; for other places the totals are divided by the
  // number of their staff.
  const heads = place.kind === "person" ? 1 : staffOf(place).length;
  // Fixed to the month because the labels say 本月; a date range in the request has no effect on
  // these averages.
  const days = daysOf("month");
  // Rounds to one decimal: 47 visits by 3 people are 15.67 each, times ten and rounded 157, so
  // 15.7.
  const each = (name: string, measure: Measure) => ({
    name,
    value: Math.round((total(place, measure) / heads) * 10) / 10,
  });
  return [
    { name: "业务员(人)", value: heads },
    each("本月人均拜访(次)", visits(days)),
    each("本月人均新增(家)", expansion(days, "")[0]!.measure),
  ];
}

/** A figure for each day, labelled "MM-dd". */
function byDay(place: Place, { from, to }: Days, measureOf: (days: Days) => Measure) {
  // Days are whole numbers and both ends count, hence the + 1: from 100 to 106 gives seven
  // entries. Each entry asks for a measure of its own, with a range that starts and ends on that
  // day.
  return Array.from({ length: to - from + 1 }, (_, index) => ({
    date: dayText(from + index).slice(5),
    count: total(place, measureOf({ from: from + index, to: from + index })),
  }));
}

// The services without POST read only the user, so they answer for the own place or area whatever
// the client has selected.
provide({
  services: [
    service("HTTP_ANALYSIS_MYMANAGERANGE", ({ user }) => ok(rangeOf(ownPlace(user)))),
    summary("POST HTTP_ANALYSIS_TERMINALEXPAND_SUMMARY", expansion),
    summary("POST HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPNUM", recovery),
    summary("POST HTTP_ANALYSIS_TERMINALSALE_ACTIVITYINSPECT", terminalActivities),
    service("POST HTTP_ANALYSIS_TERMINALEXPAND_DAYTREND", (call) => {
      // This trend is sent as two parallel lists, where the date at an index belongs to the count
      // at the same index.
      const days = byDay(askedPlace(call), askedDays(call), visitedTerminals);
      return ok({ key: days.map(({ date }) => date), val: days.map(({ count }) => count) });
    }),
    service("HTTP_ANALYSIS_VISIT_TREND", ({ user }) => ok(byDay(ownPlace(user), daysOf(30), visits))),
    service("HTTP_ANALYSIS_RETAILER_TREND", ({ user }) => {
      // Sent as one object with the dates as keys. Seven days in a row can't repeat a "MM-dd"
      // label, so no count overwrites another.
      const days = byDay(ownArea(user), daysOf(7), (day) => daily("新增零售商", 0.01, day));
      return ok(Object.fromEntries(days.map(({ date, count }) => [date, count])));
    }),

    perspective("POST HTTP_ANALYSIS_TERMINALEXPAND_SUBSUMMARY", expansion),
    detail("POST HTTP_ANALYSIS_TERMINALEXPAND_DETAIL", expansion),
    perspective("POST HTTP_ANALYSIS_TERMINALACTIVE_SUBSUMMARY", activeness),
    detail("POST HTTP_ANALYSIS_TERMINALACTIVE_DETAIL", activeness),
    perspective("POST HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPLEVEL", recovery),
    detail("POST HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPDETAIL", recovery),
    detail("POST HTTP_ANALYSIS_TERMINALSALE_DETAIL", distribution),
    perspective("POST HTTP_ANALYSIS_TERMINALACT_SUBSUMMARY", terminalActivities),
    detail("POST HTTP_ANALYSIS_TERMINALACT_DETAIL", terminalActivities),
    perspective("POST HTTP_ANALYSIS_MARKETACT_SUBSUMMARY", marketActivities),
    detail("POST HTTP_ANALYSIS_MARKETACT_DETAIL", marketActivities),
    perspective("POST HTTP_ANALYSIS_VISITBEHAVIOR_SUBSUMMARY", visiting, peopleBelow),
    detail("POST HTTP_ANALYSIS_VISITBEHAVIOR_DETAIL", visiting),
    perspective("POST HTTP_ANALYSIS_INSPECTBEHAVIOR_SUBSUMMARY", inspecting, peopleBelow),
    detail("POST HTTP_ANALYSIS_INSPECTBEHAVIOR_DETAIL", inspecting),
    service("POST HTTP_ANALYSIS_AVERAGEVISIT_SUBSUMMARY", ({ body, user }) => {
      // The body itself is the range here, not its `manageRange`.
      const asked = placeOfRange(body, user);
      // A salesperson has nobody below, and sees the own figures.
      const places = asked.kind === "person" ? [asked] : peopleBelow(asked);
      return ok(places.map((place) => ({ manageRange: rangeOf(place), analysisIndexs: averages(place) })));
    }),
  ],
});
