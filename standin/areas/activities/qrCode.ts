/** The QR code that guests scan to sign in to an activity. */
import { generate } from "lean-qr";
import { toPngBuffer } from "lean-qr/extras/node_export";
import type { Call } from "#standin/engine";

/** A Base64 PNG of the sign-in page's address, on the host that the app was loaded from. */
export function qrCodeOf(applyId: string, { headers }: Call): string {
  const address = `http://${headers["host"]}/pages/mkma/activityQrcodeSign.html?id=${encodeURIComponent(applyId)}`;
  const png = toPngBuffer(generate(address), { on: [0, 0, 0], off: [255, 255, 255], scale: 8 });
  return Buffer.from(png).toString("base64");
}
