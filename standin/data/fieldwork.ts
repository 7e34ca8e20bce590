/** What the field force does at the outlets: measures that the analyses and the dashboards share, so that they agree. */
import { canalTypes } from "#standin/data/channels";
import {
  type Customer,
  customersBeside,
  type Days,
  daily,
  daysBetween,
  daysOf,
  type Measure,
  parts,
  standing,
} from "#standin/data/figures";
import { outlets } from "#standin/data/outlets";
import type { Row } from "#standin/query";

export const CHANNELS = canalTypes.map(({ name }) => name);

/** In other offices than the demo accounts' own, which have no records, each branch has about as many. */
const IN_A_BRANCH = 190;

const STARTED = Date.now();
let records: Row[] = [];
/** Outlets that users have added. */
let added: Row[] = [];
const known = new Map<string, Map<string, number>>();

/** Before each request, as the outlets may have changed since the last one. */
export function countOutlets(present: Row[]): void {
  records = present.filter(({ isEnable }) => isEnable === 1);
  added = records.filter(({ creationTime }) => creationTime > STARTED);
  known.clear();
}

countOutlets(outlets);

const isSuppliedBy =
  ({ id }: Customer) =>
  ({ terminalSuppliers }: Row): boolean =>
    terminalSuppliers?.[0]?.customerId === id;

/** The outlets that a customer supplies, by channel: those on record, or an estimate. */
function outletsOf(customer: Customer): Map<string, number> {
  const found = known.get(customer.id);
  if (found) return found;
  const { office, isOnRecord } = customersBeside(customer);
  const supplied = records.filter(isSuppliedBy(customer));
  const estimate = standing("终端", IN_A_BRANCH / office.length);
  const counts = isOnRecord
    ? CHANNELS.map((name) => supplied.filter(({ canalTypeName }) => canalTypeName === name).length)
    : parts(estimate, CHANNELS).map(({ measure }) => measure(customer));
  const result = new Map(CHANNELS.map((name, index) => [name, counts[index]!]));
  known.set(customer.id, result);
  return result;
}

export const terminals: Measure = (customer) =>
  [...outletsOf(customer).values()].reduce((sum, count) => sum + count, 0);

const addedTo = (customer: Customer): Row[] => added.filter(isSuppliedBy(customer));
/** So that a new outlet doesn't change what has been done at the others. */
const usual: Measure = (customer) => terminals(customer) - addedTo(customer).length;

/** Divided among the channels as the customer's outlets are. */
export const byChannel = (whole: Measure) =>
  parts(whole, CHANNELS, (customer, name) => outletsOf(customer).get(name)!);

/** Something that happens about `perDay` times a day for each hundred outlets. */
export const atOutlets =
  (name: string, perDay: number, days: Days): Measure =>
  (customer) =>
    daily(name, (perDay * usual(customer)) / 100, days)(customer);

/** Something that every salesperson does about `perDay` times a day, mostly where there are many outlets. */
const ofSalespeople =
  (name: string, perDay: number, days: Days): Measure =>
  (customer) => {
    const all = customersBeside(customer).owned.reduce((sum, one) => sum + usual(one), 0);
    return all ? daily(name, (perDay * usual(customer)) / all, days)(customer) : 0;
  };

const both =
  (one: Measure, other: Measure): Measure =>
  (customer) =>
    one(customer) + other(customer);

export const visits = (days: Days): Measure => ofSalespeople("拜访次数", 4.5, days);
export const plannedVisits = (days: Days): Measure =>
  both(visits(days), ofSalespeople("未完成拜访", 0.8, days));
export const patrols = (days: Days): Measure => atOutlets("巡查", 1.5, days);
export const newTerminals = (days: Days): Measure =>
  both(atOutlets("新增终端", 0.15, days), (customer) => {
    const addedOn = addedTo(customer).map(({ creationTime }) => daysBetween(creationTime, creationTime).from);
    return addedOn.filter((day) => day >= days.from && day <= days.to).length;
  });
export const bottleCaps = (days: Days): Measure => atOutlets("回收瓶盖", 120, days);

/** How many different outlets so many visits reach: the more there are, the more go to the same ones. */
export const reached =
  (count: Measure): Measure =>
  (customer) => {
    const [all, times] = [terminals(customer), count(customer)];
    return all ? Math.min(times, Math.round(all * (1 - Math.exp(-times / all)))) : 0;
  };

export const visitedTerminals = (days: Days): Measure => reached(visits(days));

export const unvisitedFor =
  (days: number): Measure =>
  (customer) =>
    terminals(customer) - visitedTerminals(daysOf(days))(customer);
