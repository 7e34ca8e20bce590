/** Outlines the district in which a place may be picked. */
import { askMap } from "#areas/maps/place";
import { OUTSIDE_DISTRICT } from "#areas/maps/placePicker";
import type { Point } from "#phone/map/point";
import { mapService } from "#phone/map/service";
import type { MapView } from "#phone/map/view";
import { ask } from "#screen/dialogs";

/** Refuses a place outside the district and offers its outline. Gives the district's centre once that is drawn. */
export async function offerOutline(map: MapView, name: string): Promise<Point | undefined> {
  if (!(await ask(OUTSIDE_DISTRICT))) return undefined;
  const district = await askMap(() => mapService.district(name));
  if (!district) return undefined;
  map.render({ areas: district.borders });
  map.fit();
  return district.centre;
}
