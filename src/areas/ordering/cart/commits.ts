/**
 * The typed quantities that are being stored. Storing goes on when the user leaves the page, so every cart page waits for
 * it before it loads, removes or replaces lines.
 */
import { outlivePage } from "#core/owner";
import { report } from "#screen/failures";

const underWay = new Set<Promise<boolean>>();

/** Resolves with false after a failure, which is reported. */
export function storeInBackground(save: () => Promise<unknown>): Promise<boolean> {
  const storing = outlivePage(async () => {
    try {
      await save();
      return true;
    } catch (failure) {
      report(failure);
      return false;
    } finally {
      underWay.delete(storing);
    }
  });
  underWay.add(storing);
  return storing;
}

export const isStoring = (): boolean => underWay.size > 0;
export const allStored = (): Promise<unknown> => Promise.all(underWay);
