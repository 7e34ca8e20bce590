/** The address for a photo's watermark. */
import { mapService } from "#phone/map/service";
import { getUserLocation, globalPosition } from "#phone/position";
import { withTimeout } from "#phone/shell";

const LONGEST = 10_000;

/** From the position that the phone has already or, where that has no address, from the map service. */
export async function photoPlace(): Promise<string> {
  const { address } = globalPosition.get().position;
  if (address) return address;
  try {
    const found = await withTimeout(getUserLocation().then(mapService.addressAt), LONGEST);
    if (found.address) return found.address;
  } catch (failure) {
    console.error("place of a photo not found", failure);
  }
  return "未获取到水印地址";
}
