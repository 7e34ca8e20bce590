/** The compact build takes the position with the older call. */
import ScheduleVisitDetailPage from "#areas/schedule/pages/scheduleVisitDetail";
import type { Point } from "#phone/map/point";
import { getLocation } from "#phone/position";

export default class CompactScheduleVisitDetailPage extends ScheduleVisitDetailPage {
  protected override locate(): Promise<Point> {
    return getLocation();
  }
}
