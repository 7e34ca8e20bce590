/** A place on the earth, in degrees. Maps, searches and stored records use one system of coordinates. */
export interface Point {
  longitude: number;
  latitude: number;
}

/** Stored positions are numbers or strings; empty or zero means not set. */
export interface StoredPoint {
  longitude?: number | string | null;
  latitude?: number | string | null;
}

export function pointOf({ longitude, latitude }: StoredPoint): Point | undefined {
  const point = { longitude: Number(longitude), latitude: Number(latitude) };
  return point.longitude && point.latitude ? point : undefined;
}
