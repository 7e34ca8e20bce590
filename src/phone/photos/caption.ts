/** What a watermark says. */
import { format } from "#core/dates";
import type { WatermarkLine } from "#phone/photos/watermark";
import { withTimeout } from "#phone/shell";
import { picture } from "#screen/icons";

const DAYS = "天一二三四五六";

/** Who, when, where and what, in this order. */
export function captionTexts({ name = "", place = "", title = "" }, now = new Date()): string[] {
  const time = [format(now, "yyyy-MM-dd"), `星期${DAYS[now.getDay()]}`, format(now, "HH:mm")];
  return [name, time.join("  "), place, title];
}

const ICONS = ["person", "time", "location", "title"];

/** The texts, each with its icon. */
export const captionLines = (texts: string[], icons = ICONS): Promise<WatermarkLine[]> =>
  Promise.all(texts.map(async (text, index) => ({ text, icon: await loadIcon(icons[index]!) })));

/** A failed icon is skipped rather than failing the photo. */
async function loadIcon(name: string): Promise<ImageBitmap | undefined> {
  const image = new Image();
  image.src = picture(`watermark-${name}`);
  try {
    await withTimeout(image.decode(), 3000);
    return await createImageBitmap(image, { resizeWidth: 52, resizeHeight: 52 });
  } catch {
    return undefined;
  }
}
