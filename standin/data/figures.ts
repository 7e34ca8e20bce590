/**
 * Figures that add up. Every figure is worked out for each customer and summed, so the areas below a place, its
 * salespeople and its customers each add up to the place, and days add up to their week, month and year:
 *
 *     const visits = daily("拜访次数", 3, daysOf("month"));       // about 3 a day for each customer
 *     total(ownPlace(user), visits);
 *     placesBelow(place).map((area) => total(area, visits));
 *     split(place, visits, ["流通", "餐饮"]);                     // [{ name, value }], adding up to the total
 *     percentOf(total(place, portion(visits, "有效", 0.8)), total(place, visits));
 *
 * The name of a figure is its seed: the same name gives the same numbers in every service.
 */

import { DAY } from "#core/dates";
import { channelTypes } from "#standin/data/channels";
import { customers } from "#standin/data/customers";
import { marketAreas, organizations, persons } from "#standin/data/organization";
import { Chance } from "#standin/data/random";
import { currentPost, townDay } from "#standin/data/team";
import { personName, shopName } from "#standin/data/words";
import type { Row } from "#standin/query";

/* ---------- Places ---------- */

export interface Customer extends Row {
  id: string;
  name: string;
  marketAreaCode: string;
  ownerId: string;
  channelTypeName: string;
}

/** Whatever has figures: a business unit, a market area, a salesperson or a customer. */
export interface Place {
  kind: "unit" | "region" | "branch" | "city" | "person" | "customer";
  id: string;
  name: string;
  /** The code of the unit or area; for people and customers, that of the area they belong to. */
  code: string;
  customers: Customer[];
}

const salespeople = persons.filter(({ postName }) => postName === "业务员");
const chance = new Chance(28);

/** Only the demo accounts' own office has customer records; the other cities get customers for their figures. */
function customersOf(city: (typeof marketAreas)[number]): Customer[] {
  const recorded = customers.filter(({ marketAreaCode }) => marketAreaCode === city.code);
  if (recorded.length > 0) return recorded;
  const owners = salespeople.filter(({ departmentCode }) => departmentCode === city.parentCode);
  return Array.from({ length: chance.whole(6, 10) }, (_, index) => ({
    id: `customer${city.code}${index}`,
    code: `KH${city.code.slice(3)}${index}`,
    name:
      city.name.slice(0, 2) + shopName(chance, ["酒业有限公司", "商贸有限公司", "糖酒经营部"], "").slice(-10),
    marketAreaCode: city.code,
    ownerId: owners[index % owners.length]!.id,
    channelTypeName: channelTypes[index < 4 ? index % 2 : chance.whole(0, 4)]!.name,
    linkman: personName(chance),
    mobile: chance.phone(),
    detailAddr: `${city.name.slice(0, 2)}区${chance.pick(["人民", "解放", "建设", "文化"])}路${chance.whole(1, 300)}号`,
  }));
}

const everyone = marketAreas.filter(({ level }) => level === 4).flatMap(customersOf);

/** The other customers of a customer's office and of his salesperson, himself included. */
export function customersBeside({ id, marketAreaCode, ownerId }: Customer) {
  return {
    office: everyone.filter((one) => one.marketAreaCode.slice(0, 8) === marketAreaCode.slice(0, 8)),
    owned: everyone.filter((one) => one.ownerId === ownerId),
    isOnRecord: customers.some((one) => one.id === id),
  };
}

const territory = (kind: Place["kind"], { id, name, code }: Pick<Place, "id" | "name" | "code">): Place => ({
  ...{ kind, id, name, code },
  customers: everyone.filter(({ marketAreaCode }) => marketAreaCode.startsWith(code)),
});

const AREA_KINDS = ["region", "branch", "city"] as const;
const areas = [
  ...organizations.map((unit) => territory("unit", unit)),
  ...marketAreas.map((area) => territory(AREA_KINDS[area.level - 2]!, area)),
];
const people = salespeople.map(
  ({ id, name, departmentCode }): Place => ({
    ...{ kind: "person", id, name, code: departmentCode },
    customers: everyone.filter(({ ownerId }) => ownerId === id),
  }),
);

/** A unit, a market area or a salesperson by its id. */
export const placeOf = (id: unknown): Place | undefined =>
  [...areas, ...people].find((place) => place.id === id);

/** The business unit that a place lies in. */
export const unitOf = ({ code }: Place): Place => areas.find((unit) => code.startsWith(unit.code))!;

/** The unit or area of the post that the user currently works in. */
export function ownArea(user: Row): Place {
  const post = currentPost(user);
  return areas.find(({ code }) => code === post.area)!;
}

/** What the user answers for: a salesperson for the own customers, everyone else for the post's area. */
export const ownPlace = (user: Row): Place =>
  (user["posts"][0].role === "salesman" && placeOf(user["person"].id)) || ownArea(user);

/** The market areas one level down; none below a city. */
export const placesBelow = (place: Place): Place[] =>
  areas.includes(place) ? areas.filter(({ code }) => code.slice(0, -2) === place.code) : [];

/** The salespeople of a branch, a region or a unit. */
export const staffOf = (place: Place): Place[] => people.filter(({ code }) => code.startsWith(place.code));

export const customersIn = (place: Place): Place[] =>
  place.customers.map((one) => ({
    ...{ kind: "customer", id: one.id, name: one.name, code: one.marketAreaCode },
    customers: [one],
  }));

/* ---------- Periods ---------- */

/** Days since 1970 by the town's calendar, both ends included. */
export interface Days {
  from: number;
  to: number;
}

const dayNumber = (time: number): number => Date.parse(townDay(time)) / DAY;

export const daysBetween = (startDate: number, endDate: number): Days => ({
  from: dayNumber(startDate),
  to: dayNumber(endDate),
});

/** "yyyy-MM-dd". */
export const dayText = (day: number): string => new Date(day * DAY).toISOString().slice(0, 10);

/** "day", "yesterday", "week", "month", "lastMonth", or so many days up to today; anything else is this year. */
export function daysOf(period: string | number): Days {
  const to = dayNumber(Date.now());
  const today = new Date(to * DAY);
  const firstOf = (month: number) => Date.UTC(today.getUTCFullYear(), month) / DAY;
  const month = today.getUTCMonth();
  if (typeof period === "number") return { from: to - period + 1, to };
  const periods: Record<string, Days> = {
    day: { from: to, to },
    yesterday: { from: to - 1, to: to - 1 },
    week: { from: to - ((today.getUTCDay() + 6) % 7), to },
    month: { from: firstOf(month), to },
    lastMonth: { from: firstOf(month - 1), to: firstOf(month) - 1 },
  };
  return periods[period] ?? { from: firstOf(0), to };
}

/* ---------- Figures ---------- */

/** One customer's part of a figure, a whole number. */
export type Measure = (customer: Customer) => number;

/** At least 0 and below 1, always the same for the same words. */
export function luck(...words: string[]): number {
  let seed = 0;
  for (const character of words.join("/")) seed = Math.imul(seed ^ character.charCodeAt(0), 16777619);
  return new Chance(seed).fraction();
}

/** Something that happens about `perDay` times a day at each customer. */
export const daily =
  (name: string, perDay: number, { from, to }: Days): Measure =>
  ({ id, marketAreaCode }) => {
    const rate = perDay * (0.7 + 0.6 * luck(name, id)) * (0.8 + 0.4 * luck(name, marketAreaCode.slice(0, 8)));
    const phase = 7 * luck(id, name);
    // A running count that never falls, with a weekly swing and a slow one.
    const countAt = (day: number) =>
      Math.floor(
        rate * (day + 0.4 * Math.sin(day * 0.9 + phase / 4) + 6 * Math.sin(day / 20 + phase)) + phase,
      );
    return countAt(to + 1) - countAt(from);
  };

/** Something that each customer has about `typical` of, whatever the period. */
export const standing =
  (name: string, typical: number): Measure =>
  ({ id }) =>
    Math.floor(typical * (0.5 + luck(name, id)) + luck(id, name));

/** About `share` (0 to 1) of another figure, and never more than it. */
export const portion =
  (whole: Measure, name: string, share: number): Measure =>
  (customer) => {
    const ownShare = Math.min(1, share * (0.85 + 0.3 * luck(name, customer.marketAreaCode)));
    return Math.floor(whole(customer) * ownShare + luck(name, customer.id));
  };

export const total = (place: Place, measure: Measure): number =>
  place.customers.reduce((sum, customer) => sum + measure(customer), 0);

/** The earlier names get more. */
const falling = ({ id }: Customer, name: string, index: number): number =>
  (0.5 + luck(name, id)) / (index + 2);

/** A figure divided among names by their weights. The parts add up to the whole. */
export function parts(
  whole: Measure,
  names: readonly string[],
  weightOf = falling,
): { name: string; measure: Measure }[] {
  const reached = (customer: Customer, count: number) => {
    if (count === names.length) return whole(customer);
    const weights = names.map((name, index) => weightOf(customer, name, index));
    const sumOf = (some: number[]) => some.reduce((sum, weight) => sum + weight, 0);
    const share = sumOf(weights.slice(0, count)) / (sumOf(weights) || 1);
    return Math.floor(whole(customer) * share + luck(customer.id, ...names));
  };
  return names.map((name, index) => ({
    name,
    measure: (customer) => reached(customer, index + 1) - reached(customer, index),
  }));
}

export const sums = (place: Place, measures: { name: string; measure: Measure }[]) =>
  measures.map(({ name, measure }) => ({ name, value: total(place, measure) }));

export const split = (place: Place, whole: Measure, names: readonly string[]) =>
  sums(place, parts(whole, names));

/** In percent, to one decimal; 0 of nothing. */
export const percentOf = (part: number, whole: number): number =>
  whole ? Math.round((part / whole) * 1000) / 10 : 0;
