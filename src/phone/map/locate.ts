/** The user's position for a map, and notices that a native map doesn't cover. */
import { getUserLocation, type LocationResult, type PositionFailure } from "#phone/position";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";

/** Tells the user and returns undefined if the position fix fails. */
export async function locateUser(tell = (text: string): unknown => toast(text, "error")) {
  return getUserLocation().catch(({ message }: PositionFailure): LocationResult | undefined => {
    tell(message.startsWith("定位失败") ? message : `定位失败：${message}`);
    return undefined;
  });
}

export function nativeToast(text: string): void {
  const phone = shell();
  if (phone) phone.nativeUI.toast(text);
  else void toast(text);
}
