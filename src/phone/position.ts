/**
 * The phone's position. `getUserLocation` gets a new fix; `globalPosition` keeps the latest one, refreshed in the
 * background whenever a page opens, so that photos and forms have an address without waiting.
 */
import { outlivePage, owned } from "#core/owner";
import { chatApp } from "#phone/chatApp";
import { chinesePoint } from "#phone/map/chinesePoint";
import type { Point } from "#phone/map/point";
import {
  type DetailAddress,
  type PositionFailure,
  type ShellPosition,
  shell,
  withTimeout,
} from "#phone/shell";

export type { DetailAddress, PositionFailure };

export interface LocationResult extends Point {
  /** The address as one line; not available in a browser. */
  address?: string;
  detailAddress?: DetailAddress;
}

const LONGEST = 15_000;
const REASONS: Record<number, string> = {
  1: "未获得获取位置信息权限！",
  2: "位置信息不可用！",
  3: "获取位置信息超时！",
  4: "发生未知错误！",
};

/** Takes the position. Rejects with a `PositionFailure`, whose message is for the user. */
export const getUserLocation = (): Promise<LocationResult> =>
  owned(async () => {
    const position = await takeFix();
    // Photos taken after a sign-in name its place, also where no later fix succeeds.
    globalPosition.update(position);
    return position;
  });

async function takeFix(): Promise<LocationResult> {
  const phone = shell();
  try {
    if (!phone) return await (chatApp() ? chatAppPosition() : browserPosition());
    const wanted = { coordsType: "gcj02", highAccuracy: true } as const;
    return readable(await withTimeout(phone.geolocation.getCurrentPosition(wanted), LONGEST));
  } catch (failure) {
    const code = Number((failure as Partial<PositionFailure>)?.code ?? 3);
    // These phones can't tell their reasons apart.
    const message = phone?.os.name === "Android" ? "定位失败，请重试" : (REASONS[code] ?? "");
    throw { code, message } satisfies PositionFailure;
  }
}

/** The same, with the address in its parts where the phone knows them. */
export async function getLocation(): Promise<Point & { address?: DetailAddress }> {
  const { latitude, longitude, detailAddress } = await getUserLocation();
  return { latitude, longitude, address: detailAddress };
}

function readable({ latitude, longitude, address, addresses = "" }: ShellPosition): LocationResult {
  const { province, city, district, street, streetNum } = address ?? {};
  const parts = [province, city, district, street, streetNum, addresses];
  const location = { latitude, longitude, address: parts.filter(Boolean).join("") };
  return address ? { ...location, detailAddress: address } : location;
}

const chatAppPosition = (): Promise<LocationResult> =>
  new Promise((resolve, reject) =>
    chatApp()!.getLocation({
      type: "wgs84",
      success: ({ latitude, longitude }) => resolve({ latitude, longitude }),
      // The browser's error messages are not meant for users.
      fail: () => reject({ code: 2 }),
    }),
  );

const browserPosition = (): Promise<LocationResult> =>
  new Promise((resolve, reject) => {
    if (!navigator.geolocation) return reject({ code: 2 });
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve(chinesePoint({ latitude, longitude })),
      reject,
      { enableHighAccuracy: true, timeout: LONGEST },
    );
  });

const EARTH_RADIUS = 6378.137;
const radians = (degrees: number): number => (degrees * Math.PI) / 180;

/** The great-circle distance in kilometres, rounded to 0.1 m. */
export function getDistance(lat1: number, lng1: number, lat2: number, lng2: number): number {
  const [north, east] = [radians(lat1 - lat2), radians(lng1 - lng2)];
  const half =
    Math.sin(north / 2) ** 2 + Math.cos(radians(lat1)) * Math.cos(radians(lat2)) * Math.sin(east / 2) ** 2;
  return Math.round(2 * Math.asin(Math.sqrt(half)) * EARTH_RADIUS * 10_000) / 10_000;
}

/** The first fix after a pause is often the rough one, so a run takes several. */
const FIXES = 3;
const RETRY_AFTER = 1000;

class PositionTracker {
  state: "no" | "getting" | "success" | "error" = "no";
  /** Stays through later failures. */
  position: Partial<LocationResult> = {};
  private updatedAt = 0;
  private run?: Promise<LocationResult>;
  private retried = false;

  /** Refreshes the position in the background. Concurrent callers share one run. */
  refresh(
    onSuccess?: (position: LocationResult) => void,
    onError?: (failure: PositionFailure) => void,
  ): void {
    this.run ??= outlivePage(() => this.takeFixes()).finally(() => {
      this.run = undefined;
    });
    const { run } = this;
    run.catch(() => {});
    owned(() => run).then(onSuccess, onError ?? (() => {}));
  }

  get(): { success: boolean; position: Partial<LocationResult>; state: PositionTracker["state"] } {
    return { success: this.state === "success", position: this.position, state: this.state };
  }

  /** Milliseconds since the position was taken. */
  get age(): number {
    return Date.now() - this.updatedAt;
  }

  update(position: LocationResult): void {
    this.state = "success";
    this.position = position;
    this.updatedAt = Date.now();
  }

  private async takeFixes(): Promise<LocationResult> {
    try {
      for (let fix = 1; ; fix++) {
        this.state = "getting";
        const position = await getUserLocation();
        this.retried = false;
        if (fix === FIXES) return position;
      }
    } catch (failure) {
      this.state = "error";
      // Retry only once, or a phone without reception would search forever.
      if (!this.retried) setTimeout(() => this.refresh(), RETRY_AFTER);
      this.retried = true;
      throw failure;
    }
  }
}

export const globalPosition = new PositionTracker();
