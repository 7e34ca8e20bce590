/** Changes the cart in the background, one after the other, so that taps go on meanwhile. */
import { appContext } from "#core/config";
import { outlivePage } from "#core/owner";
import { ServiceError } from "#core/service";
import { report } from "#screen/failures";

export class Commits {
  private last: Promise<unknown> = Promise.resolve();
  private readonly running = new Map<string, Promise<boolean>>();

  /** False after a failure, which is reported. A commit with the same `key` that is under way is shared. */
  run(key: string, save: () => Promise<unknown>): Promise<boolean> {
    const known = this.running.get(key);
    if (known) return known;
    // Leaving the field by leaving the page stores the quantity too.
    const { token } = appContext;
    const commit = outlivePage(() =>
      this.last
        // Not even the rest of the queue is sent under the next user's login.
        .then(() => (token === appContext.token ? save() : Promise.reject(new ServiceError("session"))))
        .then(() => true)
        .catch((failure: unknown) => {
          report(failure);
          return false;
        })
        .finally(() => this.running.delete(key)),
    );
    this.running.set(key, commit);
    this.last = commit;
    return commit;
  }

  get isUnderWay(): boolean {
    return this.running.size > 0;
  }

  /** Resolves when none is under way. */
  async settle(): Promise<void> {
    await Promise.all(this.running.values());
  }
}
