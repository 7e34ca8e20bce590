/** Routes that lead from terminal to terminal. */

import { outlets } from "#standin/data/outlets";
import { dayMs } from "#standin/data/random";
import { ROADS } from "#standin/data/words";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

const STOPS = 6;

export const routes = ROADS.map((road, index) => ({
  id: `route${101 + index}`,
  code: `LX${101 + index}`,
  name: `${road}线`,
  description: index % 3 ? "" : "先北后南，中午前走完",
  type: "",
  routeTerminals: outlets.slice(index * STOPS, (index + 1) * STOPS).map((outlet, stop) => ({
    id: `stop${index}-${stop}`,
    sortAccording: stop,
    terminalId: outlet.id,
    terminalCode: outlet.code,
    terminalName: outlet.name,
    terminalLongitude: outlet.longitude,
    terminalLatitude: outlet.latitude,
  })),
  ts: dayMs(-index, 9),
}));

declare module "#standin/engine" {
  interface Tables {
    routes: Row[];
  }
}

provide({ tables: { routes } });
