/** A stored card's photos, changed on the visit page. The page's own save doesn't carry cards, so each change is saved at once. */
import { html } from "lit-html";
import { type Card, pathsOf, photoFields, saveCard, takePhoto } from "#areas/visits/fixed/photoCard";
import { type Endpoint, ServiceError } from "#core/service";
import { photoStrip } from "#phone/photos/photoStrip";
import { type StripPhoto, storedPhotos } from "#phone/photos/stored";
import { confirmCaution, toast } from "#screen/dialogs";
import type { Host } from "#screen/page";
import type { Part } from "#screen/views";

interface CardPhotosSettings {
  endpoint: Endpoint;
  /** Goes into the watermark. */
  title: string;
  /** The last photo can't be deleted. */
  required?: boolean;
  /** The card that the page shows. */
  card: () => Promise<Card | undefined>;
}

export class CardPhotos {
  /** Photos that are uploaded, but couldn't be saved with the card: their path and their field. */
  private readonly unsaved = new Map<string, string>();
  private uploading = 0;

  constructor(
    private readonly host: Host,
    private readonly settings: CardPhotosSettings,
  ) {}

  /** True while leaving the page would lose a photo. */
  get isUnsaved(): boolean {
    return this.uploading > 0 || this.unsaved.size > 0;
  }

  view(card: Card, field: string): Part {
    const stored = pathsOf(card[field]);
    // After a save without an answer a photo may be stored all the same, perhaps under a signed address.
    for (const path of stored) this.unsaved.delete(path.split("?")[0]!);
    const unsaved = [...this.unsaved.keys()].filter((path) => this.unsaved.get(path) === field);
    const photos = storedPhotos([...stored, ...unsaved]).map(
      (photo): StripPhoto => (unsaved.includes(photo.path) ? { ...photo, state: "uploadError" } : photo),
    );
    return html`<div class="fixed-photos">${photoStrip({
      photos,
      field,
      add: async () => {
        this.uploading++;
        const path = await takePhoto(this.settings.title).finally(() => this.uploading--);
        if (path) await this.add(field, path);
      },
      retry: ({ path }) => this.add(field, path),
      remove: ({ path }) => this.remove(field, path, stored),
    })}</div>`;
  }

  private async add(field: string, path: string): Promise<void> {
    const isSaved = await this.store(field, (paths) => [...new Set([...paths, path])]);
    if (isSaved) this.unsaved.delete(path);
    else this.unsaved.set(path, field);
    this.host.render();
  }

  private async remove(field: string, path: string, stored: string[]): Promise<void> {
    const isLast = stored.length === 1 && stored.includes(path);
    if (isLast && this.settings.required) return void toast("图片不能为空!", "tips");
    if (!(await confirmCaution("确认删除该图片？", "删除"))) return;
    if (!this.unsaved.delete(path)) await this.store(field, (paths) => paths.filter((one) => one !== path));
    this.host.render();
  }

  /** The service takes the card whole. */
  private async store(field: string, change: (paths: string[]) => string[]): Promise<boolean> {
    let isSaved = false;
    await this.host.write(async () => {
      const card = await this.settings.card();
      if (!card) throw new ServiceError("server");
      const changed = { ...card, ...photoFields(field, change(pathsOf(card[field]))) };
      Object.assign(card, await saveCard(this.settings.endpoint, changed));
      isSaved = true;
    });
    return isSaved;
  }
}
