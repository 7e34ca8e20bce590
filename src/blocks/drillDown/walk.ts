/** A step to another level of a hierarchy. Nothing moves before the level has come, and only the latest step counts. */
import type { Host } from "#screen/page";

export class Walk {
  isUnderWay = false;
  private newest = 0;

  constructor(private readonly host: Host) {}

  /** Resolves with nothing when the step has failed or was overtaken. */
  async step<Level>(
    load: () => Promise<Level>,
    onFailure: (failure: unknown) => void,
  ): Promise<Level | undefined> {
    const turn = ++this.newest;
    const counts = () => turn === this.newest && !this.host.released;
    this.isUnderWay = true;
    try {
      const level = await load();
      return counts() ? level : undefined;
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
