/** A stored card's photos, changed on the visit page. The page's own save doesn't carry cards, so each change is saved at once. */
import { html } from "lit-html";
import { type Card, pathsOf, photoFields, saveCard, takePhoto } from "#areas/visits/fixed/photoCard";
import type { Endpoint } from "#core/service";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { confirmCaution, toast } from "#screen/dialogs";
import type { Host } from "#screen/page";
import type { Part } from "#screen/views";

interface PhotoCard {
  card: Card;
  endpoint: Endpoint;
  /** Goes into the watermark. */
  title: string;
  /** The last photo can't be deleted. */
  required?: boolean;
}

export function cardPhotos(host: Host, { card, endpoint, title, required }: PhotoCard, field: string): Part {
  const paths = () => pathsOf(card[field]);
  const store = (changed: string[]) =>
    host.write(async () => {
      Object.assign(card, await saveCard(endpoint, { ...card, ...photoFields(field, changed) }));
      host.render();
    });
  const add = async () => {
    const path = await takePhoto(title);
    if (path) await store([...paths(), path]);
  };
  const remove = async ({ path }: { path?: string }) => {
    const kept = paths().filter((one) => one !== path);
    if (required && kept.length === 0) return void toast("图片不能为空!", "tips");
    if (await confirmCaution("确认删除该图片？", "删除")) await store(kept);
  };
  return html`<div class="fixed-photos">${photoStrip({ photos: storedPhotos(paths()), add, remove, field })}</div>`;
}
