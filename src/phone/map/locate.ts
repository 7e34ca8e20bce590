/** The user's position for a map. */
import { getUserLocation, type LocationResult, type PositionFailure } from "#phone/position";
import { toast } from "#screen/dialogs";

/** Tells the user and returns undefined if the position fix fails. */
export async function locateUser(tell = (text: string): unknown => toast(text, "error")) {
  return getUserLocation().catch(({ message }: PositionFailure): LocationResult | undefined => {
    tell(message.startsWith("定位失败") ? message : `定位失败：${message}`);
    return undefined;
  });
}
