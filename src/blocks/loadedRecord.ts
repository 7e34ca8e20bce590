/**
 * The one record that a page is about: grey rows while it is on its way, and a way on after a failure.
 *
 *     private readonly bill = loadedRecord(this, {
 *       load: () => getTransfer(this.billId),
 *       onLoad: (bill) => this.approval.show(bill),
 *     });
 *     // … in the view:
 *     content(this.bill.view((bill) => section(bill.code, …)))
 *
 * It loads when it is first drawn, and anew whenever `bill.load()` is called.
 */
import { Retry } from "#blocks/list/retry";
import { reportFailure } from "#core/service";
import type { Host } from "#screen/page";
import { emptytip, type Part, skeletonRows } from "#screen/views";

export interface LoadedRecordSettings<R> {
  /** Services answer nothing for a record that is gone. */
  load: () => Promise<R | null | undefined>;
  /** What else there is to do with each answer. */
  onLoad?: (record: R) => void;
  /** So many grey rows stand for it. */
  lines?: number;
}

export class LoadedRecord<R extends object> {
  /** Nothing until it has come, and after a failure: what was known before may no longer be so. */
  value?: R;
  private state: "loading" | "here" | "gone" | "failed" = "loading";
  /** Only the answer to the newest request counts. */
  private newest = 0;
  private readonly retry: Retry;

  constructor(
    private readonly host: Host,
    private readonly settings: LoadedRecordSettings<R>,
  ) {
    this.retry = new Retry(host, () => void this.load());
  }

  async load(): Promise<void> {
    const turn = ++this.newest;
    const isLate = () => turn !== this.newest || this.host.released;
    // A failure gives way to the grey rows; a record stays until there is a newer one.
    this.state = "loading";
    this.host.render();
    try {
      const record = (await this.settings.load()) ?? undefined;
      if (isLate()) return;
      this.enter(record ? "here" : "gone", record);
      if (record) this.settings.onLoad?.(record);
    } catch (failure) {
      if (isLate()) return;
      this.enter("failed");
      reportFailure(failure);
    }
  }

  private enter(state: typeof this.state, value?: R): void {
    this.state = state;
    this.value = value;
    this.host.render();
  }

  view(show: (record: R) => Part): Part {
    if (this.newest === 0) queueMicrotask(() => this.newest === 0 && void this.load());
    if (this.value) return show(this.value);
    if (this.state === "failed") return this.retry.block();
    return this.state === "gone" ? emptytip() : skeletonRows(this.settings.lines ?? 4);
  }
}

/** A record of the host. Its type follows from `load`. */
export const loadedRecord = <R extends object>(
  host: Host,
  settings: LoadedRecordSettings<R>,
): LoadedRecord<R> => new LoadedRecord(host, settings);
