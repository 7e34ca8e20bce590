/** How far away a place is, in words. */

import { toFixed } from "#core/numbers";
import { pointOf, type StoredPoint } from "#phone/map/point";
import { getDistance, globalPosition } from "#phone/position";

/** As the crow flies; empty as long as the phone doesn't know where it is. */
export function distanceTo(place: StoredPoint): string {
  const here = pointOf(globalPosition.get().position);
  const there = pointOf(place);
  if (!here || !there) return "";
  return inWords(getDistance(here.latitude, here.longitude, there.latitude, there.longitude));
}

export const inWords = (kilometres: number): string =>
  kilometres < 1 ? `${Math.round(kilometres * 1000)} 米` : `${toFixed(kilometres, 1)} 公里`;
