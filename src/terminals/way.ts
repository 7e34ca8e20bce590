/** The way on foot from where the phone is to a terminal. */
import { notices } from "#core/notices";
import { pointOf, type StoredPoint } from "#phone/map/point";
import { getUserLocation } from "#phone/position";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { openPage } from "#screen/stack";

export interface Destination extends StoredPoint {
  name?: string | null;
  /** What the start of the way is called. */
  signAddress?: string | null;
}

export async function showWay({ name, signAddress, latitude, longitude }: Destination): Promise<void> {
  if (!shell()) return toast("请使用APP定位！", "error");
  notices.showPreloader();
  const here = await getUserLocation().catch(() => undefined);
  notices.hidePreloader();
  if (!here || !pointOf(here)) return toast("获取当前位置失败！", "error");
  await openPage("pages/mapPath", {
    latitude: here.latitude,
    longitude: here.longitude,
    terminalLatitude: latitude,
    terminalLongitude: longitude,
    signAddress,
    terminalName: name,
  });
}
