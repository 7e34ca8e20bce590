/**
 * The plan of the town: what its map shows and its cars drive on. It is laid out in blocks, counted east and
 * north from the main square; a gentle bend in every street keeps it from looking like one.
 */
import { TOWN_CENTRE } from "#standin/data/town";

export interface Point {
  longitude: number;
  latitude: number;
}

/** Blocks east and north of the main square. */
export interface Spot {
  east: number;
  north: number;
}

/** A block is some 220 metres long either way. */
const BLOCK = { longitude: 0.0025, latitude: 0.002 };
const bendEast = (north: number): number => 0.3 * Math.sin(north * 0.32);
const bendNorth = (east: number): number => 0.3 * Math.sin(east * 0.28);

export const pointAt = ({ east, north }: Spot): Point => ({
  longitude: TOWN_CENTRE.longitude + (east + bendEast(north)) * BLOCK.longitude,
  latitude: TOWN_CENTRE.latitude + (north + bendNorth(east)) * BLOCK.latitude,
});

export function spotAt({ longitude, latitude }: Point): Spot {
  const east = (longitude - TOWN_CENTRE.longitude) / BLOCK.longitude;
  const north = (latitude - TOWN_CENTRE.latitude) / BLOCK.latitude;
  // The bends are small enough for a few steps to undo them.
  let spot = { east, north };
  for (let step = 0; step < 6; step++)
    spot = { east: east - bendEast(spot.north), north: north - bendNorth(spot.east) };
  return spot;
}

export interface Street {
  name: string;
  /** The side from which it is counted: a street "along" north runs from south to north at `at` blocks east. */
  along: "east" | "north";
  at: number;
}

const street = (along: Street["along"]) => (entry: string) => {
  const [name = "", at] = entry.split(" ");
  return { name, along, at: Number(at) };
};
export const streets: Street[] = [
  ..."工业南路 -21,经十路 -15,文化东路 -10,和平路 -5,泉城路 -1.5,明湖西路 3,北园大街 8,解放路 13,花园路 18,经七路 24"
    .split(",")
    .map(street("east")),
  ..."英雄山路 -34,纬二路 -27,济洛路 -20,青年东路 -13,舜耕路 -6,历山路 5,山大路 12,闵子骞路 20,洪家楼南路 28,二环东路 36"
    .split(",")
    .map(street("north")),
];

/** The roads across the country lie this many blocks apart; two of them either way are streets of the town. */
const COUNTRY = { east: { first: 13, apart: 28 }, north: { first: 12, apart: 32 } };
export const isCountryRoad = (along: Street["along"], at: number): boolean =>
  (at - COUNTRY[along].first) % COUNTRY[along].apart === 0;

export function nearestStreet({ east, north }: Spot, direction?: Street["along"]): Street {
  const distance = ({ along, at }: Street) => Math.abs(at - (along === "east" ? north : east));
  return streets
    .filter(({ along }) => !direction || along === direction)
    .reduce((best, street) => (distance(street) < distance(best) ? street : best));
}

/** How far the town reaches: beyond its houses lie fields, and soon its streets end too. */
export const town: Spot = { east: 40, north: 27 };
const isWithin = ({ east, north }: Spot, times: number): boolean =>
  (east / town.east) ** 2 + (north / town.north) ** 2 < times ** 2;
export const isBuilt = (spot: Spot): boolean => isWithin(spot, 1);
export const hasStreets = (spot: Spot): boolean => isWithin(spot, 1.2);

export interface Area {
  kind: "park" | "square" | "water";
  name: string;
  middle: Spot;
  /** Half its length and width, in blocks. */
  reach: Spot;
}

export const areas: Area[] = [
  { kind: "square", name: "泉城广场", middle: { east: 0, north: 0.2 }, reach: { east: 0.9, north: 0.6 } },
  { kind: "water", name: "大明湖", middle: { east: -0.5, north: 5.6 }, reach: { east: 3.6, north: 1.6 } },
  { kind: "park", name: "千佛山风景区", middle: { east: 0, north: -18 }, reach: { east: 5, north: 2.4 } },
  { kind: "park", name: "植物园", middle: { east: -23.5, north: -7.5 }, reach: { east: 2.6, north: 1.7 } },
  { kind: "park", name: "百花公园", middle: { east: 16, north: 5.5 }, reach: { east: 2.4, north: 1.6 } },
  { kind: "park", name: "洪园", middle: { east: 24, north: 15.5 }, reach: { east: 2.2, north: 1.5 } },
];

/** The Yellow River passes the town in the north. */
export const river: Spot[] = Array.from({ length: 61 }, (_, index) => {
  const east = (index - 30) * 5;
  return { east, north: 33 + 0.16 * east + 3 * Math.sin(east / 14) };
});

/** How a car gets from one place to another: round the corner, or a longer way along two main streets. */
export function drive(from: Point, to: Point): Point[] {
  const [start, end] = [spotAt(from), spotAt(to)];
  const isNear = Math.abs(end.east - start.east) + Math.abs(end.north - start.north) < 8;
  const across = isNear ? Math.round(start.north) : nearestStreet(start, "east").at;
  const up = isNear ? Math.round(end.east) : nearestStreet(end, "north").at;
  const [firstLane, lastLane] = [Math.round(start.east), Math.round(end.north)];
  const turns = [
    { east: firstLane, north: start.north },
    { east: firstLane, north: across },
    { east: up, north: across },
    { east: up, north: lastLane },
    { east: end.east, north: lastLane },
  ];
  const along = turns.flatMap((turn, index) => (index ? between(turns[index - 1]!, turn) : [turn]));
  return [from, ...along.map(pointAt), to];
}

/** The spots along a street that show its bends; a journey across the country gets by with fewer. */
function between(from: Spot, to: Spot): Spot[] {
  const blocks = Math.abs(to.east - from.east) + Math.abs(to.north - from.north);
  const steps = Math.min(Math.ceil(blocks), 200);
  return Array.from({ length: steps }, (_, index) => {
    const part = (index + 1) / steps;
    return {
      east: from.east + (to.east - from.east) * part,
      north: from.north + (to.north - from.north) * part,
    };
  });
}
