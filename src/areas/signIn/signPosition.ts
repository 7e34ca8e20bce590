/** Where a sign is made: the phone's fix, completed by the map service, or a place nearby that the user picked. */
import type { PickedPlace } from "#blocks/map/signMap";
import { cityName, mapService } from "#phone/map/service";
import { requestPermission } from "#phone/permission";
import { getUserLocation, type LocationResult, type PositionFailure } from "#phone/position";
import { withTimeout } from "#phone/shell";
import { toast } from "#screen/dialogs";
import type { Host } from "#screen/page";

const ADDRESS_TIMEOUT = 10_000;

export class SignPosition {
  picked?: PickedPlace;
  private fix?: LocationResult;
  private city = "";
  private address = "";
  private isLocating = false;

  constructor(private readonly host: Host) {}

  /** The place to send. Undefined without a fix: a place picked by hand doesn't prove where the user is. */
  get signed() {
    const { fix, picked } = this;
    if (!fix) return undefined;
    return {
      signAddress: picked?.address ?? this.address,
      longitude: picked?.lng ?? fix.longitude,
      latitude: picked?.lat ?? fix.latitude,
      signCity: this.city,
    };
  }

  get cityText(): string {
    return this.city || (this.isLocating ? "定位中…" : "未获取到城市");
  }

  get addressText(): string {
    const missing = this.fix ? "未获取到地址" : "暂无地址";
    return (this.picked?.address ?? this.address) || (this.isLocating ? "定位中…" : missing);
  }

  /** Says why it failed, unless `isQuiet`. */
  async locate(isQuiet = false): Promise<void> {
    if (this.isLocating) return;
    this.isLocating = true;
    this.host.render();
    this.fix = (await requestPermission("map")) ? await takeFix(isQuiet) : undefined;
    if (this.fix) await this.describe(this.fix);
    this.isLocating = false;
    this.host.render();
  }

  private async describe(fix: LocationResult): Promise<void> {
    this.address = fix.address ?? "";
    this.city = cityName(fix.detailAddress?.province, fix.detailAddress?.city);
    this.host.render();
    if (this.city && this.address) return;
    // Android phones don't name the city. A sign can do without it.
    const found = await withTimeout(mapService.addressAt(fix), ADDRESS_TIMEOUT).catch(() => undefined);
    // Some counties belong to no city.
    this.city ||= found?.cityname || found?.adname || "";
    this.address ||= found?.address ?? "";
  }
}

async function takeFix(isQuiet: boolean): Promise<LocationResult | undefined> {
  try {
    const fix = await getUserLocation();
    if (fix.longitude && fix.latitude) return fix;
    if (!isQuiet) void toast("暂未获取到当前经纬度，请打开wifi，再试一下 !", "tips");
  } catch (failure) {
    const reason = (failure as PositionFailure).message || "定位失败，请开启手机定位功能后重试";
    if (!isQuiet) void toast(reason, "error");
  }
  return undefined;
}
