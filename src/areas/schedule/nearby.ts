/** The terminals around a place, the nearest first. */

import type { Terminal } from "#areas/terminals/terminal";
import { type Listing, listService } from "#blocks/list/source";
import { like } from "#core/service";
import type { Point } from "#phone/map/point";

const listAround = listService<Terminal, object>("HTTP_POS_GETLIST_FINDALLFORDATE", { size: 20 });

/** How far around, in kilometres. */
const AROUND = 20;
const BY_DISTANCE = 1;

export const listNearby = (
  { longitude, latitude }: Point,
  keyword: string,
  conditions: object,
): Listing<Terminal> =>
  listAround({
    search_EQ_longitude: longitude,
    search_EQ_latitude: latitude,
    search_LIKE_name: keyword && like(keyword),
    search_EQ_distance: AROUND,
    orderBy: BY_DISTANCE,
    ...conditions,
  });
