/**
 * Sends the terminal form. After a save without an answer, the next one changes what is stored by then. A terminal can't
 * be deleted in the app, so a new one is looked for before it is sent again.
 */
import { saveBody } from "#areas/terminals/form/body";
import type { TerminalDraft } from "#areas/terminals/form/draft";
import { findDuplicate, getTerminal, saveTerminal, type Terminal } from "#areas/terminals/terminal";
import { Saving } from "#core/saving";

export class TerminalSaving {
  /** The place of the new terminal as it was last sent, if nothing was on file there before. */
  private freePlace?: object;

  private readonly saving = new Saving<Terminal>({
    read: async (id) => (this.draft.posDTO = await getTerminal(id)),
    find: async () => (this.draft.posDTO = this.freePlace && (await findDuplicate(this.freePlace))),
  });

  constructor(private readonly draft: TerminalDraft) {}

  /** Resolves with the terminal's id. */
  async send(takenPhoto?: string): Promise<string> {
    const { draft } = this;
    const { id } = await this.saving.send(saveBody(draft, takenPhoto), ({ terminalSuppliers }) => {
      // After a save without an answer, the stored terminal has just been read, so the body is built on that.
      const body = { ...saveBody(draft, takenPhoto), terminalSuppliers };
      if (body.id) return saveTerminal(body);
      this.freePlace = draft.isRuledOut ? draft.duplicateQuery() : undefined;
      return saveTerminal(body, { adds: !this.freePlace });
    });
    return id;
  }
}
