/** The parts of the chat app's JavaScript SDK that we use. It is only present in that app's browser. */
import type { Point } from "#phone/map/point";

export interface ChatApp {
  /** Enables the listed APIs for a page with a signed URL. */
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
