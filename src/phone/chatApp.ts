/** The chat app's script interface, as far as the app uses it. It stands on the page while the page runs in that app. */
import type { Point } from "#phone/map/point";

export interface ChatApp {
  scanQRCode(options: {
    /** 1: the result comes back to the page. */
    needResult: 1;
    scanType: ("qrCode" | "barCode")[];
    success(result: { resultStr: string }): void;
    fail(failure: unknown): void;
  }): void;
  getLocation(options: { type: "wgs84"; success(place: Point): void; fail(failure: unknown): void }): void;
}

export const chatApp = (): ChatApp | undefined => (globalThis as { wx?: ChatApp }).wx;
