/** Directions from the user's position to a terminal, on a page of the app or in the phone's map app. */
import { whileWaiting } from "#core/service";
import { type Point, pointOf, type StoredPoint } from "#phone/map/point";
import { getUserLocation, type LocationResult } from "#phone/position";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { openPage } from "#screen/stack";

export interface Destination extends StoredPoint {
  name?: string | null;
  /** What the start of the way is called; the phone's own address unless given. */
  signAddress?: string | null;
}

export async function showWay(destination: Destination): Promise<void> {
  const way = await findEnds(destination);
  if (!way) return;
  const { from, to } = way;
  await openPage("pages/mapPath", {
    latitude: from.latitude,
    longitude: from.longitude,
    terminalLatitude: to.latitude,
    terminalLongitude: to.longitude,
    signAddress: destination.signAddress ?? from.address,
    terminalName: destination.name,
  });
}

export async function showWayInMaps(destination: StoredPoint, label: string): Promise<void> {
  const way = await findEnds(destination);
  if (way) shell()?.maps.navigate(way.from, way.to, label);
}

/** Shows a toast and returns undefined if either position is unknown. */
async function findEnds(destination: StoredPoint): Promise<{ from: LocationResult; to: Point } | undefined> {
  const to = pointOf(destination);
  if (!shell()) return void toast("请使用APP定位！", "error");
  if (!to) return void toast("客户还没有位置", "tips");
  const from = await whileWaiting(getUserLocation).catch(() => undefined);
  if (from && pointOf(from)) return { from, to };
  toast("获取当前位置失败！", "error");
  return undefined;
}
