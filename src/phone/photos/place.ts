/** The address for a photo's watermark. */
import { mapService } from "#phone/map/service";
import { getUserLocation, globalPosition } from "#phone/position";
import { withTimeout } from "#phone/shell";

const LONGEST = 10_000;
/** After this many milliseconds the user may be at the next store. */
const RECENT = 180_000;
/** The cards of a visit open only after its sign-in, whose address also serves where the phone has no reception. */
const OF_VISIT = /^(visit|Distributor)/;

/** From the position that the phone has already or, where that is old or has no address, from a new one. */
export async function photoPlace(field: string): Promise<string> {
  const { address } = globalPosition.position;
  if (address && (globalPosition.age < RECENT || OF_VISIT.test(field))) return address;
  try {
    const found = await withTimeout(findAddress(), LONGEST);
    if (found) return found;
  } catch (failure) {
    console.error("place of a photo not found", failure);
  }
  return "未获取到水印地址";
}

async function findAddress(): Promise<string | undefined> {
  const here = await getUserLocation();
  return here.address || (await mapService.addressAt(here)).address;
}
