/** For blocks whose loads can overtake each other, such as the levels of a drill-down: only the latest counts. */
import type { Host } from "#screen/page";

export class LatestLoad {
  isUnderWay = false;
  private newest = 0;

  constructor(private readonly host: Host) {}

  /**
   * Resolves with nothing when the load has failed or a newer one has begun. A load of several requests calls `counts`
   * after each, to stop when it is no longer the newest.
   */
  async run<T>(
    load: (counts: () => boolean) => Promise<T>,
    onFailure: (failure: unknown) => void,
  ): Promise<T | undefined> {
    const turn = ++this.newest;
    const counts = () => turn === this.newest && !this.host.released;
    this.isUnderWay = true;
    try {
      const result = await load(counts);
      return counts() ? result : undefined;
    } catch (failure) {
      if (counts()) onFailure(failure);
      return undefined;
    } finally {
      if (counts()) this.isUnderWay = false;
    }
  }

  cancel(): void {
    this.newest++;
    this.isUnderWay = false;
  }
}
