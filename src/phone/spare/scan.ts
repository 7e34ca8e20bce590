/** Scans a code with the chat app's camera; in the phone's shell a page of its own does that. */
import { chatApp } from "#phone/chatApp";

export interface ScannedCode {
  code: string;
  type: string;
}

/** Undefined outside the chat app or if the result is not a code. Rejects with the chat app's error. */
export function barCode(): Promise<ScannedCode | undefined> {
  const app = chatApp();
  return new Promise((resolve, reject) => {
    if (!app) return resolve(undefined);
    app.scanQRCode({
      needResult: 1,
      scanType: ["qrCode", "barCode"],
      success: ({ resultStr }) => {
        const [type, code] = resultStr.split(",");
        resolve(type && code !== undefined ? { type, code } : undefined);
      },
      fail: reject,
    });
  });
}
