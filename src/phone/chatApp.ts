/** The chat app's script interface, as far as the app uses it. It stands on the page while the page runs in that app. */
import type { Point } from "#phone/map/point";

export interface ChatApp {
  /** Opens the operations of the list to a page whose address has been signed. */
  config(options: {
    debug: boolean;
    appId: string;
    timestamp: number;
    nonceStr: string;
    signature: string;
    jsApiList: readonly string[];
  }): void;
  error(handler: (failure: unknown) => void): void;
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
