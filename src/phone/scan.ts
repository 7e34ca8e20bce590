/** Scans a code with the chat app's camera; in the phone's shell a page of its own does that. */
interface ChatApp {
  scanQRCode(options: {
    /** 1: the result comes back to the page. */
    needResult: 1;
    scanType: ("qrCode" | "barCode")[];
    success(result: { resultStr: string }): void;
    fail(failure: unknown): void;
  }): void;
}

export interface ScannedCode {
  code: string;
  type: string;
}

/** Nothing outside the chat app, and for a result that is no code. Rejects with the chat app's own failure. */
export function barCode(): Promise<ScannedCode | undefined> {
  // Its script interface stands on the page while the page runs in it.
  const { wx } = globalThis as { wx?: ChatApp };
  return new Promise((resolve, reject) => {
    if (!wx) return resolve(undefined);
    wx.scanQRCode({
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
