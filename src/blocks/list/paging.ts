/**
 * The state of a list that grows page by page, without its looks. The rules that keep it whole on a poor
 * network: only the newest request's reply counts; a page that failed is asked for again, never skipped; a
 * further page waits while anything loads, a load from the start never does; no failure ends the paging.
 */
import type { Batch, Listing } from "#blocks/list/source";
import type { Host } from "#screen/page";

/**
 * How a list knows its end:
 * - "total": by the number of records that the service tells;
 * - "short": by a page that isn't full;
 * - "empty": by a page without records;
 * - "never": scrolling on always asks again.
 */
export type EndRule = "total" | "short" | "empty" | "never";

export interface PagingSettings<R> {
  /**
   * What to list, asked at every load from the first page; the further pages keep to it. May take its time, for
   * a position perhaps, or answer nothing: then the list stays as it is.
   */
  load: () => Listing<R> | undefined | Promise<Listing<R> | undefined>;
  /** By "total" where the service tells one, else by a short page. */
  end?: EndRule;
  /** What tells records apart, `id` unless given: a record that moves on to the next page is not shown twice. */
  key?: (record: R) => unknown;
}

export type LoadStep = "first" | "more";

export class Paging<R> {
  rows: readonly R[] = [];
  /** How many records there are in all, where the service says so. */
  total?: number;
  loading?: LoadStep;
  /** What to ask for again. */
  failed?: LoadStep;
  hasEnded = false;
  private listing?: Listing<R>;
  private nextPage = 0;
  private newest = 0;

  constructor(
    protected readonly host: Pick<Host, "render" | "released">,
    private readonly paging: PagingSettings<R>,
  ) {}

  /** What the list does besides when a page has come, with so many new records, or has not. */
  protected onBatch(_step: LoadStep, _added: number): void {}
  protected onFailure(_failure: unknown): void {}

  /** True once the service has answered that there is nothing. */
  get isEmpty(): boolean {
    return this.listing !== undefined && this.rows.length === 0;
  }

  /** True from the first wish on. */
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
        if (!listing || !batch) return;
        this.forget();
        this.listing = listing;
        this.take("first", batch, listing);
      };
    });
  }

  async more(): Promise<void> {
    const { listing, nextPage } = this;
    if (!listing || this.loading || this.hasEnded) return;
    await this.run("more", async () => {
      const batch = await listing.fetchPage(nextPage);
      return () => this.take("more", batch, listing);
    });
  }

  retry(): Promise<void> {
    return this.failed === "more" ? this.more() : this.reload();
  }

  /** Drops the records and whatever is on its way: the list stands as it did at first. */
  clear(): void {
    this.newest++;
    this.loading = undefined;
    this.failed = undefined;
    this.forget();
    this.host.render();
  }

  private forget(): void {
    this.rows = [];
    this.total = undefined;
    this.listing = undefined;
    this.nextPage = 0;
    this.hasEnded = false;
  }

  /** Shows a changed record in the place of the earlier one. */
  replace(record: R, changed: R): void {
    this.rows = this.rows.map((row) => (row === record ? changed : row));
    this.host.render();
  }

  /** Takes a deleted record out. What follows has moved up: the last page may hold a record not seen yet. */
  remove(record: R): void {
    const rows = this.rows.filter((row) => row !== record);
    if (rows.length === this.rows.length) return;
    this.rows = rows;
    if (this.total !== undefined) this.total--;
    if (this.listing?.size) this.nextPage = Math.floor(rows.length / this.listing.size);
    this.host.render();
    // A page on its way may have been counted out before.
    if (this.loading === "more") this.loading = undefined;
    else if (rows.length > 0) return;
    void this.more();
  }

  private async run(step: LoadStep, fetch: () => Promise<() => void>): Promise<void> {
    const turn = ++this.newest;
    const isLate = () => turn !== this.newest || this.host.released;
    this.loading = step;
    if (step === "first" || this.failed === "more") this.failed = undefined;
    this.host.render();
    let take: () => void;
    try {
      take = await fetch();
    } catch (failure) {
      take = () => {
        this.failed = step;
        this.onFailure(failure);
      };
    }
    if (isLate()) return;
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
    this.hasEnded = this.isLast(size, listing);
    this.onBatch(step, added.length);
  }

  private unseen(rows: readonly R[]): readonly R[] {
    if (this.rows.length === 0) return rows;
    const known = new Set(this.rows.map(this.keyOf));
    return rows.filter((row) => !known.has(this.keyOf(row)));
  }

  readonly keyOf = (record: R): unknown =>
    this.paging.key ? this.paging.key(record) : ((record as { id?: unknown }).id ?? record);

  private isLast(received: number, { size }: Listing<R>): boolean {
    if (size === 0 || this.rows.length === 0) return true;
    const rule = this.paging.end ?? (this.total === undefined ? "short" : "total");
    if (rule === "never") return false;
    if (rule === "short") return received < size;
    return received === 0 || (rule === "total" && this.nextPage * size >= (this.total ?? 0));
  }
}
