/** Makes a visitor's photo ready for the upload: smaller and, where its field asks for it, with a watermark. */
import { chinesePoint } from "#phone/map/chinesePoint";
import { mapService } from "#phone/map/service";
import { captionLines, captionTexts } from "#phone/photos/caption";
import { toJpeg } from "#phone/photos/compress";
import { withTimeout } from "#phone/shell";

export interface Whereabouts {
  formattedAddress: string;
  poiName?: string;
}

/** The browser's own timeout doesn't run while its permission prompt is unanswered. */
const LONGEST = 30_000;
const NEARBY_METRES = 1000;
const ICONS = ["person", "time", "location", "poi"];

export async function locate(): Promise<Whereabouts> {
  const fix = new Promise<GeolocationPosition>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(resolve, reject, { enableHighAccuracy: true, timeout: 10_000 }),
  );
  const centre = chinesePoint((await withTimeout(fix, LONGEST)).coords);
  const [{ address }, nearby] = await Promise.all([
    mapService.addressAt(centre),
    mapService.search({ keywords: "", centre, radius: NEARBY_METRES, size: 1 }).catch(() => undefined),
  ]);
  return { formattedAddress: address, poiName: nearby?.places[0]?.name };
}

export const plainPhoto = (file: File): Promise<File> =>
  toJpeg(file, { width: document.body.clientWidth * (devicePixelRatio || 1), quality: 0.95 });

/** Without a position the watermark has only name and time. */
export async function watermarkedPhoto(file: File, sharer: string, place?: Whereabouts): Promise<File> {
  const texts = captionTexts({
    name: `${sharer}【分享】`,
    place: place?.formattedAddress,
    title: place?.poiName || "暂无",
  });
  const lines = await captionLines(place ? texts : texts.slice(0, 2), ICONS);
  return toJpeg(file, { width: 960, quality: 0.92, watermark: { lines, layout: "card" } });
}
