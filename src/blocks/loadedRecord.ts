/**
 * The one record that a page or a dashboard card shows: a skeleton while it loads, a retry after a failure.
 *
 *     private readonly notice = loadedRecord(this, { load: () => getNotice(this.query.id) });
 *     // … in the view:
 *     content(this.notice.view((notice) => section(notice.title, …)))
 *
 * It loads when it is first rendered, and again whenever `notice.load()` is called. Stale replies are dropped.
 *
 * A button that opens a form with the record loads it first, as the page may have been open since the morning:
 *
 *     const edit = () => this.notice.withLatest((notice) => openPage("pages/noticeEdit", { notice }));
 */
import { Retry } from "#blocks/list/retry";
import { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { report } from "#screen/failures";
import type { Host } from "#screen/page";
import { type EmptyOptions, emptytip, type Part, skeletonRows } from "#screen/views";

export interface LoadedRecordSettings<R> {
  /** May resolve with nothing, for a record that doesn't exist. */
  load: () => Promise<R | null | undefined>;
  /** Runs after each load that brought a record. */
  onLoad?: (record: R) => void;
  /** For a page with a toast of its own. The failure block already gives the service's reason. */
  onFailure?: (failure: ServiceError) => void;
  /** Shows the skeleton during a reload instead of the old record, as when a dashboard's period changes. */
  skeletonOnReload?: boolean;
  /** Rows of the skeleton. */
  lines?: number;
  /** Shown when there is no record. */
  empty?: EmptyOptions;
}

export class LoadedRecord<R extends object> {
  /** Undefined until it has loaded, and after a failure: the old record may be out of date. */
  value?: R;
  private state: "loading" | "loaded" | "failed" = "loading";
  private failure?: unknown;
  private latestRequest = 0;
  private readonly retry: Retry;

  constructor(
    private readonly host: Host,
    private readonly settings: LoadedRecordSettings<R>,
  ) {
    this.retry = new Retry(host, () => void this.load());
  }

  get isLoading(): boolean {
    return this.state === "loading";
  }

  /** Never rejects. */
  load(): Promise<void> {
    return this.host.runOwned(async () => {
      const request = ++this.latestRequest;
      const isStale = () => request !== this.latestRequest || this.host.released;
      this.enter("loading", this.settings.skeletonOnReload ? undefined : this.value);
      try {
        const record = await this.settings.load();
        if (!isStale()) this.show(record);
      } catch (failure) {
        if (!(failure instanceof ServiceError)) report(failure);
        if (isStale()) return;
        this.fail(failure);
        if (failure instanceof ServiceError) this.settings.onFailure?.(failure);
      }
    });
  }

  /** Shows a record that was fetched elsewhere; a load under way is dropped. */
  set(record: R | null | undefined): void {
    this.latestRequest++;
    this.show(record);
  }

  private show(record: R | null | undefined): void {
    this.enter("loaded", record ?? undefined);
    if (record) this.settings.onLoad?.(record);
  }

  /**
   * Loads the record and hands it to `act`, as one write of the page. If that fails, the page stays as it is. A bill that
   * `mayAct` turns down, because it has been submitted since, is shown instead.
   */
  withLatest(act: (latest: R) => unknown, mayAct: (latest: R) => boolean = () => true): Promise<void> {
    return this.host.write(async () => {
      // Outside the write: if a read in a write gets no answer, the frame reloads the page, which has to stay here.
      const latest = await this.host.runOwned(() => this.settings.load());
      if (latest && mayAct(latest)) return act(latest);
      this.set(latest);
      if (latest) void toast("单据已在别处修改，请核对后再操作", "tips");
    });
  }

  view(show: (record: R) => Part): Part {
    if (this.latestRequest === 0) queueMicrotask(() => this.latestRequest === 0 && void this.load());
    try {
      if (this.value) return show(this.value);
    } catch (failure) {
      report(failure);
      this.fail(failure);
    }
    if (this.state === "failed") return this.retry.block(this.failure);
    return this.state === "loaded" ? emptytip(this.settings.empty) : skeletonRows(this.settings.lines ?? 4);
  }

  /** For a part of the record that failed to load by itself: one line in its place, whose retry loads it all again. */
  partFailure(failure: unknown): Part {
    return failure === undefined ? undefined : this.retry.line(failure);
  }

  /** For a record that only steers the page and has no view: one line with a retry after a failure, else nothing. */
  failureLine(): Part {
    return this.state === "failed" ? this.retry.line(this.failure) : undefined;
  }

  private fail(failure: unknown): void {
    this.failure = failure;
    this.enter("failed");
  }

  private enter(state: typeof this.state, value?: R): void {
    this.state = state;
    this.value = value;
    this.host.render();
  }
}

/** A record of the host. Its type follows from `load`. */
export const loadedRecord = <R extends object>(
  host: Host,
  settings: LoadedRecordSettings<R>,
): LoadedRecord<R> => new LoadedRecord(host, settings);
