/** The records that the user has ticked, told apart by their key: a reloaded record is still ticked. */
export class Selection<R> {
  /** A new map after every change, so that a view can tell by identity whether anything has changed. */
  chosen: ReadonlyMap<unknown, R> = new Map();

  constructor(
    private readonly keyOf: (record: R) => unknown,
    private readonly changed: () => void,
  ) {}

  /** In the order in which they were ticked. */
  get records(): R[] {
    return [...this.chosen.values()];
  }
  get count(): number {
    return this.chosen.size;
  }

  has(record: R): boolean {
    return this.chosen.has(this.keyOf(record));
  }
  hasAll(records: readonly R[]): boolean {
    return records.length > 0 && records.every((record) => this.has(record));
  }

  toggle(record: R): void {
    this.set([record], !this.has(record));
  }
  set(records: readonly R[], ticked: boolean): void {
    const chosen = new Map(this.chosen);
    for (const record of records) {
      const key = this.keyOf(record);
      if (!ticked) chosen.delete(key);
      else if (!chosen.has(key)) chosen.set(key, record);
    }
    this.chosen = chosen;
    this.changed();
  }
  clear(): void {
    this.chosen = new Map();
    this.changed();
  }
}
