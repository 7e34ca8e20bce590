/**
 * The state of a paged list, without its view. Rules for a poor network: stale replies are dropped; a failed page is
 * requested again, never skipped; the next page waits for a running request, a reload never does.
 */
import type { Batch, Listing } from "#blocks/list/source";
import { isBlank } from "#core/texts";
import type { Host } from "#screen/page";

/**
 * How a list knows its end. Without a total, the first two go by a short page:
 * - "total": by the pages that the service's total fills;
 * - "loaded": once as many rows are loaded as the service's total;
 * - "short": by a page that isn't full or has no new records;
 * - "empty": by a page without new records, as a service that ignores the page number repeats its first one;
 * - "never": scrolling on always asks again.
 */
export type EndRule = "total" | "loaded" | "short" | "empty" | "never";

export interface PagingSettings<R> {
  /**
   * Called at every reload; further pages keep its conditions. May be async, to wait for a position perhaps. If it
   * returns nothing, the list keeps its rows, unless they belong to an earlier filter.
   */
  load: () => Listing<R> | undefined | Promise<Listing<R> | undefined>;
  /** "total" by default. */
  end?: EndRule;
  /** Identifies a record, `id` by default. A record that comes twice is shown once. */
  key?: (record: R) => unknown;
}

export type LoadStep = "first" | "more";

export class Paging<R> {
  rows: readonly R[] = [];
  /** How many records there are in all, where the service says so. */
  total?: number;
  loading?: LoadStep;
  /** The step to retry, and why it failed. */
  failed?: LoadStep;
  failure?: unknown;
  hasEnded = false;
  /** The rows answer an earlier filter, day or keyword: they can't be used, and go if the new request fails. */
  isOutdated = false;
  private listing?: Listing<R>;
  private nextPage = 0;
  private newest = 0;

  constructor(
    protected readonly host: Pick<Host, "render" | "released" | "runOwned">,
    private readonly paging: PagingSettings<R>,
  ) {}

  /** Hooks for the view: a page has arrived with `added` new records, or has failed. */
  protected onBatch(_step: LoadStep, _added: number): void {}
  protected onFailure(_failure: unknown): void {}

  /** True once the service has answered that there is nothing. */
  get isEmpty(): boolean {
    return this.listing !== undefined && this.rows.length === 0;
  }

  /** True once a load has been started. */
  get hasBegun(): boolean {
    return this.newest > 0;
  }

  /** At least one full page, so that the user may wonder whether more is to come. */
  get isLong(): boolean {
    const { size = 0 } = this.listing ?? {};
    return size > 0 && this.rows.length >= size;
  }

  reload(): Promise<void> {
    return this.run("first", async () => {
      const listing = await this.paging.load();
      const batch = await listing?.fetchPage(0);
      return () => {
        // Rows of an earlier filter would look like results of the new one.
        if (batch || this.isOutdated) this.forget();
        if (!listing || !batch) return;
        this.listing = listing;
        this.take("first", batch, listing);
      };
    });
  }

  async more(): Promise<void> {
    const { listing, nextPage } = this;
    // After a failed reload, `listing` still has the old conditions.
    if (!listing || this.loading || this.hasEnded || this.failed === "first") return;
    await this.run("more", async () => {
      const batch = await listing.fetchPage(nextPage);
      return () => this.take("more", batch, listing);
    });
  }

  retry(): Promise<void> {
    return this.failed === "more" ? this.more() : this.reload();
  }

  /** Drops the records and ignores running requests. */
  clear(): void {
    this.newest++;
    this.loading = undefined;
    this.failed = undefined;
    this.forget();
    this.host.render();
  }

  private forget(): void {
    this.isOutdated = false;
    this.rows = [];
    this.total = undefined;
    this.listing = undefined;
    this.nextPage = 0;
    this.hasEnded = false;
  }

  /** Replaces a record with its changed version. */
  replace(record: R, changed: R): void {
    this.rows = this.rows.map((row) => (row === record ? changed : row));
    this.host.render();
  }

  /** Shows a new record first. The record that it pushes onto the next page is still shown only once. */
  prepend(record: R): void {
    this.rows = [record, ...this.rows];
    if (this.total !== undefined) this.total++;
    this.host.render();
  }

  /** Orders the loaded records. Further pages follow them in the service's order. */
  sortLoaded(compare: (a: R, b: R) => number): void {
    this.rows = [...this.rows].sort(compare);
    this.host.render();
  }

  /** Removes a deleted record. The later ones move up, so the last loaded page may now hold an unseen record. */
  remove(record: R): void {
    const rows = this.rows.filter((row) => row !== record);
    if (rows.length === this.rows.length) return;
    this.rows = rows;
    if (this.total !== undefined) this.total--;
    if (this.listing?.size) this.nextPage = Math.floor(rows.length / this.listing.size);
    this.host.render();
    // A pending page may have been cut before the deletion.
    if (this.loading === "more") this.loading = undefined;
    else if (rows.length > 0) return;
    void this.more();
  }

  private async run(step: LoadStep, fetch: () => Promise<() => void>): Promise<void> {
    const turn = ++this.newest;
    const isStale = () => turn !== this.newest || this.host.released;
    this.loading = step;
    this.failed = undefined;
    this.host.render();
    let take: () => void;
    try {
      take = await this.host.runOwned(fetch);
    } catch (failure) {
      take = () => {
        this.failed = step;
        this.failure = failure;
        if (this.isOutdated) this.forget();
        this.onFailure(failure);
      };
    }
    if (isStale()) return;
    this.loading = undefined;
    this.host.render();
    take();
  }

  private take(step: LoadStep, { rows, total }: Batch<R>, listing: Listing<R>): void {
    const size = rows?.length ?? 0;
    const added = this.unseen(rows ?? []);
    this.rows = [...this.rows, ...added];
    this.total = total ?? this.total;
    if (size > 0) this.nextPage++;
    this.hasEnded = this.isLast(size, added.length, listing);
    this.onBatch(step, added.length);
  }

  private unseen(rows: readonly R[]): readonly R[] {
    const known = new Set(this.rows.map(this.keyOf));
    return rows.filter((row) => {
      if (row === null || row === undefined) return false;
      const key = this.keyOf(row);
      return !known.has(key) && known.add(key);
    });
  }

  readonly keyOf = (record: R): unknown => {
    if (this.paging.key) return this.paging.key(record);
    const { id } = record as { id?: unknown };
    return isBlank(id) ? record : id;
  };

  private isLast(received: number, added: number, { size }: Listing<R>): boolean {
    if (size === 0 || this.rows.length === 0) return true;
    const { end } = this.paging;
    if (end === "never") return false;
    if (end === "empty") return added === 0;
    // A service that answers the bare rows tells no total, and may answer all of them to every page number.
    if (end === "short" || this.total === undefined) return received < size || added === 0;
    if (end === "loaded") return received === 0 || this.rows.length >= this.total;
    return received === 0 || this.nextPage * size >= this.total;
  }
}
