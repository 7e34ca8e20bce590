/** Routes that lead from terminal to terminal, and the cycles that put them on weekdays. */

import { DAY } from "#core/dates";
import { subjects } from "#standin/areas/visits/data";
import { outlets } from "#standin/data/outlets";
import { dayMs } from "#standin/data/random";
import { ROADS } from "#standin/data/words";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

/**
 * Cuts the outlets into one route of six stops per road and gives the first three visit subjects a
 * cycle that assigns a route to each working day.
 */
const STOPS = 6;

/**
 * Route 1 takes outlets 6 to 11, so no outlet is on two routes.
 */
export const routes = ROADS.map((road, index) => ({
  id: `route${101 + index}`,
  code: `LX${101 + index}`,
  name: `${road}线`,
  description: index % 3 ? "" : "先北后南，中午前走完",
  type: index % 7 === 6 ? "public" : "",
  routeTerminals: outlets.slice(index * STOPS, (index + 1) * STOPS).map((outlet, stop) => ({
    id: `stop${index}-${stop}`,
    sortAccording: stop,
    terminalId: outlet.id,
  })),
  ts: dayMs(-index, 9),
}));

const WORKING_DAYS = ["1", "2", "3", "4", "5"];

const routeCycles = subjects.slice(0, 3).map((subject, index) => {
  // Cycles start at day offsets -7, 21 and 49, each 28 days after the last.
  const startTime = dayMs(index * 28 - 7);
  const period = { startTime, endTime: Math.ceil(startTime / DAY + 27) * DAY };
  return {
    id: `cycle${101 + index}`,
    code: `ZQ${101 + index}`,
    type: index === 2 ? "public" : null,
    ...period,
    subjectId: subject.id,
    subjectCode: subject.code,
    subjectName: subject.name,
    assigns: WORKING_DAYS.map((weekDay, day) => ({
      id: `assign${index}-${day}`,
      weekDay,
      routeId: routes[index + day]!.id,
      ...period,
    })),
  };
});

declare module "#standin/engine" {
  interface Tables {
    routes: Row[];
    routeCycles: Row[];
  }
}

provide({ tables: { routes, routeCycles } });
