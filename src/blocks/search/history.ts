/** The keywords that were searched on this phone, one history per kind of list. It outlives the login. */
import { recordReader, writeJSON } from "#core/storage";

interface Entry {
  text: string;
  /** When it was searched last, where the history is dated. */
  time?: number;
}

export class SearchHistory {
  private readonly read: () => readonly Entry[] | undefined;

  constructor(
    private readonly key: string,
    /** A repeated keyword moves to the top; without dates it keeps its place. */
    private readonly isDated: boolean,
  ) {
    this.read = recordReader<Entry[]>(key);
  }

  /** The newest first. */
  get keywords(): string[] {
    return this.entries.map(({ text }) => text).reverse();
  }

  add(text: string): void {
    const others = this.entries.filter((entry) => entry.text !== text);
    if (this.isDated) this.write([...others, { text, time: Date.now() }]);
    else if (others.length === this.entries.length) this.write([...others, { text }]);
  }

  remove(text: string): void {
    this.write(this.entries.filter((entry) => entry.text !== text));
  }

  clear(): void {
    localStorage.removeItem(this.key);
  }

  private get entries(): readonly Entry[] {
    const entries = this.read();
    return Array.isArray(entries) ? entries : [];
  }

  private write(entries: readonly Entry[]): void {
    try {
      writeJSON(this.key, entries);
    } catch {
      // The storage is full; the search must still work.
    }
  }
}
