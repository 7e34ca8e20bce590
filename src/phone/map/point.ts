/** A place on the earth, in degrees. Maps, searches and stored records use one system of coordinates. */
export interface Point {
  longitude: number;
  latitude: number;
}

/** Stored positions come as numbers or texts; an empty or zero one means that nobody has set it. */
export interface StoredPoint {
  longitude?: number | string | null;
  latitude?: number | string | null;
}

export function pointOf({ longitude, latitude }: StoredPoint): Point | undefined {
  const point = { longitude: Number(longitude), latitude: Number(latitude) };
  return point.longitude && point.latitude ? point : undefined;
}
