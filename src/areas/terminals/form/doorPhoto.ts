/** The one photo of the terminal form: one taken here, else the stored one. */
import type { TerminalDraft } from "#areas/terminals/form/draft";
import { currentRole } from "#core/user";
import { ImageUploader } from "#phone/photos/imageUploader";
import { addPhoto, confirmPhotoRemoval, photoField } from "#phone/photos/photoField";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import type { Host } from "#screen/page";
import type { Part } from "#screen/views";

const ROLES_THAT_REMOVE = ["G07", "G13", "G03", "G30"];

export class DoorPhoto {
  readonly taken: ImageUploader;

  constructor(
    private readonly host: Host,
    private readonly draft: TerminalDraft,
  ) {
    this.taken = new ImageUploader("terminalStore_headPhoto", [], () => host.render());
  }

  get isMissing(): boolean {
    return this.taken.paths.length === 0 && !this.draft.fields.headPhoto;
  }

  dropTaken(): void {
    for (const item of [...this.taken.imageItems]) this.taken.removeImageItem(item);
  }

  view(title: string): Part {
    const { fields, isNew, state, isStandalone, isLockedEdit } = this.draft;
    const options = { photos: this.taken, title, maximum: 1, removesUnasked: isNew };
    if (this.taken.imageItems.length || !fields.headPhoto) return photoField(options);
    const mayRemove = isLockedEdit && ROLES_THAT_REMOVE.includes(currentRole().roleCode ?? "");
    return photoStrip({
      photos: storedPhotos([fields.headPhoto]),
      add: state === "edit" || isStandalone ? () => addPhoto(options) : undefined,
      remove: mayRemove ? () => this.removeStored() : undefined,
    });
  }

  private async removeStored(): Promise<void> {
    if (!(await confirmPhotoRemoval())) return;
    this.draft.fields.headPhoto = null;
    this.host.render();
  }
}
