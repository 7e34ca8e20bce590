/**
 * The saves of a form whose service replaces all rows of a record: those that were loaded go out as deleted, and those of
 * the form as new. After a save without an answer the stored rows may be others, so the next save reads them again:
 *
 *     private readonly saving = new ReplacedRows(getRoute);
 *
 *     await this.saving.send(this.loaded.value, (stored) => saveRoute(routeBody(name, stops, stored)));
 */
import type { Maybe } from "#core/nullable";
import { mayHaveArrived } from "#core/saveReply";

export class ReplacedRows<R extends { id?: Maybe<string> }> {
  private isUnanswered = false;

  constructor(private readonly read: (id: string) => Promise<R>) {}

  /** `loaded` is the record that the form edits; a new one has none. */
  async send<T>(loaded: R | undefined, save: (stored: R | undefined) => Promise<T>): Promise<T> {
    const stored = loaded?.id && this.isUnanswered ? await this.read(loaded.id) : loaded;
    try {
      return await save(stored);
    } catch (failure) {
      this.isUnanswered ||= mayHaveArrived(failure);
      throw failure;
    }
  }
}
