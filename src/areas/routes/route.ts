/** Routes: the terminals that a salesperson visits one after the other. */

import {
  asDeleted,
  type BaseRecord,
  deleteRecords,
  NEW_RECORD,
  nulls,
  SPARES,
  UNITS,
} from "#areas/routes/record";
import { allRows, listService, rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { type CallOptions, getRecord, isRefusal, post, put, ServiceError } from "#core/service";

export type Route = BaseRecord &
  Nullable<{
    code: string;
    name: string;
    description: string;
    /** In visiting order. */
    routeTerminals: RouteStop[];
  }>;

export type RouteStop = Nullable<{
  id: string;
  persistStatus: string;
  sortAccording: number | string;
  terminalId: string;
  terminalCode: string;
  terminalName: string;
  terminalLongitude: number | string;
  terminalLatitude: number | string;
}>;

export const listRoutes = listService<Route>("HTTP_ROUTES_ROUTES");

export const allRoutes = (): Promise<Route[]> => allRows(listRoutes({ size: 100 }));

export const getRoute = (id: Maybe<string>, options?: CallOptions): Promise<Route> =>
  getRecord<Route>("HTTP_ROUTES_ROUTESGETDETAIL", { id }, options);

/** In visiting order. The stops of a route that was never edited have no numbers, and stay as they come. */
export const stopsOf = (route: Route): RouteStop[] =>
  rowsOf(route.routeTerminals).sort(
    (one, other) => Number(one.sortAccording ?? 0) - Number(other.sortAccording ?? 0),
  );

const BLANK = {
  ...NEW_RECORD,
  routePersons: [],
  routeTerminals: [],
  ...nulls(`code name description isEnable ${UNITS} cityUnitCode cityUnitName`),
  type: "",
  ...nulls(`personId ${SPARES}`),
};

/** The record to send for a new route, or for the `stored` one. A stop that repeats the one before it is dropped. */
export function routeBody(name: string, stops: readonly RouteStop[], stored?: Route): Route {
  const rows = stops
    .map(({ terminalId }, position) => ({
      ...NEW_RECORD,
      isEnable: 1,
      sortAccording: stored ? position : "",
      ...nulls("routeId routeCode routeName"),
      terminalId,
      ...nulls("terminalCode terminalName"),
    }))
    .filter(({ terminalId }) => terminalId)
    .filter(({ terminalId }, index, all) => terminalId !== all[index - 1]?.terminalId);
  if (!stored) return { ...BLANK, name, routeTerminals: rows };
  return { ...stored, name, persistStatus: "upd", routeTerminals: [...asDeleted(stopsOf(stored)), ...rows] };
}

export async function saveRoute(body: Route): Promise<void> {
  // Despite its name, the first key creates.
  await (body.id
    ? put("HTTP_ROUTES_GETONEBYIDUPD", body)
    : post("HTTP_ROUTES_GETONEBYID", body, { adds: true }));
}

/** The service refuses to delete a route that is in use, but its message isn't meant for the user. */
export const deleteRoutes = (routes: readonly Route[]): Promise<unknown> =>
  deleteRecords("HTTP_ROUTES_ROUTESAPPDELETE", routes).catch((failure) => {
    throw isRefusal(failure) ? new ServiceError("business", { msg: "该路线已启用，不允许删除！" }) : failure;
  });
