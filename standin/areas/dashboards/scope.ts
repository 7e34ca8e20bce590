/** What the dashboards' services have in common: the market and the days that a request asks about. */

import { byChannel } from "#standin/data/fieldwork";
import {
  type Days,
  daysOf,
  type Measure,
  ownArea,
  type Place,
  parts,
  placeOf,
  sums,
} from "#standin/data/figures";
import { type Call, type Service, service } from "#standin/engine";
import { ok } from "#standin/reply";

export interface Scope {
  place: Place;
  days: Days;
}

export const pathOf = (unit: string, tail: string) =>
  `reze-analysis/terminal-analysis-${unit}/${tail}` as const;

export const marketOf = ({ params, user }: Call): Place => placeOf(params["marketId"]) ?? ownArea(user);

/** One service for each tail in each of the units ("ks mrv"). */
export const unitServices = (units: string, replies: Record<string, (scope: Scope) => unknown>): Service[] =>
  units.split(" ").flatMap((unit) =>
    Object.entries(replies).map(([tail, reply]) =>
      service(`POST ${pathOf(unit, tail)}`, (call) => {
        const days = daysOf(call.body["isWeek"] ? "week" : call.body["isMonth"] ? "month" : "year");
        return ok(reply({ place: marketOf(call), days }));
      }),
    ),
  );

export const figure = (name: string, numberVal: number | string) => ({ name, numberVal });

/** By channel unless names are given. */
export const sectionsOf = (place: Place, whole: Measure, names?: readonly string[]) =>
  sums(place, names ? parts(whole, names) : byChannel(whole)).map(({ name, value }) => figure(name, value));
