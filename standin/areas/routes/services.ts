/** Visit routes and their cycles. */

import { type Call, detail, list, type Row, remove, type Service, save } from "#standin/engine";
import { provide } from "#standin/provide";
import { refuse } from "#standin/reply";

/**
 * Serves routes and cycles from two tables whose rows refer to outlets and routes by id. The row
 * functions add current names to a copy when a record is answered, so the looked-up names need not
 * be stored. New records get their code and owner from created, and a route that a cycle uses
 * cannot be deleted.
 */
const ofRoutes = { row: withTerminals };
const ofCycles = { row: withRoutes };
const removeRoutes = remove("HTTP_ROUTES_ROUTESAPPDELETE", "routes");

provide({
  services: [
    list("HTTP_ROUTES_ROUTES", "routes"),
    detail("HTTP_ROUTES_ROUTESGETDETAIL", "routes", ofRoutes),
    created("LX", save("HTTP_ROUTES_GETONEBYID", "routes", ofRoutes)),
    save("PUT HTTP_ROUTES_GETONEBYIDUPD", "routes", ofRoutes),
    {
      ...removeRoutes,
      answer: (call) => (isInUse(call) ? refuse("路线已被周期引用") : removeRoutes.answer(call)),
    },

    list("HTTP_ROUTES_PERIODSGETROUTEPERIODS", "routeCycles"),
    detail("HTTP_ROUTES_PERIODSGETDETAIL", "routeCycles", ofCycles),
    created("ZQ", save("HTTP_ROUTES_PERIODSCREATE", "routeCycles", ofCycles)),
    save("PUT HTTP_ROUTES_PERIODSUPDATE", "routeCycles", ofCycles),
    remove("HTTP_ROUTES_PERIODSDELBYID", "routeCycles"),
  ],
});

/** The app sends a new record's code and owner as null. */
function created(prefix: string, create: Service): Service {
  // Takes the last six digits of the clock in milliseconds, so 1700000123456 gives LX123456.
  const code = () => prefix + String(Date.now()).slice(-6);
  const answer = (call: Call) => {
    const personId = call.user["person"].id;
    return create.answer({ ...call, body: { ...call.body, code: code(), personId } });
  };
  // Keeps the rest of the service and replaces just its answer.
  return { ...create, answer };
}

/**
 * One used id among the comma-separated ones refuses the whole deletion.
 */
const isInUse = ({ params, tables }: Call): boolean =>
  tables.routeCycles.some(({ assigns }) =>
    assigns.some(({ routeId }: Row) => params["ids"].split(",").includes(routeId)),
  );

function withTerminals(route: Row, { tables }: Call): Row {
  const routeTerminals = route["routeTerminals"].map((stop: Row) => {
    // An outlet that is gone leaves these fields undefined instead of failing.
    const { code, name, longitude, latitude } =
      tables.outlets.find(({ id }) => id === stop["terminalId"]) ?? {};
    return {
      ...stop,
      terminalCode: code,
      terminalName: name,
      terminalLongitude: longitude,
      terminalLatitude: latitude,
    };
  });
  return { ...route, routeTerminals };
}

function withRoutes(cycle: Row, { tables }: Call): Row {
  // When the route is gone, the name stored with the assignment stays.
  const assigns = cycle["assigns"].map((row: Row) => ({
    ...row,
    periodId: cycle["id"],
    routeName: tables.routes.find(({ id }) => id === row["routeId"])?.["name"] ?? row["routeName"],
  }));
  return { ...cycle, assigns };
}
